#pragma once
#include "game/library/prompts/TutorialStepLibrary.h"

namespace game::tutorial {

// Whether the step may begin now that its trigger has come. `lastFinishedStepId` is 0 if there is none.
bool TestActivationAllowed(const library::TutorialStepLibItem& step, int lastFinishedStepId);

}  // namespace game::tutorial
