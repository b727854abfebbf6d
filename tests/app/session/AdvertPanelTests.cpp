/*
 * Plays the game to check when adverts come, how they end and what they bring. Each test starts a
 * HiddenGame in a temporary folder, gets it to the map, forces the online status on, and then acts
 * through taps of the hand and calls to the game's controllers. With "ask" as the answer to
 * adverts an AdvertPanel appears, to be closed, failed or left to run out; with "watch" the tests
 * go on without touching one.
 */
#include <gmock/gmock.h>

#include "TempFolder.h"
#include "engine/device/OnlineStatus.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/meta/rating/RateUsController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "match3/mechs/colorbomb/ColorBombMech.h"
#include "online/OnlineGame.h"
#include "ui/windows/screen/ComicsOverlay.h"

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
        // An advert can't be counted on at once, neither after the start nor after the round
        // before.
        hand.WaitUntil([&] { return adverts.CanShowAds(game::shared::EAdsPlace::Bank); }, 60);
        adverts.ShowAd(game::shared::EAdsPlace::Bank, {}, [&](auto end) { ends.push_back(end); });
        hand.Wait(2.5f);
        // Of the five seconds 2.5 have passed, and the 2.5 that are left read as 3.
        EXPECT_EQ(hand.Read("AdvertPanel/Seconds"), "3");
        if (*button) hand.Tap(button);
        // Left alone, the advert needs the rest of its time: 2.5 + 3 = 5.5 seconds, which is past
        // its end. After a tap half a second has to be enough for the panel to go.
        hand.Wait(*button ? 0.5f : 3);
        EXPECT_FALSE(engine::Hand::Find("AdvertPanel"));
    }
    // One end for each round, in the order of the rounds; a callback that came twice or not at all
    // would show here as well.
    EXPECT_THAT(ends, testing::ElementsAre(Watched, Skipped, Failed));
}

// Lives are bought between the advert and the level, and its slot has the booster by then.
TEST(AdvertBeforeALevel, BringsOneBoosterHoweverOftenItIsChosen) {
    using game::library::BoostLibrary, game::match3scene::Match3Scene;
    TempFolder device;
    HiddenGame phone(device.path, {}, {.width = 270, .height = 480, .answers = {.adverts = "watch"}});
    phone.ReachMap();
    engine::OnlineStatus::Instance()->Force(true);
    auto& player = *game::player::Player::Instance();
    player.SetLevel(13, 3);
    // Takes away as many lives as there are, so that LivesBuyWindow comes up in the sequence
    // below.
    player.Lives()->ChangeLiveDatas(-player.Lives()->Count());
    player.Money()->ChangeMoneyDatas(1, 200);
    // The player's own boosters go too, so a bomb on the board can't have come from the stock.
    player.Boosts()->ChangeBoostData(BoostLibrary::ID_COLOR_BOMB,
                                     -player.Boosts()->GetBoostCount(BoostLibrary::ID_COLOR_BOMB), true);
    // Settles what the advert brings: a single colour bomb.
    player.Levels()->StartLevelAdvDrop.boosts = {game::player::BoostDropItem(BoostLibrary::ID_COLOR_BOMB, 1)};
    phone.game.TryPlayCertainLevel({.levelId = player.Levels()->CurrentLevelId()});
    // The buttons in the order in which their windows come up. The slot is tapped again after the
    // advert has been watched, which mustn't bring a second booster.
    for (const char* button : {"StartLevelWindow/Advert", "AllGoalCompleteOverlay/Take", "LivesBuyWindow/Buy",
                               "StartLevelWindow/2", "StartLevelWindow/Play"}) {
        phone.hand.WaitUntil([&] { return engine::Hand::Find(button) != nullptr; }, 60);
        phone.hand.Wait(2);
        phone.hand.Tap(button);
    }
    // The scene may be there before its round has been loaded, so both are waited for.
    phone.stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
    phone.hand.Wait(3);
    const match3::MechApi& round = *Match3Scene::Instance()->LevelRound()->MechApi();
    // One bomb on the board and none left in stock: the booster from the advert was given once and
    // has been spent.
    EXPECT_EQ(std::ranges::count(round.BoardTiles(), round.ColorBombMech, &match3::Tile::ParentMech), 1);
    EXPECT_EQ(player.Boosts()->GetBoostCount(BoostLibrary::ID_COLOR_BOMB), 0);
}

