#include "bot/Judge.h"

#include <gtest/gtest.h>

#include "Places.h"
#include "level/LevelFile.h"

namespace {

// The bombs go off unless the first moves take them.
TEST(Judge, OnlyACarefulPlayerSeesTheGoals) {
    Judge judge(LevelFile(SourceDir() + "/content/samples/timer-bomb.level").text);
    int hasty = 0, careful = 0;
    for (int seed = 1; seed <= 20; ++seed) {
        hasty += judge.Play(seed, Judge::Player::Hasty).IsWon();
        careful += judge.Play(seed, Judge::Player::Careful).IsWon();
    }
    EXPECT_EQ(hasty, 0);
    EXPECT_GT(careful, 10);
}

}  // namespace
