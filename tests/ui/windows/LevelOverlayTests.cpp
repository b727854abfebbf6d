/*
 * Checks the two overlays that frame a level: the one that shows its goals and the one that
 * praises its completion. Both close by themselves and report this through a callback, which the
 * tests count in ends. The overlays are shown twice in a test, so that a callback left over from
 * the first time would spoil the count of the second.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "match3/core/MechId.h"
#include "ui/windows/level/LevelCompleteOverlay.h"
#include "ui/windows/level/LevelStartOverlay.h"
#include "windows/Sample.h"

namespace {

TEST(LevelStart, ShowsWhatTheLevelWantsAndGoesByItself) {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    int ends = 0;
    for (int use = 1; use < 3; ++use) {
        std::vector<match3::GoalOfLevel> goals;
        // The first use makes 3 goals and the second 4, with counts from 21 upwards; hence the
        // "21" read below belongs to the first goal.
        for (int color = 1; color <= 2 + use; ++color)
            goals.push_back({.SrcMechId = match3::MechId::SIMPLE_TILE, .Count = 20 + color, .SubId = color});
        ui::ShowLevelStartOverlay("Collect", goals, [&] { ++ends; });
        ground.hand.Wait(0.2f);
        ground.hand.Wait(0.8f);
        EXPECT_EQ(ground.hand.Read("LevelStartOverlay/Goals"), "21");
        EXPECT_EQ(engine::Hand::Find("LevelStartOverlay/Goals")->Children().size(), goals.size());
        ground.hand.Tap("LevelStartOverlay/WindowsHider");
        // The tap has not ended it at once: ends still has the value of the round before.
        EXPECT_EQ(ends, use - 1);
        ground.hand.Wait(1.5f);
        EXPECT_EQ(ends, use);
        EXPECT_FALSE(engine::Hand::Find("LevelStartOverlay"));
    }
}

TEST(LevelComplete, GoesByItselfOrByATap) {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    int ends = 0;
    for (const bool taps : {false, true}) {
        ui::ShowLevelCompleteOverlay([&] { ++ends; });
        ground.hand.Wait(0.7f);
        EXPECT_EQ(ground.hand.Read("LevelCompleteOverlay/Ribbon"), "complete!");
        if (taps) ground.hand.Tap("LevelCompleteOverlay/WindowsHider");
        ground.hand.Wait(0.6f);
        // Untouched, it still stands after 0.7 + 0.6 = 1.3 seconds and is gone by 2.3. The tap at
        // 0.7 ends it before 1.3, and the further second must not count it again, so ends stays 2.
        EXPECT_EQ(ends, taps ? 2 : 0);
        ground.hand.Wait(1);
        EXPECT_EQ(ends, taps ? 2 : 1);
        EXPECT_FALSE(engine::Hand::Find("LevelCompleteOverlay"));
    }
}

}  // namespace
