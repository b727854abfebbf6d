#pragma once
#include "game/tutorial/objects/ButtonController.h"

namespace game::tutorial {

class PlayButtonOfStartLevelWindowController final : public ButtonController {
    Spot Find() override;
};

// A booster to begin the level with. It is free for once, and so are all others that the player takes along.
class StartBoostButtonOfStartLevelWindowController final : public ButtonController {
public:
    void Load(const std::string& params) override { _boostId = ReadNumber(params); }
    void StartActionTracking() override;

private:
    Spot Find() override;

    int _boostId = 0;
};

}  // namespace game::tutorial
