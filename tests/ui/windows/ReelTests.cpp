/*
 * Runs one reel through four spins and checks that each stops on the reward index it was given.
 * The reel comes from a small markup template and is kept through the loop, so a spin begins
 * wherever the last stop and a stretch of idling have left it. The check reads the drop of the
 * view in the middle, not the index the reel was told.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "game/assets/GameAssetsController.h"
#include "ui/components/TWInfiniteScrollWithSnap.h"
#include "ui/framework/UiCanvas.h"
#include "windows/Sample.h"

namespace {

using game::shared::DropData;

constexpr const char* Machine = R"(<rect size="400 900">
    <TWInfiniteScrollWithSnap rewardTemplate="DropGroup" content="Content" timeToSpin="2" lapsCount="2"/>
    <rect name="Content"/></rect>)";

TEST(Reel, StopsAtTheRewardThatWasDrawnWhereverItBegins) {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    const engine::Template machine("Machine", Machine, "test",
                                   *game::assets::GameAssetsController::Instance()->MainUi());
    auto& reel = *machine.Instantiate(ui::UiCanvas::Instance()->UiUpperLayer()).Get<ui::TWInfiniteScrollWithSnap>();
    ui::TWInfiniteScrollWithSnap::Rewards rewards;
    // The value is the index plus one, so a value that is read back names its reward: index 0
    // carries 1 key, index 5 carries 6.
    for (int keys = 1; keys <= 6; ++keys)
        rewards.push_back({1, {{.id = DropData::CURRENCY, .data = {.currency = {{1, keys}}}}}});
    // Lives replace the keys at index 3, but the value stays 4, so the check below holds for both
    // kinds of drop.
    rewards[3].drop = {{.id = DropData::LIVES, .data = {.lives = 4}}};
    reel.Init(rewards);

    // The one in the middle of the three that are seen.
    auto shown = [&] {
        const ui::DropGroup* middle = nullptr;
        // The first child is only a fallback that keeps the pointer from being null; a later child
        // within 20 of y 230 replaces it. Content must have children by now.
        for (auto& view : reel.object.Find("Content")->Children()) {
            auto* group = view->Get<ui::DropGroup>();
            if (!middle || std::abs(view->transform.Position().y - 230) < 20) middle = group;
        }
        return middle->DropItem().value;
    };
    int done = 0;
    auto listening = reel.OnSpinDone.Add([&] { ++done; });
    for (const int drawn : {0, 3, 5, 2}) {
        // Idling for 0.7 moves the start of the spin, and the wait of 2.8 outlasts the template's
        // timeToSpin of 2.
        reel.PlayIdle();
        ground.hand.Wait(0.7f);
        reel.StopIdle();
        reel.Spin(drawn);
        ground.hand.Wait(2.8f);
        EXPECT_EQ(shown(), drawn + 1);
    }
    // One call for each of the four spins: starting and stopping the idling must not count as a
    // spin done.
    EXPECT_EQ(done, 4);
}

}  // namespace
