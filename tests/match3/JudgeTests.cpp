#include "bot/Judge.h"

#include <gtest/gtest.h>

#include "Places.h"
#include "TempFolder.h"
#include "bot/Verdict.h"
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

// A bonus level that doesn't say yet where it hangs has no place in a band.
TEST(Judge, TheLastBandHasNoEnd) {
    const TempFolder folder;
    std::string rows[2];
    for (int i = 0; i < 2; ++i) {
        const auto file = folder.path / (i == 0 ? "100.level" : "1001.level");
        std::filesystem::copy_file(SourceDir() + "/content/levels/1.level", file);
        rows[i] = VerdictRow(file, 3, {}).substr(std::string("1001").size());
    }
    EXPECT_EQ(rows[0], rows[1]);
}

}  // namespace
