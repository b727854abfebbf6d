/*
 * Plays the tutorial one step at a time. ActivateTrigger picks a row of the table and Load makes
 * its step controller; from then on Update runs each frame. It waits until nothing is in front and
 * the target is ready, shows the step, then watches for the timeout and for whatever sends the
 * step back to waiting. A finished step tries to start its follower, and if none starts, the first
 * step of the chain is closed. Each way out goes through EndStep, which undoes what was shown and
 * stops the updates.
 */
#include "game/tutorial/TutorialController.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "core/Juggler.h"
#include "engine/device/OnlineStatus.h"
#include "engine/motion/Frame.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/ControlLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/map/StatueLibrary.h"
#include "game/map/MapScene.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/tutorial/TutorialMechView.h"
#include "game/meta/clans/ClanController.h"
#include "game/meta/events/EventsController.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/Player.h"
#include "game/player/progress/ChestsController.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/StatuesController.h"
#include "game/player/progress/TutorialController.h"
#include "game/tutorial/TutorialTriggers.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/SubPanel.h"
#include "ui/framework/Overlay.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/TutorialLayers.h"
#include "ui/framework/UiCanvas.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/level/StartLevelWindow.h"
#include "ui/windows/screen/LoaderOverlay.h"

namespace game::tutorial {

using library::TutorialStepLibItem;
using library::TutorialStepLibrary;
using match3scene::ILevelHud;
using player::Player;
using services::GameAnalyticsController;
using shared::TutorialObject;
using shared::TutorialTrigger;

static player::TutorialController& ClosedSteps() { return *Player::Instance()->Tutorial(); }
static player::LevelController& Levels() { return *Player::Instance()->Levels(); }
// Used twice: for how long a step is shown before it may be tapped away, and for how long it waits
// for its target.
static double SecondsToRead() {
    const int wanted = library::ControlLibrary::Instance()->Client()->tutorial.timeout;
    return wanted > 0 ? wanted : 20;  // as the shipped table has it
}

TutorialController::TutorialController() {
    auto& ui = *assets::GameAssetsController::Instance()->MainUi();
    _bubble = ui.InstantiateObject<TutorialBubble>("TutorialBubble", &ui::TutorialLayers::Instance()->ContentLayer());
    _bubble->Hide();
    _skipHintText = ui.InstantiateObject<engine::Label>("SkipHintText", &ui::UiCanvas::Instance()->TutorialLayer());
    _skipHintText->SetText(library::LocaleLibrary::Instance()->Data()->tutorial.tapToSkip);
    _skipHintText->object.SetActive(false);
    _screen += ui::ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) {
        if (IsPlaying()) Reload();
    });
    _screen += ui::ScreenWatcher::Instance()->OnRectDimensionsChanged.Add([this] {
        // Follow runs outside Update here, so it needs a guard of its own.
        core::Juggler::InvokeAfterWaitFrame(
            this, [this] { Guarded([this] { Follow(); }); }, 0);
    });
}

TutorialController::~TutorialController() {
    EndStep();
    if (_bubble) Destroy(&_bubble->object);
    if (_skipHintText) Destroy(&_skipHintText->object);
}

// ---- The choice

// Until a level is won its steps come back with each try.
static bool OfLevelThatIsNotWon(TutorialTrigger trigger) {
    // Both triggers read the level from what is open, so they may be told only while the level's
    // scene or its start window exists.
    if (trigger == TutorialTrigger::Match3UsualLevelStarted)
        return !Levels().IsComplete(match3scene::Match3Scene::Instance()->TargetLevelLibItem().id);
    if (trigger == TutorialTrigger::Match3UsualLevelStartWindowOpen)
        return !Levels().IsComplete(ui::OnScreen<ui::StartLevelWindow>::CurrentInstance()->Level()->id);
    return false;
}

// The first row that fits wins, so the order of the table is the order of precedence.
StepRow TutorialController::FindStep(TutorialTrigger trigger) const {
    const bool alsoClosed = OfLevelThatIsNotWon(trigger);
    const int lastFinished = _lastFinishedStep ? _lastFinishedStep->id : 0;
    for (const StepRow& step : TutorialStepLibrary::Instance()->EnumerateItems())
        if (step->trigger.typeId == trigger && TestActivationAllowed(*step, lastFinished) &&
            (alsoClosed || !ClosedSteps().IsStepClosed(step->id)))
            return step;
    return nullptr;
}

