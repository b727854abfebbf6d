/*
 * Joins a step's table row to the controller of its target and reports the end of the step through
 * FinalizeActionDoneEvent. That comes from the target's own event if the step asks for an action,
 * and otherwise from the first input that Update sees.
 */
#include "game/tutorial/TutorialStepController.h"

#include <stdexcept>

#include "engine/motion/Frame.h"
#include "engine/scene/Fields.h"
#include "game/tutorial/TutorialObjectControllerFactory.h"

namespace game::tutorial {

TutorialStepController::TutorialStepController(StepRow step) : Step(std::move(step)) {
    // In this mode the object's type in the row is ignored, though its params are still loaded
    // below.
    const auto obj = Step->m3Mode ? shared::TutorialObject::Match3Step : Step->object.typeId;
    if (obj == shared::TutorialObject::None) return;
    _object = TutorialObjectControllerFactory::CreateController(obj);
    if (Step->actionMode) {
        // _actionObject is a second view of what _object owns, so it must not be deleted or
        // outlive it.
        _actionObject = dynamic_cast<TutorialActionObjectController*>(_object.get());
        if (!_actionObject) throw std::logic_error(TargetName() + " is not inherits TutorialActionObjectController!");
    }
    _object->Load(Step->object.params);
}

std::string TutorialStepController::TargetName() const {
    const TutorialObjectController* target = _object.get();
    return target ? text::ClassName(typeid(*target)) : "";
}

std::vector<engine::Object*> TutorialStepController::EnumerateNeededGuiObjectsForAction() {
    return _actionObject ? _actionObject->EnumerateNeededGuiObjectsForAction() : std::vector<engine::Object*>();
}

std::vector<ui::TutorialHiderHole> TutorialStepController::EnumerateHolesForHider() {
    return _object ? _object->EnumerateHolesForHider() : std::vector<ui::TutorialHiderHole>();
}

void TutorialStepController::ShowArrow() {
    if (_object) _object->ShowArrow();
}

void TutorialStepController::StartFinalizeActionTracking() {
    if (!_actionObject) return;
    // Subscribed before tracking starts, so that an action reported at once isn't missed.
    _action = _actionObject->ActionDoneEvent.Add([this] { FinalizeActionDoneEvent(); });
    _actionObject->StartActionTracking();
}

void TutorialStepController::Update() {
    if (!_actionObject && engine::Frame::Instance().input.AnythingWentDown()) FinalizeActionDoneEvent();
}

void TutorialStepController::Abort() {
    if (_object) _object->Abort();
}

}  // namespace game::tutorial
