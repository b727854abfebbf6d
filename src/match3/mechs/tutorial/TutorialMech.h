#pragma once
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"
#include "match3/mechs/tutorial/TutorialLevelMech.h"

namespace match3 {

class ITutorialMechListener {
public:
    virtual ~ITutorialMechListener() = default;
    // Called when a step has been shown at a rest: from now on the player may do what it wants.
    virtual void OnTutorialReadyForInteraction() = 0;
    virtual void OnTutorialShowHider() = 0;
    virtual void OnTutorialHideHider() = 0;
    virtual void OnTutorialStartAnyKeyTracking() = 0;  // from now on any key or touch ends the step
    virtual void OnTutorialStopAnyKeyTracking() = 0;
    virtual void OnTutorialStepFinished() = 0;
};

// Plays the level's scripted steps one after another, each as soon as the board rests. While a step plays only what it
// marks is allowed.
class TutorialMech : public BaseMech, public IStabilityReactMech, public IInputListenMech {
public:
    using Step = TutorialLevelMech::Step;

    ITutorialMechListener* listener = nullptr;

    void Load(BaseLevel* level) override;
    int StartOrder() override { return 1000; }
    void Start() override;
    void Dispose() override;

    bool StepIsPlaying() const { return _playingStep != nullptr; }
    const Step& PlayingStep() const { return *_playingStep; }  // the step that plays; ask only while one does
    // Whether the playing step has been shown, and waits for the player.
    bool IsReadyForInteraction() const { return _isReadyForInteraction; }
    bool AnyKeyTrackingInProgress() const { return _isReadyForInteraction && !_playingStep->NeedSpecialAction(); }
    bool HiderIsActive() const { return _isReadyForInteraction && _playingStep->UseHider; }

    // What a step that plays allows.
    bool TestAllowsNearbyPosAction(const BoardCell* fromCell, const BoardCell* toCell) const;
    bool TestCellIsGoodForNearbyPosAction(const BoardCell* fromCell) const;
    bool TestAllowsBoostAction() const;
    bool TestAllowsBoostAction(const GridCell& atPos) const;

    void SkipAll();

    int StabilityReactPriority() override { return -20000; }
    void ReactOnStability() override;
    void OnInputActionExecuted(const BaseInputAction& action) override;

private:
    void StartNextStep();
    void ShowStep();
    void StopWaiting();
    void FinishStep();

    std::vector<Step> _steps;
    size_t _nextStepIndex = 0;
    const Step* _playingStep = nullptr;
    bool _isReadyForInteraction = false;
};

}  // namespace match3
