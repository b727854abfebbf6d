/*
 * Checks how the limits for stars and the score follow from the weights in the control table. Load
 * builds things in order: first the library with weights and factors, then level 12 from a plain
 * file, then the controller, which keeps reading the counts of the mech it is given.
 */
#include <gtest/gtest.h>

#include "Places.h"
#include "game/library/TestLibrary.h"
#include "game/match3scene/ScoreController.h"
#include "match3/core/LevelImporterFactory.h"
#include "match3/mechs/turn/TurnLevelMech.h"

namespace {

// 40 tiles to collect in so many turns, which the level says.
struct Score : testing::Test {
    void Load(const std::string& levels) {
        library.emplace(R"({"control":{"client":{"levels":{"hackedStarsOnLevels":")" + levels +
                        R"("},"m3":{"score":{"match":10,"goal":100,"turnForStars":150,"win":1000}}}}})");
        level.Clear();
        level.Import(
            *match3::LevelImporterFactory::CreateImporterFromFile(SourceDir() + "/tests/match3/levels/plain.json"));
        level.levelId = 12;
        turns = level.GetMech<match3::TurnLevelMech>()->TurnCount;
        score.Load(&mech, level);
    }
    std::optional<TestLibrary> library;
    match3::Level level;
    match3::ScoreMech mech;
    game::match3scene::ScoreController score;
    int turns = 0;
};

TEST_F(Score, StarsDependOnGoalsTurnsAndTheLevelsFactor) {
    // The entry without a factor and the one for x don't count, and 12:1.5 wins over the later
    // 12:2, hence the 3 / 2 below.
    Load("12;x:2;12:1.5;12:2");
    const int all = turns * 150 + 4000;
    EXPECT_EQ(score.Star1Score, (4000 + turns * 100) * 3 / 2);
    EXPECT_EQ(score.Star2Score, all / 2 * 3 / 2);
    EXPECT_EQ(score.Star3Score, all * 3 / 2);
    EXPECT_EQ(score.GetStarCountByScore(score.Star3Score - 1), 2);
    EXPECT_EQ(score.GetStarCountByScore(score.Star3Score), 3);
}

TEST_F(Score, WeighsWhatTheRoundHasCounted) {
    EXPECT_EQ(score.CurrentScore(), 0);
    Load("");
    mech.counts.match = 3;
    mech.counts.goal = 2;
    mech.counts.win = 2;
    score.OnRevertTurnApplied();
    // The share for the turns is rounded down before it is doubled for the two wins.
    EXPECT_EQ(score.CurrentScore(), 30 + 200 + 2 * (turns * 1500 / 1000));
}

}  // namespace
