#include <gmock/gmock.h>

#include "TempFolder.h"
#include "engine/device/OnlineStatus.h"
#include "game/map/IMapGame.h"
#include "game/meta/ads/GameAdsController.h"
#include "online/OnlineGame.h"

namespace {

// Five seconds of nobody's advert, as whoever builds the game sees them, through all that stands between.
TEST(AdvertPanel, IsSeenToItsEndSkippedOrFails) {
    TempFolder device;
    HiddenGame phone(device.path, {}, {.answers = {.adverts = "ask"}, .hasPlayer = true});
    engine::Hand& hand = phone.hand;
    phone.stage.RunUntil([&] { return phone.game.IsPlaying() && game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
    engine::OnlineStatus::Instance()->Force(true);
    auto& adverts = *game::meta::GameAdsController::Instance();
    using enum services::EAdStatus;
    std::vector<services::EAdStatus> ends;
    for (const char* button : {"", "AdvertPanel/Close", "AdvertPanel/Fail"}) {
        hand.WaitUntil([&] { return adverts.CanShowAds(game::shared::EAdsPlace::Bank); }, 60);
        adverts.ShowAd(game::shared::EAdsPlace::Bank, {}, [&](auto end) { ends.push_back(end); });
        hand.Wait(2.5f);
        EXPECT_EQ(hand.Read("AdvertPanel/Seconds"), "3");
        if (*button) hand.Tap(button);
        hand.Wait(*button ? 0.5f : 3);
        EXPECT_FALSE(engine::Hand::Find("AdvertPanel"));
    }
    EXPECT_THAT(ends, testing::ElementsAre(Watched, Skipped, Failed));
    engine::OnlineStatus::Instance()->Force({});
}

}  // namespace