static bool HasFreedStatue() {
    const auto& statues = *Player::Instance()->Statues();
    return std::ranges::any_of(library::StatueLibrary::Instance()->EnumerateItems(),
                               [&](const auto& statue) { return statues.IsCollected(statue->id); });
}

static bool IsDueAfterLevel(TutorialTrigger trigger) {
    return trigger == TutorialTrigger::MapSceneEnteredWithProgress ||
           trigger == TutorialTrigger::MapSceneEnteredWithProgressForced;
}

// The player knows it already. A level that was won before the step became due is pointed at on purpose.
static bool IsToBeSkipped(const TutorialStepLibItem& step) {
    constexpr int PLAY_BUTTON_STEP_ID = 22;
    // The trigger's number is the level that was passed, the object's number is the target. A
    // missing number counts as 0.
    const int passed = step.NumberIn(step.trigger.params).value_or(0),
              target = step.NumberIn(step.object.params).value_or(0);
    // With 5 as the passed level the step is still shown while level 6 is current, and skipped
    // from level 7 on.
    if (step.id == PLAY_BUTTON_STEP_ID) return Levels().CurrentLevelOrder() > passed + 1;
    switch (step.object.typeId) {
        case TutorialObject::UsualLevelPillowOfMap:
            // For passed 3 and target 4 the step is skipped once level 5 is current. For passed 3
            // and target 3 it is never skipped here, as the target was won already when the step
            // became due.
            return IsDueAfterLevel(step.trigger.typeId) && target > passed && Levels().CurrentLevelOrder() > target;
        case TutorialObject::StartBoostButtonOfStartLevelWindow:
            return step.trigger.typeId == TutorialTrigger::Match3UsualLevelStartWindowOpen &&
                   Player::Instance()->TestStartBoostExperienced(target);
        case TutorialObject::SlotsButtonOfMainGui:
            return meta::EventsController::Instance()->RouletteEvent().IsFirstOpenWindowExist();
        case TutorialObject::StatueButtonOfMainGui: return HasFreedStatue();
        case TutorialObject::ClansButtonOfMainGui: return meta::ClanController::Instance()->InClan();
        default: return false;
    }
}

// What isn't there for now is taught another time. A step that waited for it would hold up all else on the map.
static bool CanBeTaught(TutorialObject target) {
    const bool isOnline = engine::OnlineStatus::Instance()->IsOnline();
    switch (target) {
        case TutorialObject::ClansButtonOfMainGui: return isOnline;
        case TutorialObject::SlotsButtonOfMainGui:
            return isOnline && meta::EventsController::Instance()->RouletteEvent().IsReadyToShow() &&
                   meta::Purchases::Instance()->IsReady();
        case TutorialObject::ChestForLevelOfMainGui:
            return Player::Instance()->Chests()->CanShowForLevelProgressChest();
        case TutorialObject::ChestForStarsOfMainGui: return Player::Instance()->Chests()->CanShowForStarsChest();
        default: return true;
    }
}

bool TutorialController::ActivateTrigger(TutorialTrigger trigger) {
    constexpr int MOST_SKIPS = 9;
    // A trigger told while a step plays is dropped, not kept for later.
    if (IsPlaying()) return false;
    // The bound ends the loop even where closing a row doesn't keep FindStep from returning it, as
    // in a level that isn't won yet.
    for (int skips = 0; skips < MOST_SKIPS; ++skips) {
        const StepRow step = FindStep(trigger);
        if (!step) return false;
        // A step that can't be taught now stays open, and no later row is tried in its place.
        if (!IsToBeSkipped(*step)) return CanBeTaught(step->object.typeId) && StartStepPlaying(step);
        ClosedSteps().CloseStep(step->id);
    }
    return false;
}

// Asks whether a step is closed, to be skipped or can't be taught, as ActivateTrigger does, but
// closes and starts nothing. The parameter is compared as text: level 12 fits "12" but not "012".
bool TutorialController::IsNeedSwitchToMapScreenAfterLevelComplete(int completeLevelNum) const {
    const std::string level = std::to_string(completeLevelNum);
    return std::ranges::any_of(TutorialStepLibrary::Instance()->EnumerateItems(), [&](const StepRow& step) {
        return step->trigger.typeId == TutorialTrigger::MapSceneEnteredWithProgressForced &&
               step->trigger.params == level && !ClosedSteps().IsStepClosed(step->id) && !IsToBeSkipped(*step) &&
               CanBeTaught(step->object.typeId);
    });
}

