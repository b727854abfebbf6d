/*
 * Takes rounds to the point where an element would end them and looks at how the screen follows:
 * the window that offers a rescue, the board after it and the cat's mood in the panel. Threat
 * holds the shared steps: PassTurnsUntilTheEnd waits for the window, and Answer needs it open.
 * Fixtures on Threat use a sample level, those on LevelOnScreen draw a small board.
 */
#include "engine/draw/Renderer.h"
#include "game/library/LocaleLibrary.h"
#include "game/match3scene/LevelOnScreen.h"
#include "match3/TestLevel.h"
#include "match3/mechs/snitch/SnitchMech.h"
#include "match3/mechs/timerbomb/TimerBombMech.h"
#include "ui/framework/UiCanvas.h"
#include "ui/hud/level/LevelProfilePanel.h"

// Elements that end the round, unless the player pays.
namespace {

using namespace game::match3scene;
using Mood = ui::LevelProfilePanel::AnimType;

ui::LevelProfilePanel& Cat() {
    // Needs a level on screen, since front() has no meaning for an empty list.
    return *ui::UiCanvas::Instance()->UiLowerLayer().GetAllInChildren<ui::LevelProfilePanel>().front();
}

struct Threat : SampleOnScreen {
    using SampleOnScreen::SampleOnScreen;
    void PassTurnsUntilTheEnd() {
        // A turn is passed only while the board is stable, with 0.1 s between looks. Nothing
        // limits the tries, so the sample has to lead to this window.
        while (!engine::Hand::Find("LevelFailByMechWindow")) {
            if (Api().SystemIsStable()) PassTurn();
            Pass(0.1f);
        }
        Pass(1);
    }
    void Answer(const char* button) {
        hand.Tap(std::string("LevelFailByMechWindow/") + button);
        Pass(0.3f);
        EXPECT_FALSE(engine::Hand::Find("LevelFailByMechWindow"));
    }
};

struct TimerBombs : Threat {
    TimerBombs() : Threat("timer-bomb") {}
    void ExpectLabels(const std::string& text) {
        // Compares the text that is drawn, not the timer in the model. Without a bomb on the board
        // it checks nothing.
        for (const match3::Tile* bomb : Round().FindMech<match3::TimerBombMech>()->Tiles()) {
            TileView& view = *TilesView::Instance()->GetTileViewByModel(bomb);
            EXPECT_EQ(view.Display().GetInChildren<engine::TextRenderer>()->Text(), text);
        }
    }
};

TEST_F(TimerBombs, WorryTheCatMoreFromTurnToTurn) {
    for (const auto& [turns, mood] : {std::pair(3, Mood::FearBomb), {1, Mood::Unhappy}}) {
        for (match3::TimerBombTile* bomb : Round().FindMech<match3::TimerBombMech>()->Tiles()) bomb->timer = turns;
        EXPECT_EQ(Cat().GetTurnResultEmotion(), mood) << turns;
    }
}

TEST_F(TimerBombs, AreWoundUpAfterARescueAndNeverShowAnOldTime) {
    // A reference, so its size below is that of the end, to be compared with the copy taken before
    // the rescue.
    const auto& effects = Match3Scene::Instance()->boardLayers.cover->Children();
    const size_t before = effects.size();
    PassTurnsUntilTheEnd();
    Answer("Buy");
    Pass(0.6f);
    Rest();
    PassTurn();
    Rest();
    ExpectLabels("4");
    // Read again two seconds later, so that an animation that comes late with an older number is
    // noticed too.
    Pass(2);
    ExpectLabels("4");
    EXPECT_EQ(effects.size(), before);
    ExpectTilesInTheirCells();
}

TEST_F(TimerBombs, EndTheRoundIfNobodyPays) {
    PassTurnsUntilTheEnd();
    Answer("Close");
    RunUntil([] { return engine::Hand::Find("RestartLevelWindow") != nullptr; });
    EXPECT_EQ(hand.Read("RestartLevelWindow/Description"),
              ::game::library::LocaleLibrary::Instance()->Data()->windows.levelFailed.title);
}

struct Snitches : Threat {
    Snitches() : Threat("snitch") {}
};

TEST_F(Snitches, AreAllCaughtByTheGlove) {
    PassTurnsUntilTheEnd();
    Answer("Buy");
    Rest();
    EXPECT_THAT(Round().FindMech<match3::SnitchMech>()->Snitches(), testing::IsEmpty());
    // The model has lost its snitches when the board rests, the effects get a little longer to go
    // out.
    Pass(1.5f);
    EXPECT_THAT(Match3Scene::Instance()->boardLayers.explosion->Children(), testing::IsEmpty());
    ExpectTilesInTheirCells();
}

TEST_F(Snitches, LeaveNothingBehindIfTheLevelIsLeftMeanwhile) {
    PassTurnsUntilTheEnd();
    Answer("Buy");
    // In the middle of the rescue. No expectation follows: clearing and leaving just have to get
    // through.
    Pass(0.8f);
    ClearBoard();
    LeaveLevel();
}

// It could leave with its next climb, but can't move.
struct BuriedSnitch : LevelOnScreen {
    // Both blocks name cell 7, so the snitch lies under the dirt.
    BuriedSnitch()
        : LevelOnScreen(TestLevel("1234\n.412", {LevelBlock("snitch", 6, R"({"snitches":[{"p":7,"c":1}]})"),
                                                 LevelBlock("dirt", 1, R"({"elements":[{"p":7,"l":1}]})")})) {}
};

TEST_F(BuriedSnitch, IsNoThreatToTheCat) { EXPECT_EQ(Cat().GetTurnResultEmotion(), Mood::Default); }

// Too far below the top to be a threat.
struct SnitchHole : LevelOnScreen {
    SnitchHole()
        : LevelOnScreen(TestLevel("1234\n3412\n1234\n3412\n1234",
                                  {LevelBlock("snitch", 6, R"({"gen":{"total":1,"prob":1,"cells":[28]}})")})) {}
};

TEST_F(SnitchHole, IsNewsToTheCatUntilTheTurnIsOver) {
    // Looks up to 50 times, 0.1 s apart, to catch the turn in which the snitch is born, before the
    // news is over.
    for (int tries = 0; tries < 50 && !Cat().NeedShowSnitchBorn; ++tries) {
        if (Api().SystemIsStable()) PassTurn();
        Pass(0.1f);
    }
    EXPECT_EQ(Cat().GetTurnResultEmotion(), Mood::Snitch);
    Rest();
    EXPECT_EQ(Cat().GetTurnResultEmotion(), Mood::Default);
}

TEST_F(SnitchHole, IsAsAwakeAfterAnUndoAsBefore) {
    const auto isAwake = [] { return engine::Hand::Find("Snitch_Generator/Eyes") != nullptr; };
    PassTurn();
    Rest();
    EXPECT_TRUE(isAwake());
    PlayBestMove();
    Rest();
    // The generator has a single snitch to give. The undo must bring back the look it had before
    // the move.
    EXPECT_FALSE(isAwake());
    ASSERT_TRUE(Round().TryTriggerInputAction(match3::InputActionId::RevertTurnBoost));
    Pass(1);
    EXPECT_TRUE(isAwake());
}

}  // namespace
