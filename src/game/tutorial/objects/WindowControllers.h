#pragma once
#include "game/tutorial/objects/ButtonController.h"
#include "game/tutorial/objects/FormController.h"

namespace game::tutorial {

class WindowButtonController : public ButtonController {
public:
    bool IsInWindow() const override { return true; }
};

class PlayButtonOfStartLevelWindowController final : public WindowButtonController {
    Spot Find() override;
};

// A booster to begin the level with. It is free for once, and so are all others that the player takes along.
class StartBoostButtonOfStartLevelWindowController final : public WindowButtonController {
public:
    void Load(const std::string& params) override { _boostId = ReadNumber(params); }
    void StartActionTracking() override;

private:
    Spot Find() override;

    int _boostId = 0;
};

class UncharmButtonOfStatueDescriptionWindowController final : public WindowButtonController {
    Spot Find() override;
};

// The lucky wheel: its button with so many of its reels, for a spin that costs nothing; or only what it has brought.
class SpinButtonAndBarsOfSlotsWindowController final : public WindowButtonController {
public:
    SpinButtonAndBarsOfSlotsWindowController(bool actionMode, size_t barCount)
        : _actionMode(actionMode), _barCount(barCount) {}
    bool WaitsForScene() const override;  // true while the reels turn
    void ShowArrow() override;
    std::vector<ui::TutorialHiderHole> EnumerateHolesForHider() override;
    void StartActionTracking() override;

private:
    Spot Find() override;

    const bool _actionMode;
    const size_t _barCount;
};

class DailyWindowController final : public FormController {
    Form Find() override;
};

class SetUserNameWindowController final : public FormController {
    Form Find() override;
};

// Any of the clans that are offered, once they have come.
class JoinButtonOfClansWindowController final : public FormController {
    Form Find() override;
};

}  // namespace game::tutorial
