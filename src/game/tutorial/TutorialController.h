#pragma once
#include "game/shared/ITutorial.h"
#include "game/tutorial/TutorialBubble.h"
#include "game/tutorial/TutorialHandTool.h"
#include "game/tutorial/TutorialHider.h"
#include "game/tutorial/TutorialInteractionLocker.h"
#include "game/tutorial/TutorialStepController.h"

namespace ui {
class BaseWindow;
}

namespace game::tutorial {

// Leads new players through what they see for the first time. Scenes, windows and panels tell it what has come up; it
// picks a step of the table, waits until its target is there, shows it, and goes on with the step that follows. How
// each chain of steps begins is remembered once the chain has ended.
//
// A step ends when the player has done what it wants, when he is tired of it (the back key, or any touch after a
// while), or when its target doesn't come. The last leaves no trace: the step returns with its next trigger.
//
// Whatever else comes up is the player's first: a step waits until windows, lists, overlays and comics have gone, and
// makes way for one that comes later.
class TutorialController final : public shared::ITutorial {
public:
    static TutorialController* Instance() { return InstanceOf<TutorialController>::Current(); }
    TutorialController();
    ~TutorialController() override;

    Life life;

    bool ActivateTrigger(shared::TutorialTrigger trigger) override;
    bool IsPlaying() const override { return _playingStep != nullptr; }
    bool IsLockingAllGui() const override { return _interactionLocker.IsLockingAllGui(); }
    void ForceAbortTutorialPlaying() override;
    bool IsNeedSwitchToMapScreenAfterLevelComplete(int completeLevelNum) const override;
    void EndWithScene();  // the scene is being left: what is still there at the end of the frame waits for nothing

    // What is played, for whoever watches.
    StepRow PlayingStep() const { return _playingStep ? _playingStep->Step : nullptr; }
    bool IsShown() const { return _isShown; }
    bool HasToWait() const;  // whether something else is in front, or on its way, so that the playing step has to wait
    bool PlayingStepIsOutOfTime() const { return _playingStepIsOutOfTime; }
    StepRow LastFinishedStep() const { return _lastFinishedStep; }
    std::vector<engine::Object*> TouchableObjects() const {
        return _playingStep ? _playingStep->EnumerateNeededGuiObjectsForAction() : std::vector<engine::Object*>();
    }
    std::string TargetName() const { return _playingStep ? _playingStep->TargetName() : ""; }
    const TutorialBubble& Bubble() const { return *_bubble; }
    const TutorialHider& Hider() const { return _hider; }

private:
    StepRow FindStep(shared::TutorialTrigger trigger) const;
    bool StartStepPlaying(const StepRow& step);
    void Load(StepRow step);
    void Reload();
    bool HasLostTarget() const;
    void Update();
    void UpdateLoading();
    void ShowStepGfx();
    void Place();
    void Follow();
    void HideStepGfx();
    void OnStepTimeout();
    void FinishStepPlaying();
    void AbortPlaying();
    void EndStep();
    template <class F>
    void Guarded(F play);

    InstanceOf<shared::ITutorial> _asTutorial{this};
    InstanceOf<TutorialController> _instance{this};
    TutorialInteractionLocker _interactionLocker;
    TutorialHider _hider;
    TutorialHandTool _hand;
    TutorialArrowTool _arrows;
    engine::Ref<TutorialBubble> _bubble;
    engine::Ref<engine::Label> _skipHintText;

    std::unique_ptr<TutorialStepController> _playingStep;
    StepRow _lastFinishedStep;
    bool _isShown = false, _wasShown = false, _playingStepIsOutOfTime = false;
    bool _canBeTappedAway = false;        // out of time, and not just shown anew
    bool _levelCatIsAway = false;         // whether the cat beside the board has left, since it speaks here
    engine::Ref<ui::BaseWindow> _window;  // the window in which the step was shown
    double _time = 0;                     // how long steps have been on the screen; it stands while the game is away
    double _waitsUntil = 0;               // until when the step waits for its target
    // Those of the window and the map: they are away while the same cat speaks here.
    std::vector<engine::Ref<engine::Object>> _otherCats;
    // When the step may be skipped; while it isn't shown the seconds that are left until then.
    double _timeout = 0, _secondsLeft = 0;
    int _shownInFrame = 0;
    Subscription _finalAction, _frames;
    Subscriptions _screen;
};

}  // namespace game::tutorial
