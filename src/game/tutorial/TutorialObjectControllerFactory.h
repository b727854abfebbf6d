#pragma once
#include <memory>

#include "game/shared/Tutorial.h"
#include "game/tutorial/TutorialObjectController.h"

namespace game::tutorial::TutorialObjectControllerFactory {

std::unique_ptr<TutorialObjectController> CreateController(shared::TutorialObject obj);  // throws for None, too

}  // namespace game::tutorial::TutorialObjectControllerFactory
