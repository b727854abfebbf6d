/*
 * Tests the panels around the board while turns run out, boosters are taken up, the level is won
 * and the window changes its shape. A panel has an upright and a lying form with names of their
 * own, and the fixture keeps track of which one is in use. Tests act through the hand, the
 * booster's view or the round, let a measured time pass and then look at named objects, their
 * animations and colours. A name must be asked for again after each turn of the screen.
 */
#include "engine/canvas/Pointers.h"
#include "engine/motion/Animator.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/LevelOnScreen.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "match3/mechs/boost/BoostId.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/framework/BaseButton.h"
#include "ui/framework/UiCanvas.h"
#include "ui/hud/PanelSet.h"
#include "ui/hud/level/LevelProfilePanel.h"

// What stands around the board, on a screen that may be turned at any time.
namespace {

using namespace game::match3scene;
using engine::Hand;

struct AroundTheBoard : LevelOnScreen {
    // Relies on _isLying and not on the window, so the screen has to be turned with Turn()
    // wherever names are asked for afterwards.
    std::string Form(const std::string& panel) const { return panel + (_isLying ? "Horizontal" : "Vertical"); }
    void Turn(float seconds) {
        _isLying = !_isLying;
        stage.window.SetSize(_isLying ? 480 : 270, _isLying ? 270 : 480);
        Pass(seconds);
    }
    // Rests after each empty turn so that the next one is accepted. It does nothing if no more
    // than the wanted number is left.
    void PassTurnsUntil(int left) {
        while (Api().TurnMech->TurnsCountBalance().LeftCount() > left) {
            PassTurn();
            Rest();
        }
    }
    bool HasTip() const { return ui::IsThere(*Hand::Find(Form("LevelBoostInfoPanel"))->Get<ui::Panel>()); }
    // Asks what a pointer would hit there, not for a colour: a point is dark if the hit object
    // belongs to the hider panel. A point where nothing is hit counts as lit.
    static bool IsDark(engine::Vec2 point) {
        const engine::Object* hit = engine::Pointers::Find(point);
        return hit && hit->IsBelow(*Hand::Find("LevelHiderPanel"));
    }
    bool _isLying = false;
};

TEST_F(AroundTheBoard, TheGearFoldsItsButtonsInTheirTimeAndAtOnceIfTheScreenTurns) {
    const auto tapGear = [this](float seconds) {
        hand.Tap(Form("LevelSettingsPanel") + "/Settings");
        Pass(seconds);
    };
    const auto areThere = [] { return Hand::Find("Exit") != nullptr; };
    tapGear(0.1f);
    tapGear(0.5f);  // too early: they are still coming
    EXPECT_TRUE(areThere());
    // By now the buttons have unfolded, so this tap folds them. They are still there after 0.1
    // seconds and gone after 0.4.
    tapGear(0.1f);
    EXPECT_TRUE(areThere());
    Pass(0.3f);
    EXPECT_FALSE(areThere());
    for (const float way : {0.1f, 0.5f}) {  // amid it, and unfolded
        tapGear(way);
        Turn(0.1f);
        EXPECT_FALSE(areThere());
        // Turned back to the first form, where the buttons must not have stayed unfolded either.
        Turn(0.6f);
        EXPECT_FALSE(areThere());
    }
    tapGear(0.5f);
    tapGear(0.1f);  // on its way back
    // Two turns amid the folding lead back to the first form. The gear must then still unfold its
    // buttons, and Exit must still work.
    Turn(0);
    Turn(0.6f);
    tapGear(0.5f);
    hand.Tap("Exit");
    Pass(1);
    EXPECT_TRUE(Hand::Find("LevelQuitWindow"));
}

TEST_F(AroundTheBoard, ATipFoldsTheGearsButtonsSinceItStandsThere) {
    PassTurnsUntil(5);
    // The tip and the gear's buttons take the same place, so exactly one of them may be there at
    // each look.
    const auto expect = [this](bool tip) {
        Pass(0.7f);
        EXPECT_EQ(HasTip(), tip);
        EXPECT_EQ(Hand::Find("Exit") == nullptr, tip);
    };
    const auto unfold = [&] {
        hand.Tap(Form("LevelSettingsPanel") + "/Settings");
        expect(false);
    };
    unfold();
    PassTurn();
    expect(true);
    // It works the other way round as well: unfolding the buttons sends the tip away.
    unfold();
    BoostMechView::CurrentInstance()->OnPlayerWantsToStartBoostUsage(match3::BoostId::WHIP);
    expect(true);
}

TEST_F(AroundTheBoard, ATipGoesAsTheLevelIsWon) {
    PassTurnsUntil(4);
    Pass(1);
    EXPECT_TRUE(HasTip());
    Round().TryTriggerInputAction(match3::InputActionId::DbgWin);
    RunUntil([] { return Hand::Find("LevelCompleteOverlay") != nullptr; });
    EXPECT_FALSE(HasTip());
}

TEST_F(AroundTheBoard, TheCatStaysLitWhileABoosterIsAimed) {
    const auto isDark = [](const std::string& name) { return IsDark(Hand::PlaceOf(*Hand::Find(name))); };
    BoostMechView::CurrentInstance()->OnPlayerWantsToStartBoostUsage(match3::BoostId::WHIP);
    Pass(1);
    for (int turn = 0; turn < 3; ++turn) {
        EXPECT_FALSE(isDark(Form("LevelProfilePanel") + "/Bg")) << turn;
        EXPECT_TRUE(isDark(Form("LevelConditionPanel") + "/Turns")) << turn;
        Turn(1);
    }
    // The paw takes over straight from the whip, and the screen is lying now after three turns,
    // which Form() takes into account.
    BoostMechView::CurrentInstance()->OnPlayerWantsToStartBoostUsage(match3::BoostId::PAW);
    Pass(1);
    EXPECT_TRUE(isDark(Form("LevelProfilePanel") + "/Bg")) << "it has left";
}

TEST_F(AroundTheBoard, TheDarknessBesideTheBoardStaysThereWhileTheWindowGrows) {
    BoostMechView::CurrentInstance()->OnPlayerWantsToStartBoostUsage(match3::BoostId::WHIP);
    Pass(1);
    const auto& darkness = *Hand::Find("LevelHiderPanel")->Get<engine::TexturePicture>();
    const float before = darkness.Color().a;
    // Thirteen widths, each with a single frame. The darkness must have exactly its old alpha in
    // every one, so it may not fade in anew when the layout changes.
    for (int width = 280; width <= 400; width += 10) {
        stage.window.SetSize(width, 480);
        stage.Run(1 / 60.f);
        EXPECT_EQ(darkness.Color().a, before);
    }
    Pass(0.1f);
    const auto isDark = [](const match3::GridCell& cell) {
        return IsDark(Match3Scene::Instance()->boardCamera->WorldToScreen(BoardView::GetCenterPosition(cell).xy()));
    };
    const auto cells = Api().EnabledBoardCells();
    for (const match3::BoardCell* cell : cells) EXPECT_FALSE(isDark(cell->Pos())) << cell->Pos().ToString();
    // A place one column to the left of the board, where no cell is.
    EXPECT_TRUE(isDark({2, -1}));
}

TEST_F(AroundTheBoard, ItStaysDarkWhileOneBoosterTakesThePlaceOfAnother) {
    hand.Tap(Form("LevelBoostPanel") + "/1");
    Pass(1);
    const auto& darkness = *Hand::Find("LevelHiderPanel")->Get<engine::TexturePicture>();
    const float before = darkness.Color().a;
    EXPECT_GT(before, 0.5f);
    hand.Tap(Form("LevelBoostPanel") + "/3");
    // The first look comes before any frame has run after the tap, and the others cover the next
    // half second, so even a short dip would be noticed.
    for (int i = 0; i < 30; ++i) {
        EXPECT_EQ(darkness.Color().a, before) << i;
        stage.Run(1 / 60.f);
    }
    // A second tap on the same booster puts it away, and only then does the darkness go.
    hand.Tap(Form("LevelBoostPanel") + "/3");
    Pass(0.5f);
    EXPECT_FALSE(Hand::Find("LevelHiderPanel"));
}

TEST_F(AroundTheBoard, AStarSparklesAsItIsReached) {
    // With a threshold of 1 the next move that scores reaches the first star, while the second
    // keeps its own threshold.
    LevelRoundView::Instance()->Score.Star1Score = 1;
    PlayBestMove();
    Rest();
    const auto isThere = [this](const std::string& part) {
        return Hand::Find(Form("LevelScorePanel") + "/" + part) != nullptr;
    };
    EXPECT_TRUE(isThere("1") && isThere("Star1/Sparkle"));
    EXPECT_FALSE(isThere("2") || isThere("Star2/Sparkle"));
    // The sparkle belongs to the moment of reaching the star. The panel's other form shows the
    // star alone, and the undo below takes it back together with the score.
    Turn(1);
    EXPECT_TRUE(isThere("1"));
    EXPECT_FALSE(isThere("Star1/Sparkle"));
    ASSERT_TRUE(Round().TryTriggerInputAction(match3::InputActionId::RevertTurnBoost));
    EXPECT_FALSE(isThere("1"));
}

TEST_F(AroundTheBoard, ABoosterThatCantBeUsedNowSaysSoAndTakesNoTap) {
    const std::string hourglass = Form("LevelBoostPanel") + "/4";
    int taps = 0;
    const auto hearing = Hand::Find(hourglass)->Get<ui::BaseButton>()->OnClick.Add([&](auto&) { ++taps; });
    // Held long enough for the hint to come. The release after it must not count as a tap, and
    // after a move the same booster takes one.
    hand.Press(hourglass);
    Pass(1.2f);
    EXPECT_EQ(hand.Read("HintPopup"), "Not now");
    hand.Release();
    EXPECT_EQ(taps, 0);
    PlayBestMove();
    Rest();
    hand.Tap(hourglass);
    EXPECT_EQ(taps, 1);
}

TEST_F(AroundTheBoard, BoostersShineWithFewTurnsLeftButTheOneInTheHand) {
    const std::string whip = Form("LevelBoostPanel") + "/1", paw = Form("LevelBoostPanel") + "/3";
    const auto shines = [](const std::string& booster) {
        return Hand::Find(booster)->Get<engine::Animator>()->Playing() == "light";
    };
    // Down to five turns nothing may shine. The loop ends with four left, where both boosters
    // must.
    while (Api().TurnMech->TurnsCountBalance().LeftCount() > 4) {
        EXPECT_FALSE(shines(whip) || shines(paw));
        PassTurn();
        Rest();
    }
    EXPECT_TRUE(shines(whip) && shines(paw));
    // The number has to be there before the tap, or finding it empty afterwards would prove
    // nothing.
    EXPECT_NE(hand.Read(whip), "");
    hand.Tap(whip);
    EXPECT_FALSE(shines(whip));
    EXPECT_TRUE(shines(paw));
    EXPECT_EQ(hand.Read(whip), "") << "its number";
}

TEST_F(AroundTheBoard, TheCatIsAwayWhileItsPawOrAllOfItIsOnTheBoardHoweverTheScreenIsHeld) {
    // Judged by the scale of the body, so the object has to exist in both forms even while the cat
    // is away.
    const auto isThere = [this] { return Hand::Find(Form("LevelProfilePanel") + "/Body")->transform.Scale().y > 0.5f; };
    // Looks at one form, turns, looks at the other and turns back, so the screen is afterwards
    // held as before.
    const auto expectInBothForms = [&](bool there) {
        for (int turn = 0; turn < 2; ++turn) {
            Pass(1);
            EXPECT_EQ(isThere(), there) << turn;
            Turn(0.1f);
        }
    };
    BoostMechView::CurrentInstance()->OnPlayerWantsToStartBoostUsage(match3::BoostId::PAW);
    expectInBothForms(false);
    BoostMechView::CurrentInstance()->OnPlayerWantsToStopBoostUsage();
    expectInBothForms(true);

    Round().TryTriggerInputAction(match3::InputActionId::DbgWin);
    RunUntil([] { return Hand::Find("MagicTimeOverlay") != nullptr; });
    expectInBothForms(false);
    // The delight pose is asked for while the cat is away and must not bring it back.
    ILevelHud::Instance()->CallDelightAnim();  // a boost tile blows
    expectInBothForms(false);
    stage.frame.input.Feed({.kind = engine::InputEvent::Kind::Pause, .on = true});  // which ends it
    Pass(0.1f);
    EXPECT_FALSE(isThere());
    Match3Scene::Instance()->RestartLevelForDebug();
    expectInBothForms(true);
}

TEST_F(AroundTheBoard, TheCatComesToRestAfterEachOfItsPoses) {
    auto& cat = *ui::UiCanvas::Instance()->UiLowerLayer().GetAllInChildren<ui::LevelProfilePanel>().front();
    // The upright form is named outright, since the screen isn't turned in this test.
    const auto& animator = *Hand::Find("LevelProfilePanelVertical/Cat")->Get<engine::Animator>();
    using Pose = ui::LevelProfilePanel::AnimType;
    for (const auto& [pose, clip] : {std::pair(Pose::Default, "default"), {Pose::Delight, "delight"}}) {
        cat.ShowAnim(pose);
        // The pose's own clip must play after 0.2 seconds, and 1.5 seconds later the cat must have
        // gone over to idle by itself.
        Pass(0.2f);
        EXPECT_EQ(animator.Playing(), clip);
        Pass(1.5f);
        EXPECT_EQ(animator.Playing(), "idle") << clip;
    }
}

}  // namespace
