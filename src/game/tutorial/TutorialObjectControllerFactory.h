#pragma once
#include <memory>

#include "game/shared/Tutorial.h"
#include "game/tutorial/TutorialObjectController.h"

namespace game::tutorial::TutorialObjectControllerFactory {

// Makes what points at such an object; throws for unknown ones and for None.
std::unique_ptr<TutorialObjectController> CreateController(shared::TutorialObject obj);

}  // namespace game::tutorial::TutorialObjectControllerFactory
