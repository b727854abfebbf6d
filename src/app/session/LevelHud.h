/*
 * Shows a running level to the player: what is still wanted, the turns, the score, and the
 * overlays and windows that come up over the board. The scene drives it through ILevelHud, and
 * calls that concern counters go to the LevelPanel that Panel() picks out of the upright and the
 * lying one. Each panel has its own counters, labels and cat, while the praise, the magic time
 * overlay and the two windows are shared by both.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "app/session/BoostBar.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "game/match3scene/ILevelHud.h"
#include "ui/components/IconButton.h"
#include "ui/windows/LevelFailByMechWindow.h"
#include "ui/windows/OutOfTurnsWindow.h"

namespace app {

// One goal's picture, with how many are still wanted.
class GoalCounter final : public engine::Component {
public:
    void Fields(engine::FieldList& list) override;
    void Show(const match3::Goal& goal, int left);
    void Animate();
    // The place is in world space, so a caller needn't know how the panel is nested or scaled. The
    // icon has to be set by then, as it is not checked.
    engine::Vec3 IconPosition() const { return _icon->object.transform.WorldPosition(); }

private:
    engine::Ref<engine::Picture> _icon;
    engine::Ref<engine::Label> _count;
    engine::Ref<engine::Object> _done;
    // Below zero at first, so a counter that has shown nothing differs from one whose goal has 0
    // left.
    int _left = -1;
};

// The counters of a level, for a screen that is held upright or one that lies.
class LevelPanel final : public engine::Component {
public:
    void Fields(engine::FieldList& list) override;
    std::vector<engine::Ref<GoalCounter>> goals;
    engine::Ref<engine::Object> goalsRow;
    engine::Ref<engine::Label> turns;
    engine::Ref<engine::Picture> score;
    std::vector<engine::Ref<engine::Object>> stars;
    engine::Ref<engine::Animator> cat;
};

// Stands in for the panels and overlays of a level until they are there.
class LevelHud final : public engine::Component, public game::match3scene::ILevelHud {
public:
    void Fields(engine::FieldList& list) override;
    static std::string TitleOf(const game::library::LevelLibItem& level);  // "Level 7"

    void SwitchToLevel() override;
    void SwitchToEmpty() override;
    void ShowLevelStartOverlay(const game::library::LevelLibItem& level, std::function<void()> onDone) override;
    engine::Object& LowerUiLayer() override { return *_lowerLayer; }
    engine::Vec3 GoalPosition(const match3::Goal& goal) override;
    void IncrementFakeGoal(const match3::Goal& goal, int count) override;
    // Which goal has changed doesn't matter here: ShowGoals takes no goal and goes by the state of
    // the level.
    void OnGoalProgressChanged(const match3::Goal&) override { ShowGoals(); }
    void AnimateCondition(const match3::Goal& goal) override;
    void UpdateTurnCount() override;
    void OpenOutOfTurnsWindow(int countOpened, TurnsAnswer onDone) override;
    void CloseOutOfTurnsWindow() override;
    void OpenLevelFailByMechWindow(const match3::BaseMech& mech, FailAnswer onDone) override;
    void CloseLevelFailByMechWindow() override;
    void ShowPraise(const std::string& text) override;
    // The three calls for the cat differ only in the name of the clip, which is plain text: a clip
    // that is renamed has to be renamed here too.
    void CallDelightAnim() override { PlayCat("delight"); }
    void CallGoAwayHide() override { PlayCat("goAway"); }
    void CallGoAwayShow() override { PlayCat("comeBack"); }
    // Belongs to the panel that is seen at the moment of the call, so ask again after the screen
    // has turned rather than keep the reference.
    engine::Object& TurnsTransform() override { return Panel().turns->object; }
    // Here the caller brings the number, whereas UpdateTurnCount has to find it by itself.
    void SetMagicTimeTurnsCount(int count) override { ShowTurns(count); }
    void ShowMagicTimeOverlay(std::function<void()> onSkip) override;
    void HideMagicTimeText() override;
    void HideMagicTimeOverlay() override;

private:
    void Created() override;
    void LateUpdate() override;
    void FitToScreen();
    // Const, though the panel it hands out can be changed: only the references are fixed here, not
    // what they point at.
    LevelPanel& Panel() const;  // of the two, the one that is seen
    void Load();
    void ShowGoals();
    void ShowTurns(int count);
    void ShowScore();
    void PlayCat(const char* clip);

    engine::Ref<LevelPanel> _vertical, _horizontal;
    engine::Ref<engine::Object> _lowerLayer, _praise, _magicTime, _magicTimeText;
    engine::Ref<engine::Label> _praiseText, _skipHint;
    engine::Ref<engine::Button> _skip;
    engine::Ref<ui::IconButton> _leaveBtn;
    engine::Ref<BoostBar> _verticalBoosts, _horizontalBoosts;
    engine::Ref<ui::OutOfTurnsWindow> _outOfTurns;
    engine::Ref<ui::LevelFailByMechWindow> _failByMech;

    std::vector<int> _fakeGoals;  // of each goal, what is still in the air
    bool _isInLevel = false;
    engine::Sequence _praising;
    Subscriptions _round;
    Subscription _skipping, _leaving, _screen;
};

}  // namespace app
