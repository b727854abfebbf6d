/*
 * Walks through a tutorial of four steps and checks which actions each step lets through and what
 * its listener hears. The listener gathers its calls as words in one string, and taking the string
 * empties it. Each comparison therefore covers just what happened since the last one, in order.
 */
#include <gtest/gtest.h>

#include "match3/TestRound.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/tutorial/TutorialMech.h"

namespace match3 {
namespace {

class Teacher : public ITutorialMechListener {
public:
    std::string heard;
    std::string Take() { return std::exchange(heard, ""); }

private:
    void OnTutorialReadyForInteraction() override { heard += "ready "; }
    void OnTutorialShowHider() override { heard += "hider "; }
    void OnTutorialHideHider() override { heard += "!hider "; }
    void OnTutorialStartAnyKeyTracking() override { heard += "key "; }
    void OnTutorialStopAnyKeyTracking() override { heard += "!key "; }
    void OnTutorialStepFinished() override { heard += "finished "; }
};

TEST(Tutorial, LetsOnlyItsMarksThroughStepByStep) {
    // Cells are counted over six columns, three drawn and three of the spare board, so 7 is row 1,
    // column 1 and 1 is right above it. The first step wants that swap in that direction, the next
    // two a key, and the last a boost on cell 0.
    const std::string steps = R"({"steps":[{"scm":[7,1],"h":1},{"h":1},{},{"bcm":[0]}]})";
    TestRound test("212\n131\n456", {.blocks = {LevelBlock("tutorial", 3, steps)}});
    auto trigger = [&](int id) { return test.round.TryTriggerInputAction(id); };
    auto& tutorial = *test.round.FindMech<TutorialMech>();
    Teacher teacher;
    tutorial.listener = &teacher;

    test.PassUntilRest();
    EXPECT_EQ(teacher.Take(), "hider ready ");
    EXPECT_FALSE(test.Swap({0, 1}, {1, 1})) << "the wrong way";
    EXPECT_FALSE(test.Swap({1, 0}, {2, 0}));
    EXPECT_FALSE(tutorial.TestAllowsBoostAction());
    EXPECT_TRUE(trigger(InputActionId::AnyKey));
    EXPECT_EQ(teacher.Take(), "") << "a key doesn't help";
    EXPECT_TRUE(test.Swap({1, 1}, {0, 1}));
    EXPECT_EQ(teacher.Take(), "!hider finished ");

    test.PassUntilRest();
    EXPECT_EQ(teacher.Take(), "hider key ready ");
    EXPECT_FALSE(test.Swap({2, 0}, {2, 1}));
    EXPECT_TRUE(trigger(InputActionId::AnyKey));
    // The second "key" belongs to the third step and is heard before the second step's "finished".
    EXPECT_EQ(teacher.Take(), "!key !hider key finished ");  // the board rests: the next step is there at once
    EXPECT_FALSE(test.Swap({2, 0}, {2, 1}));
    EXPECT_TRUE(trigger(InputActionId::AnyKey));

    EXPECT_EQ(teacher.Take(), "!key finished ");
    EXPECT_FALSE(test.Swap({2, 0}, {2, 1}));
    EXPECT_TRUE(tutorial.TestAllowsBoostAction(GridCell(0, 0)));
    EXPECT_FALSE(tutorial.TestAllowsBoostAction(GridCell(0, 1)));
    EXPECT_TRUE(trigger(InputActionId::SkipTutorial));
    EXPECT_EQ(teacher.Take(), "finished ");
    EXPECT_FALSE(tutorial.StepIsPlaying());
    // With the steps skipped, the swap refused three times above goes through.
    EXPECT_TRUE(test.Swap({2, 0}, {2, 1}));
}

}  // namespace
}  // namespace match3