// ---- A step's life

// What is wrong with a step ends it, and not whoever has told of its trigger.
template <class F>
void TutorialController::Guarded(F play) {
    try {
        play();
    } catch (const std::exception& error) {
        logs::Error("tutorial step {}: {}", _playingStep ? _playingStep->Step->id : 0, error.what());
        AbortPlaying();
    }
}

// From the next frame on it may be seen: what comes up with it in this one is in front.
bool TutorialController::StartStepPlaying(const StepRow& step) {
    // What is set here outlasts a Reload, which calls Load alone: whether the step has been seen,
    // whether it ran out of time, and the seconds left.
    _wasShown = _playingStepIsOutOfTime = false;
    _secondsLeft = SecondsToRead();
    _window = nullptr;
    Load(step);
    // Load ends the step when its controller can't be made, so success is read from what is left.
    return IsPlaying();
}

// The row is taken by value because Reload passes the one held by the very controller that is
// replaced here.
void TutorialController::Load(StepRow step) {
    _isShown = false;
    _waitsUntil = _time + SecondsToRead();
    try {
        _playingStep = std::make_unique<TutorialStepController>(step);
    } catch (const std::exception& error) {
        logs::Error("tutorial step {}: {}", step->id, error.what());
        // After a failed Reload the old controller is still in place, and this drops it too.
        return EndStep();
    }
    if (!_frames) _frames = core::Juggler::AddUpdateHandler([this] { Update(); });
}

// What it points at stands elsewhere, and may be another object; or something lies above it.
void TutorialController::Reload() {
    // The reading time goes on where it stopped: with _timeout at 30 and _time at 12, 18 seconds
    // are left. A step that is out of time gets half a second before a touch can end it again.
    // While nothing is shown _timeout is stale, so _secondsLeft stays as it is.
    if (_isShown) _secondsLeft = std::max(0.5, _timeout - _time);
    HideStepGfx();
    Load(_playingStep->Step);
}

bool TutorialController::HasToWait() const {
    const auto& windows = *ui::WindowManager::Instance();
    if (ui::IsScreenCovered() || ui::LoaderOverlay::IsSeen()) return true;
    if (ui::SubPanel::IsOneSeen() && !windows.HasOpenedWindows()) return true;
    // Once shown, a step belongs to the window it came up in, or to none: a window opened above it
    // and the closing of its own both count.
    if (_isShown) return windows.TopWindow() != _window.Get();
    // A step in a window can't wait for windows to close. The others wait until none is open and
    // the map has come to rest.
    if (_playingStep->IsInWindow()) return false;
    const auto* map = map::MapScene::Instance();
    return windows.HasOpenedWindows() || (map && !map->IsAtRest());
}

// The map's buttons come and go by themselves, and the others close up.
bool TutorialController::HasLostTarget() const {
    const auto* map = map::MapScene::Instance();
    if (!map || !map->IsActive() || _playingStep->IsInWindow()) return false;
    if (!_playingStep->IsReadyForInteraction()) return true;
    // Without the hider there are no holes to compare, so readiness alone decides.
    if (!_playingStep->Step->hiderEnabled) return false;
    const auto now = _playingStep->EnumerateHolesForHider();
    // A different number of holes counts as lost too. A hole shown 100 wide and 40 high may drift
    // by 25 sideways and 10 up or down before the step is shown anew.
    return !std::ranges::equal(now, _hider.Holes(), [](const auto& hole, const auto& shown) {
        const engine::Vec2 way = hole.ScreenRect.Center() - shown.ScreenRect.Center();
        return std::abs(way.x) <= shown.ScreenRect.width / 4 && std::abs(way.y) <= shown.ScreenRect.height / 4;
    });
}