// By the compass and by an arrow. Between levels the map has others, which come each second time.
TEST(AdvertOfTheMap, ComesOnEachWayToAnotherLand) {
    using game::map::MapScene, game::player::Player;
    TempFolder device;
    HiddenGame phone(device.path, {}, {.width = 270, .height = 480, .answers = {.adverts = "watch"}});
    engine::Hand& hand = phone.hand;
    phone.ReachMap();
    engine::OnlineStatus::Instance()->Force(true);
    Player::Instance()->SetLevel(43, 3);
    const auto& adverts = *game::meta::GameAdsController::Instance();
    const auto goByCompass = [&] {
        hand.Tap("Compass");
        hand.Wait(1);
        hand.Tap("Navigator/1/Go");
    };
    const auto goByArrow = [&] {
        const MapScene& map = *MapScene::Instance();
        map.CameraController().MoveCameraToPoint({0, -100}, true);
        hand.Wait(1);
        hand.Tap("NavigatorOnMapPanelVertical/Bottom");
    };
    // Each lambda has a type of its own; wrapped in core::Action, both fit into one list.
    for (const core::Action& go : {core::Action(goByCompass), core::Action(goByArrow)}) {
        // Keeps the place and resets the rest, so that shows from the round before don't count in
        // this one.
        for (auto& info : Player::Instance()->GetData().adsData.ads) info = {.place = info.place};
        hand.WaitUntil([&] { return adverts.CanShowAds(game::shared::EAdsPlace::ChangeZone); }, 60);
        const int before = MapScene::Instance()->CurrentZone().id;
        go();
        hand.Wait(1);
        // The way ends on the map again, which has to be reached before its zone is compared.
        phone.ReachMap();
        hand.Wait(2);
        EXPECT_NE(MapScene::Instance()->CurrentZone().id, before);
        // Stands for this trip alone, as the records were reset at the start of the round.
        EXPECT_EQ(adverts.GetShowsCount(game::shared::EAdsPlace::ChangeZone), 1);
    }
}

// The tables may name one that this version doesn't have.
TEST(AdvertOfTheMap, ComesWhereTheQuestionForARatingHasNoWindow) {
    using game::library::RateUsWindowLibItem, game::player::Player;
    TempFolder device;
    HiddenGame phone(device.path, {}, {.answers = {.adverts = "ask"}, .hasPlayer = true});
    phone.ReachMap();
    engine::OnlineStatus::Instance()->Force(true);
    Player::Instance()->SetLevel(30, 3);
    Player::Instance()->GetData().sessionId = 1000;
    auto& adverts = *game::meta::GameAdsController::Instance();
    auto& rating = *game::meta::RateUsController::Instance();
    // Two types for which the map has no window to show.
    for (const char* type : {"native", "giftBefore"}) {
        RateUsWindowLibItem row{.windowType = type};
        // The trigger names the level the player is on, so that the row applies and its type is
        // really chosen.
        row.showTrigger = {{"winLevel", std::to_string(Player::Instance()->CurrentLevelOrder())}};
        // From here on the library has this row and no other: (1, row) makes a vector with one
        // copy of it.
        game::library::RateUsWindowLibrary::Instance()->Load(
            std::make_shared<std::vector<RateUsWindowLibItem>>(1, row));
        rating.OpenRateUsWindow("winLevel");
        // Proves that a question was due. Without this the advert below could come simply because
        // no row had matched.
        EXPECT_EQ(rating.WindowToOpen(), type);
        for (auto& info : Player::Instance()->GetData().adsData.ads) info = {.place = info.place};
        phone.hand.WaitUntil([&] { return adverts.CanShowAds(game::shared::EAdsPlace::ChangeZone); }, 60);
        // Set anew in each round, as the advert of the round before has been shown by then.
        adverts.NeedShowOnNavigationAds = true;
        game::map::IMapGame::Instance()->ShowMapPopups();
        // The chosen question has nothing to show, and mustn't keep the advert back.
        phone.hand.WaitUntil([] { return engine::Hand::Find("AdvertPanel/Close") != nullptr; }, 10);
        phone.hand.Wait(1);
        phone.hand.Tap("AdvertPanel/Close");
        // The next round waits for a panel to appear, and would take the old one for it if that
        // were still there.
        phone.hand.WaitUntil([] { return !engine::Hand::Find("AdvertPanel"); }, 10);
    }
}

TEST(AdvertOfTheMap, WaitsForTheEndOfAComic) {
    TempFolder device;
    HiddenGame phone(device.path, {}, {.answers = {.adverts = "ask"}, .hasPlayer = true});
    phone.ReachMap();
    engine::OnlineStatus::Instance()->Force(true);
    game::player::Player::Instance()->SetLevel(30, 3);
    auto& adverts = *game::meta::GameAdsController::Instance();
    phone.hand.WaitUntil([&] { return adverts.CanShowAds(game::shared::EAdsPlace::ChangeZone); }, 60);
    // The advert is allowed and wanted before the comic opens, so if it stays away below, that is
    // because of the comic.
    adverts.NeedShowOnNavigationAds = true;
    const int place = game::library::ZoneLibrary::Instance()->FirstZone()->id;
    ui::ShowComicsOverlay(place, ui::ComicsOverlay::EComicsType::NewZone, {});
    game::map::IMapGame::Instance()->ShowMapPopups();
    phone.hand.Wait(4);
    // ShowMapPopups has been called and 4 seconds have gone by, but the comic is still open.
    EXPECT_FALSE(engine::Hand::Find("AdvertPanel"));
    phone.hand.TapOnceReady("ComicsOverlay/Continue");
    // ShowMapPopups isn't called a second time here: the advert that was held back has to come by
    // itself once the comic is over.
    phone.hand.WaitUntil([] { return engine::Hand::Find("AdvertPanel") != nullptr; });
}

}  // namespace
