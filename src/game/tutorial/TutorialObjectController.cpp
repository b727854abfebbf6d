#include "game/tutorial/TutorialObjectController.h"

#include <stdexcept>

#include "base/Text.h"

namespace game::tutorial {

int TutorialObjectController::ReadNumber(const std::string& params) {
    const auto number = text::ToNumber<int>(params);
    if (!number) throw std::invalid_argument("tutorial object param parsing error!");
    return *number;
}

}  // namespace game::tutorial
