/*
 * Owns the panels of a level and ties them to the round being played. They are made once, in the
 * constructor; SwitchToLevel and SwitchToEmpty show and hide them, and the subscriptions in _round
 * live only between the two. Events of the booster view move the cursor, the hider and the tip,
 * and UpdateTurnCount passes on the turns. The windows that may save a level answer through the
 * caller's callback. Magic time takes the controls away, and SwitchToLevel brings them back.
 */
#include "ui/hud/level/LevelHud.h"

#include "core/audio/AudioController.h"
#include "engine/Guard.h"
#include "engine/Screen.h"
#include "game/library/ControlLibrary.h"
#include "game/library/texts/OverlayTexts.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/rewards/Drops.h"
#include "game/shared/ITutorial.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/framework/UiCanvas.h"
#include "ui/framework/WindowManager.h"
#include "ui/hud/level/CurrentRound.h"
#include "ui/windows/level/LevelCompleteOverlay.h"
#include "ui/windows/level/LevelStartOverlay.h"

namespace ui {

using game::match3scene::BoostMechView;
using game::match3scene::LevelRoundView;
using game::match3scene::Match3Scene;

// The order of creation counts, as all of these share a layer: the hider comes after the goals,
// the score and the cat, which it can dim, and before the boosters and the settings.
LevelHud::LevelHud() {
    engine::Object& layer = UiCanvas::Instance()->UiLowerLayer();
    auto& ui = *game::assets::GameAssetsController::Instance()->MainUi();
    _flights = ui.InstantiateObject("LevelFlights", &layer);
    _boardPlace = ui.InstantiateObject("LevelBoardPlace", &layer);
    _conditions = _panels.Add<LevelConditionPanel>("LevelConditionPanel", layer);
    _score = _panels.Add<ScorePanel>("LevelScorePanel", layer);
    _panels.Add("LevelInfoPanel", *_score.vertical->object.Find("Number"), layer);
    _profile = _panels.Add<LevelProfilePanel>("LevelProfilePanel", layer);
    _hider =
        ui.InstantiateObject<LevelHiderPanel>("LevelHiderPanel", &layer);  // below the boosters: one can be put back
    _boosts = _controls.Add<LevelBoostPanel>("LevelBoostPanel", layer);
    _settings = _controls.Add<LevelSettingsPanel>("LevelSettingsPanel", layer);
    // Both forms of the settings are watched. Their unfolded buttons need the room of the tip, so
    // the booster is put back and the tip goes.
    for (const auto& panel : _settings.Both())
        _unfolding += panel->OnShowingSubsettings.Add([this] {
            BoostMechView::CurrentInstance()->OnPlayerWantsToStopBoostUsage();
            _info.Hide();
        });
    _info.Add("LevelBoostInfoPanel", layer);
    _popup = ui.InstantiateObject<LevelPopupText>("LevelPopupText", &layer);
}

// Destroys what was instantiated here directly. Each is checked, as it may be gone already.
LevelHud::~LevelHud() {
    if (_popup) Destroy(&_popup->object);
    if (_flights) Destroy(_flights.Get());
    if (_boardPlace) Destroy(_boardPlace.Get());
    if (_hider) Destroy(&_hider->object);
}

// ---- Coming and going

void LevelHud::SwitchToLevel() {
    // Starts from an empty screen even when a level is showing, so that listeners are not attached
    // twice.
    SwitchToEmpty();
    AttachListeners();
    _panels.Show();
    _controls.Show();
    ShowCats(LevelProfilePanel::AnimType::Idle);  // it has been away since the last win
}

void LevelHud::SwitchToEmpty() {
    // The listeners go first: hiding the rest must not set off handlers of a round that is being
    // left.
    _round.clear();
    for (PanelSet* panels : {&_panels, &_controls, &_info}) panels->Hide();
    _popup->HideAll();
    _hider->Hide();
    _boostCursor.reset();
    HideMagicTimeOverlay();
}

void LevelHud::ShowCats(LevelProfilePanel::AnimType type) {
    for (const auto& panel : _profile.Both()) panel->ShowAnim(type);
}

void LevelHud::AttachListeners() {
    // Reverting turns can change both goals and turns, so the panel is loaded anew instead of
    // counting up or down.
    _round += LevelRoundView::Instance()->OnRevertTurnsDone.Add([this] { _conditions->Load(); });
    BoostMechView& boosters = *BoostMechView::CurrentInstance();
    _round += boosters.BoostUsageStartedEvent.Add([this](int id) { OnBoostUseStart(id); });
    _round += boosters.BoostUsageStoppedEvent.Add([this](int id, bool aborted) { OnBoostUseEnd(id, aborted); });
    // The hider goes as soon as the booster is applied; the Hide in OnBoostUseEnd then finds
    // nothing to do.
    _round += boosters.OnApplayBoost.Add([this] { _hider->Hide(); });
    _round += WindowManager::Instance()->OnWindowOpeningEvent.Add([](auto&) {
        // A window can open while there is no booster view, hence the check.
        if (auto* hub = BoostMechView::CurrentInstance()) hub->OnPlayerWantsToStopBoostUsage();
    });
}

engine::Vec2 LevelHud::BoardPlace() const {
    const engine::Vec2 middle = engine::Screen::Instance().Size() * 0.5f;
    // On a wide screen the board stands in the middle. Otherwise its height is halfway between two
    // marks: 1700 and 500 give 1100. A square screen counts as upright.
    if (middle.x > middle.y) return middle;
    auto height = [this](const char* mark) {
        return engine::Rectangle::Of(*_boardPlace->Find(mark))->LocalToScreen({}).y;
    };
    return {middle.x, (height("Top/Header") + height("Bottom/Controls")) / 2};
}

void LevelHud::ShowLevelStartOverlay(std::function<void()> onDone) {
    std::vector<match3::GoalOfLevel> goals;
    // Passes what is left of each goal now, not what the level asked for at first.
    for (const match3::Goal& goal : CurrentRound().GoalMech->RoundGoals())
        goals.push_back({.SrcMechId = dynamic_cast<const match3::BaseMech&>(*goal.ProviderMech).Id(),
                         .Count = goal.Progress.LeftCount(),
                         .SubId = goal.SubId});
    ui::ShowLevelStartOverlay(game::library::Texts<game::library::OverlayTexts>()->levelStart.title, goals,
                              While(this, std::move(onDone)));
}

static const auto& PopupTexts() { return game::library::Texts<game::library::OverlayTexts>()->popup; }

// On the board's upper edge: the next swap may be made already.
LevelPopupText& LevelHud::PopupOverBoard() {
    using game::match3scene::BoardView;
    const match3::GridRect& board = BoardView::Instance()->BoardArea();
    // As many half cells as there are columns reach the middle of the board: 8 columns give 4
    // cells.
    const engine::Vec2 edge{static_cast<float>(board.colCount) * BoardView::CELL_HALF_SIZE, 0};
    _popup->object.transform.SetScale({1, 1, 1});
    _popup->object.transform.SetWorldPosition(Match3Scene::Instance()->boardCamera->WorldToScreen(edge));
    // Comes last, as it has to judge the popup at its final place and scale.
    UiCanvas::Instance()->KeepOnScreen(*engine::Rectangle::Of(_popup->object));
    return *_popup;
}

void LevelHud::ShowPraise(const std::string& text) { PopupOverBoard().ShowPraise(text); }
void LevelHud::ShowNoMoves() { PopupOverBoard().ShowNoMoves(PopupTexts().noMoves); }
void LevelHud::ShowReshuffle() { PopupOverBoard().ShowReshuffle(PopupTexts().reshuffle); }

// Tips stand where the gear unfolds its buttons.
void LevelHud::ShowTip() {
    _settings->HideSubSettings();
    _info.Show();
}

// ---- A booster in the hand

void LevelHud::OnBoostUseStart(int stockId) {
    using Drop = game::player::DropItem;
    // Reset before the new cursor is made. An assignment alone would build the new one first and
    // destroy the old one after it.
    _boostCursor.reset();
    _boostCursor = std::make_unique<engine::MouseCursor>(
        *game::player::BoostDropItem(stockId, 1).GetPreview(Drop::PreviewSize::Small));
    _hider->Show();
    _info.Hide();  // it may have shown something else
    // A tutorial that is playing gets no tip from here.
    if (!game::shared::ITutorial::Instance().IsPlaying()) ShowTip();
}

void LevelHud::OnBoostUseEnd(int stockId, bool aborted) {
    const Match3Scene& scene = *Match3Scene::Instance();
    _boostCursor.reset();
    _hider->Hide();
    _info.Hide();
    // Paid only now that the work is done. A booster put back costs nothing, nor does one used in
    // debug mode or the one that this level gives away.
    if (!aborted && !scene.DebugMode() && scene.GetLevel().InfiniteBoostId != stockId)
        game::player::Player::Instance()->Boosts()->ChangeBoostData(stockId, -1, true);
}

// ---- Turns

void LevelHud::UpdateTurnCount() {
    _conditions->UpdateTurnCount();
    _boosts->UpdateTurnCount();
    // With a booster in the hand the info panel describes that booster, and the turns must not
    // hide it.
    if (BoostMechView::CurrentInstance()->CurrentBoostID() != 0) return;
    // Exactly 4, so the hint stays for one turn: at 3 the same line hides it again.
    const bool wantsHint = CurrentRound().TurnMech->TurnsCountBalance().LeftCount() == 4 &&
                           !CurrentRound().GoalMech->TestAllRoundGoalsCompleted();
    wantsHint ? ShowTip() : _info.Hide();
}

// What the windows that may save the level show of it.
static void Describe(RescueWindow::RescueWindowArgs& args) {
    // A completed goal is passed as 0, whatever its LeftCount says.
    for (const match3::Goal& goal : CurrentRound().GoalMech->RoundGoals())
        args.Goals.push_back({.SrcMechId = dynamic_cast<const match3::BaseMech&>(*goal.ProviderMech).Id(),
                              .Count = goal.IsComplete() ? 0 : goal.Progress.LeftCount(),
                              .SubId = goal.SubId});
    args.DebugMode = Match3Scene::Instance()->DebugMode();
    args.IsReplay = Match3Scene::Instance()->LevelRound()->IsReplayPlaybackMode();
}

// Who can't be asked has lost.
void LevelHud::Ask(const core::Action& open, core::Action giveUp) {
    // The refusal comes a frame later, so the caller isn't answered while still inside its own
    // call.
    if (!engine::Guarded(open)) core::Juggler::InvokeAfterWaitFrame(this, std::move(giveUp), 1);
}

void LevelHud::OpenOutOfTurnsWindow(int countOpened, TurnsAnswer onDone) {
    OutOfTurnsWindow::OutOfTurnsWindowArgs args;
    Describe(args);
    args.OpeningCount = countOpened;
    args.FakeTime = game::library::ControlLibrary::Instance()->Client()->levels.outOfTurnsFakeTime;
    args.InternalCloseCallback = onDone;
    // The second lambda copies onDone because it may run after this method has returned; the first
    // runs within Ask and can use references. Zero with an empty second value is the answer of a
    // player who takes no help.
    Ask([&] { _outOfTurns = &ui::OpenOutOfTurnsWindow(args); }, [onDone] { onDone(0, {}); });
}

void LevelHud::CloseOutOfTurnsWindow() {
    if (_outOfTurns) _outOfTurns->CloseAsSoonAsPossible();
}

void LevelHud::OpenLevelFailByMechWindow(const match3::BaseMech& mech, FailAnswer onDone) {
    // The tip goes before the window comes. If that can't open, the answer is false, as if help
    // had been declined.
    _info.Hide();
    LevelFailByMechWindow::LevelFailByMechWindowArgs args;
    Describe(args);
    args.MechId = mech.Id();
    args.InternalCloseCallback = onDone;
    Ask([&] { _failByMech = &ui::OpenLevelFailByMechWindow(args); }, [onDone] { onDone(false); });
}

void LevelHud::CloseLevelFailByMechWindow() {
    if (_failByMech) _failByMech->CloseAsSoonAsPossible();
}

// ---- Magic time

void LevelHud::ShowLevelComplete() {
    // An open window keeps the overlay, its sound and the cat's delight from coming at all.
    if (WindowManager::Instance()->HasOpenedWindows()) return;
    auto& overlay = ShowLevelCompleteOverlay({});
    _levelComplete = &overlay;
    core::AudioController::PlayClip(overlay, "new_level", 1, false, core::AudioController::EType::Sound);
    CallDelightAnim();
}

void LevelHud::ShowMagicTimeOverlay(std::function<void()> onSkip) {
    // A second call changes nothing, and its onSkip is dropped.
    if (_magicTime) return;
    WindowManager::Instance()->CloseWindowsOfScene();  // who has won needn't decide whether to leave
    _info.Hide();
    _controls.Hide();
    CallGoAwayHide();  // it jumps onto the board
    _magicTime = &ui::ShowMagicTimeOverlay(std::move(onSkip));
}

void LevelHud::HideMagicTimeText() {
    if (_magicTime) _magicTime->HideText();
}

void LevelHud::HideMagicTimeOverlay() {
    if (_levelComplete) _levelComplete->Hide();  // whoever puts the game away is told by a window already
    // The pointer is emptied before Hide, so a repeated call does nothing and a later magic time
    // can start. SwitchToEmpty relies on this, as it calls here whether or not there was one.
    if (_magicTime) std::exchange(_magicTime, nullptr)->Hide();
}

}  // namespace ui
