/*
 * Turns any key or touch into an input action while a tutorial step waits for one, and skips the
 * scripted steps on request. Both jobs run as per-frame handlers that last as long as their
 * subscriptions, _update and _skipping.
 */
#include "game/match3scene/mechs/tutorial/TutorialMechView.h"

#include <utility>

#include "core/Juggler.h"
#include "engine/motion/Frame.h"
#include "game/match3scene/Match3Scene.h"
#include "match3/mechs/input/InputActions.h"

namespace game::match3scene {

void TutorialMechView::PerformLoad() {
    Mech()->listener = this;
    // Tracking may have begun before this view was listening, so its start is made up for here.
    if (Mech()->AnyKeyTrackingInProgress()) OnTutorialStartAnyKeyTracking();
}

void TutorialMechView::PerformClear() {
    _update = _skipping = nullptr;
    Mech()->listener = nullptr;
}

// An action like those of the player, so that a recorded round skips them too.
void TutorialMechView::TrySkipAllMechSteps() {
    auto skip = std::make_shared<match3::PlainAction>(match3::InputActionId::SkipTutorial);
    // Done when no step is playing or the round takes the action; otherwise one handler calls this
    // method again until either holds.
    if (!Mech()->StepIsPlaying() || Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(skip))
        _skipping = nullptr;
    else if (!_skipping)
        _skipping = core::Juggler::AddUpdateHandler([this] { TrySkipAllMechSteps(); });
}

void TutorialMechView::OnTutorialStartAnyKeyTracking() {
    _skipUpdateOnce = true;
    if (!_update) _update = core::Juggler::AddUpdateHandler([this] { Update(); });
}

void TutorialMechView::Update() {
    // The exchange stands first so that the flag is used up in the first frame even when
    // interactions are not allowed.
    if (std::exchange(_skipUpdateOnce, false) || !_interactionsAllowed ||
        !engine::Frame::Instance().input.AnythingWentDown())
        return;
    Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::AnyKey);
}

}  // namespace game::match3scene