void TutorialController::Update() {
    _time += static_cast<double>(engine::Clock::Instance().UnscaledDelta());
    Guarded([this] {
        // Reload clears _isShown, so the next line can show the step at its new place within the
        // same frame.
        if (_isShown && (HasToWait() || HasLostTarget())) Reload();
        if (!_isShown) return UpdateLoading();
        if (_shownInFrame == engine::Clock::Instance().Frame()) return;  // the touch that has led here isn't meant
        // Before the timeout no touch is taken as a wish to skip. After it a touch ends only steps
        // with actionMode; the others go on until their action is done.
        if (!_canBeTappedAway) {
            if (_time >= _timeout) return OnStepTimeout();
        } else if (_playingStep->Step->actionMode && engine::Frame::Instance().input.AnythingWentDown()) {
            return ForceAbortTutorialPlaying();
        }
        _playingStep->Update();
    });
}

// Time spent behind something else doesn't use up the patience, as each such frame sets the limit
// anew. The step gives up only if nothing is in front, the limit has passed, no window is held
// from an earlier showing and no scene is awaited.
void TutorialController::UpdateLoading() {
    if (HasToWait())
        _waitsUntil = _time + SecondsToRead();
    else if (_playingStep->IsReadyForInteraction())
        ShowStepGfx();
    else if (_time >= _waitsUntil && !_window && !_playingStep->WaitsForScene())
        AbortPlaying();
}

static bool IsInLevel() {
    const auto* scene = match3scene::Match3Scene::Instance();
    return scene && scene->IsActive();
}

// The one that looks over the frame of a window.
static engine::Object* CatOf(const ui::BaseWindow* window) {
    // The cast also takes null, so a step shown without a window simply has no cat here.
    const auto* twins = dynamic_cast<const ui::OrientableWindow*>(window);
    return twins ? twins->CurrentActiveWindow().object.Find("Cat") : nullptr;
}

void TutorialController::ShowStepGfx() {
    const TutorialStepLibItem& step = *_playingStep->Step;
    _isShown = true;
    // Kept so that HasToWait can notice when another window, or none, is on top.
    _window = ui::WindowManager::Instance()->TopWindow();
    _shownInFrame = engine::Clock::Instance().Frame();
    Place();
    if (!step.hiderEnabled && IsInLevel()) {  // else the same cat would be seen twice
        ILevelHud::Instance()->CallGoAwayHide();
        _levelCatIsAway = true;
    }
    const auto* map = map::MapScene::Instance();
    // Only cats that are visible now are put on the list, so HideStepGfx won't bring up one that
    // was hidden before.
    for (engine::Object* cat : {CatOf(_window.Get()), map ? map->Cat() : nullptr})
        if (!step.bubble.text.empty() && cat && cat->ActiveSelf()) _otherCats.emplace_back(cat)->SetActive(false);
    if (_playingStep->NeedsInteractionLocker())
        _interactionLocker.Activate(_playingStep->EnumerateNeededGuiObjectsForAction(),
                                    _playingStep->NeedsNonGuiAreaInteraction());
    // A step that is shown again after a Reload isn't logged as started a second time.
    if (!std::exchange(_wasShown, true))
        GameAnalyticsController::LogEvent(services::StartTutorialData(static_cast<uint32_t>(step.id)));
    _timeout = _time + _secondsLeft;
    // Subscribed before the tracking starts, so that an action reported at once isn't missed.
    _finalAction = _playingStep->FinalizeActionDoneEvent.Add([this] { FinishStepPlaying(); });
    _playingStep->StartFinalizeActionTracking();
}

// Holds just what depends on where things stand, because Follow repeats it for a step that is
// already shown. What may happen only once per showing stays in ShowStepGfx.
void TutorialController::Place() {
    const TutorialStepLibItem& step = *_playingStep->Step;
    _playingStep->ShowArrow();
    if (step.hiderEnabled) _hider.Show(_playingStep->EnumerateHolesForHider());
    if (!step.bubble.text.empty()) _bubble->Show(step.bubble);
}

// The window has another size, and what the step points at stands elsewhere. If it has gone the screen is being turned.
void TutorialController::Follow() {
    // This comes a frame later, when the step may have ended. _isShown then is false, as EndStep
    // clears it before it drops _playingStep.
    if (_isShown && _playingStep->IsReadyForInteraction()) Place();
}

