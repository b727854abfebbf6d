#pragma once
#include "game/tutorial/objects/ButtonController.h"

namespace game::tutorial {

class ClansButtonOfMainGuiController final : public ButtonController {
    Spot Find() override;
};

class PlayButtonOfMainGuiController final : public ButtonController {
    Spot Find() override;
};

}  // namespace game::tutorial
