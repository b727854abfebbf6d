#pragma once
#include <memory>

#include "game/library/prompts/TutorialStepLibrary.h"
#include "game/tutorial/TutorialObjectController.h"

namespace game::tutorial {

using StepRow = library::Row<library::TutorialStepLibItem>;

// A step that is being played: it has what the step points at, and says when the player has done what he should.
class TutorialStepController {
public:
    explicit TutorialStepController(StepRow step);  // throws if the step's row makes no sense

    const StepRow Step;
    Event<> FinalizeActionDoneEvent;

    bool IsReadyForInteraction() { return !_object || _object->IsReadyForInteraction(); }
    std::string TargetName() const;  // the name of the kind of target, for developers
    // Whether the step's target is in a window, or there is none.
    bool IsInWindow() const { return !_object || _object->IsInWindow(); }
    bool WaitsForScene() const { return _object && _object->WaitsForScene(); }
    bool NeedsInteractionLocker() const { return Step->hiderEnabled || Step->actionMode; }
    bool NeedsNonGuiAreaInteraction() const { return _actionObject && _actionObject->NeedsNonGuiAreaForAction(); }
    std::vector<engine::Object*> EnumerateNeededGuiObjectsForAction();
    std::vector<ui::TutorialHiderHole> EnumerateHolesForHider();

    void ShowArrow();
    void StartFinalizeActionTracking();
    void Update();  // in each frame from the next one on: any key ends a step without an action
    void Abort();

private:
    std::unique_ptr<TutorialObjectController> _object;  // the step's target; null if it points at nothing
    // The step's target if the player has to do something there, else null.
    TutorialActionObjectController* _actionObject = nullptr;
    Subscription _action;
};

}  // namespace game::tutorial