// Undoes ShowStepGfx, and may also run when nothing is shown: the flag and the list are emptied as
// they are read, so nothing is brought back twice.
void TutorialController::HideStepGfx() {
    // Goes first, so that a late report of the action can't finish the step while the rest is
    // being undone.
    _finalAction = nullptr;
    _skipHintText->object.SetActive(false);
    _bubble->Hide();
    if (std::exchange(_levelCatIsAway, false) && ILevelHud::Instance()) ILevelHud::Instance()->CallGoAwayShow();
    for (const auto& cat : std::exchange(_otherCats, {}))
        if (cat) cat->SetActive(true);
    _interactionLocker.Deactivate();
    _hider.TryHide();
    _arrows.RemoveAllArrows();
    _hand.HideHand();
    _isShown = _canBeTappedAway = false;
}

// The step goes on. From the next frame on any touch ends it; who can play on anyway isn't asked to touch.
void TutorialController::OnStepTimeout() {
    // The first flag stays for the rest of the step and keeps its follower from starting. The
    // second is cleared by each HideStepGfx, so a step shown anew can't be tapped away at once.
    _playingStepIsOutOfTime = _canBeTappedAway = true;
    _skipHintText->object.SetActive(_playingStep->NeedsInteractionLocker());
}

// ---- Its end

static void SkipAllMechSteps() {
    if (!IsInLevel()) return;
    if (auto* steps = match3scene::LevelRoundView::Instance()->GetMechView<match3scene::TutorialMechView>())
        steps->TrySkipAllMechSteps();
}

// Walks back from a step to the one that began its chain and closes only that. If 7 follows 6 and
// 6 follows 5, which starts with a level, 5 is closed: the others can't come up before it has been
// played. The limit on the length ends a chain that leads back to itself.
static void CloseChainOf(const StepRow& step) {
    constexpr int LongestChain = 1000;
    StepRow head = step;
    for (int length = 0; head->trigger.typeId == TutorialTrigger::TutorialStepFinished; ++length) {
        if (length == LongestChain) throw std::logic_error("cyclic step triggering detected!");
        head = TutorialStepLibrary::Instance()->GetItem(head->NumberIn(head->trigger.params).value_or(0));
        if (!head) throw std::logic_error("unexpected error!");
    }
    ClosedSteps().CloseStep(head->id);
}

// This may be called by what the step points at, from the midst of a click.
void TutorialController::FinishStepPlaying() {
    // Copied before EndStep destroys the controller that holds it, and noted as the last finished
    // step before FindStep looks for the follower.
    const StepRow step = _lastFinishedStep = _playingStep->Step;
    const bool endsChain = _playingStepIsOutOfTime;
    GameAnalyticsController::LogEvent(services::CompleteTutorialData(static_cast<uint32_t>(step->id)));
    // Has to come before the next trigger, which is refused as long as a step plays.
    EndStep();
    if (!endsChain) ActivateTrigger(TutorialTrigger::TutorialStepFinished);
    // With a follower playing the chain goes on, and it is closed when that one ends. If the
    // follower can't be taught now, the chain counts as ended here.
    if (IsPlaying()) return;
    SkipAllMechSteps();  // the level's script may be longer than the chain
    CloseChainOf(step);
}

// A step whose button has gone returns with its next trigger.
void TutorialController::ForceAbortTutorialPlaying() {
    const StepRow step = PlayingStep();
    if (!step) return;
    // It was seen, but is hidden and waiting again, so it is dropped without closing its chain. A
    // step that was never shown passes this test and is closed with its chain.
    if (_wasShown && !_isShown) return AbortPlaying();
    GameAnalyticsController::LogEvent(services::SkipTutorialData(static_cast<uint32_t>(step->id)));
    AbortPlaying();
    CloseChainOf(step);
}

// Closes nothing, so the step may come again. Callers that want it closed call CloseChainOf
// afterwards with a copy of the row.
void TutorialController::AbortPlaying() {
    if (!IsPlaying()) return;
    _playingStep->Abort();
    EndStep();
    SkipAllMechSteps();
}

void TutorialController::EndStep() {
    HideStepGfx();
    // With no step playing there are no updates, so _time stands still until Load subscribes
    // again.
    _frames = nullptr;
    _playingStep.reset();
}

void TutorialController::EndWithScene() {
    // AbortPlaying checks again when its turn comes, since the step may have ended by itself until
    // then.
    if (IsPlaying())
        core::Juggler::InvokeAfterWaitFrame(
            this, [this] { AbortPlaying(); }, 0);
}

}  // namespace game::tutorial
