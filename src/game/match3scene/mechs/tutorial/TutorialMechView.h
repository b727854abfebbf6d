#pragma once
#include "base/Event.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/tutorial/TutorialMech.h"

namespace game::match3scene {

// Tells the tutorial how far the board's scripted steps are, and ends those that wait for any key or touch.
class TutorialMechView final : public MechView<match3::TutorialMech>, public match3::ITutorialMechListener {
public:
    Event<> ReadyForInteractionEvent;  // told when a step waits for the player
    Event<> StepFinishedEvent;

    // Whether a key or touch counts: not while the tutorial is still showing the step.
    void AllowInteractions() { _interactionsAllowed = true; }
    void DisallowInteractions() { _interactionsAllowed = false; }

    void TrySkipAllMechSteps();  // skips all steps as soon as the board rests

    void PerformLoad() override;
    void PerformClear() override;
    void OnRevertTurnIsAboutToApply() override {}
    void OnRevertTurnApplied() override {}

private:
    void OnTutorialReadyForInteraction() override { ReadyForInteractionEvent(); }
    void OnTutorialShowHider() override {}
    void OnTutorialHideHider() override {}
    void OnTutorialStartAnyKeyTracking() override;
    void OnTutorialStopAnyKeyTracking() override { _update = nullptr; }
    void OnTutorialStepFinished() override { StepFinishedEvent(); }
    void Update();

    Subscription _update;          // listens to all input while any key ends the step
    Subscription _skipping;        // tries again in each frame while the round refuses to skip the steps
    bool _skipUpdateOnce = false;  // ignores one frame: the touch that has led to this step doesn't end it
    bool _interactionsAllowed = false;
};

}  // namespace game::match3scene
