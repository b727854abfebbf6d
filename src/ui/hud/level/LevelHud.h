/*
 * Declares what surrounds the match board, behind the interface through which the board reaches
 * it. Questions about goals and turns pass straight to the condition panel and the cat's moods to
 * the profile panel, while the windows, overlays and words over the board are opened by methods
 * defined elsewhere. Most panels are held as Twins, so a change that must outlast a turn of the
 * screen has to reach both of a pair. The board gives callbacks with its questions and gets its
 * answers through them.
 */
#pragma once
#include "engine/draw/MouseCursor.h"
#include "game/match3scene/ILevelHud.h"
#include "ui/hud/PanelSet.h"
#include "ui/hud/level/LevelBoostPanel.h"
#include "ui/hud/level/LevelConditionPanel.h"
#include "ui/hud/level/LevelHider.h"
#include "ui/hud/level/LevelPopupText.h"
#include "ui/hud/level/LevelProfilePanel.h"
#include "ui/hud/level/LevelSettingsPanel.h"
#include "ui/hud/level/ScorePanel.h"
#include "ui/windows/level/LevelFailByMechWindow.h"
#include "ui/windows/level/MagicTimeOverlay.h"
#include "ui/windows/level/OutOfTurnsWindow.h"

namespace ui {

// What stands around a level, and the windows that the board asks for.
class LevelHud final : public game::match3scene::ILevelHud {
public:
    LevelHud();
    ~LevelHud() override;

    void SwitchToLevel() override;
    void SwitchToEmpty() override;
    void ShowLevelStartOverlay(std::function<void()> onDone) override;

    engine::Vec2 BoardPlace() const override;

    // The caller gets a reference to an object that the HUD holds, so _flights must be set by then
    // and the reference must not outlive the HUD.
    engine::Object& LowerUiLayer() override { return *_flights; }
    engine::Vec3 GoalPosition(const match3::Goal& goal) override { return _conditions->GoalPosition(goal); }
    void IncrementFakeGoal(const match3::Goal& goal, int count) override {
        _conditions->IncrementFakeGoal(goal, count);
    }
    void OnGoalProgressChanged(const match3::Goal& goal) override { _conditions->OnGoalProgressChanged(goal); }
    void AnimateCondition(const match3::Goal& goal) override { _conditions->AnimateCondition(goal); }

    void UpdateTurnCount() override;
    void OpenOutOfTurnsWindow(int countOpened, TurnsAnswer onDone) override;
    void CloseOutOfTurnsWindow() override;
    void OpenLevelFailByMechWindow(const match3::BaseMech& mech, FailAnswer onDone) override;
    void CloseLevelFailByMechWindow() override;
    void ShowPraise(const std::string& text) override;
    void ShowNoMoves() override;
    void ShowReshuffle() override;

    // ShowAnim drops this while the goAway clip plays, so delight that comes while the cat is away
    // is not made up for later.
    void CallDelightAnim() override { _profile->ShowAnim(LevelProfilePanel::AnimType::Delight); }
    // This and the return go through ShowCats and not through _profile, or a turn of the screen
    // could bring up a cat that should be gone.
    void CallGoAwayHide() override { ShowCats(LevelProfilePanel::AnimType::GoAwayHide); }
    void CallGoAwayShow() override { ShowCats(LevelProfilePanel::AnimType::GoAwayShow); }
    // This only sets a mark and plays nothing. The panel reads it when the board next rests with a
    // changed number of turns, and then clears it. Threats, a shortage of turns and a better move
    // all go before it.
    void TellSnitchBorn() override { _profile->NeedShowSnitchBorn = true; }

    engine::Object& TurnsTransform() override { return _conditions->TurnsTransform(); }
    void SetMagicTimeTurnsCount(int count) override { _conditions->SetMagicTimeTurnsCount(count); }
    void ShowLevelComplete() override;
    void ShowMagicTimeOverlay(std::function<void()> onSkip) override;
    void HideMagicTimeText() override;
    void HideMagicTimeOverlay() override;

    Life life;

private:
    void AttachListeners();
    void ShowCats(LevelProfilePanel::AnimType type);  // of both panels: the screen may be turned meanwhile
    LevelPopupText& PopupOverBoard();
    void ShowTip();
    void OnBoostUseStart(int stockId);
    void OnBoostUseEnd(int stockId, bool aborted);
    void Ask(const core::Action& open, core::Action giveUp);

    engine::Ref<engine::Object> _flights;  // the layer of things that fly over the board, below the panels
    engine::Ref<engine::Object> _boardPlace;
    PanelSet _panels{PanelSet::Loading::WhenShown}, _controls{PanelSet::Loading::WhenShown},
        _info{PanelSet::Loading::WhenShown};
    Twins<LevelConditionPanel> _conditions;
    Twins<ScorePanel> _score;
    Twins<LevelProfilePanel> _profile;
    Twins<LevelBoostPanel> _boosts;
    Twins<LevelSettingsPanel> _settings;
    engine::Ref<LevelHiderPanel> _hider;
    engine::Ref<LevelPopupText> _popup;
    engine::Ref<Overlay> _levelComplete;
    engine::Ref<MagicTimeOverlay> _magicTime;
    engine::Ref<OutOfTurnsWindow> _outOfTurns;
    engine::Ref<LevelFailByMechWindow> _failByMech;
    // The HUD alone owns the cursor, and the pointer is null while there is none.
    std::unique_ptr<engine::MouseCursor> _boostCursor;
    Subscriptions _round, _unfolding;
};

}  // namespace ui
