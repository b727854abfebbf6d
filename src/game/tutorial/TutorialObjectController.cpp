/*
 * Reads the number that a target expects in its step's params, and throws if none can be found
 * there.
 */
#include "game/tutorial/TutorialObjectController.h"

#include <stdexcept>

#include "game/library/prompts/TutorialStepLibrary.h"

namespace game::tutorial {

int TutorialObjectController::ReadNumber(const std::string& params) {
    const auto number = library::TutorialStepLibItem::NumberIn(params);
    if (!number) throw std::invalid_argument("tutorial object param parsing error!");
    return *number;
}

}  // namespace game::tutorial
