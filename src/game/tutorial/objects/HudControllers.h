#pragma once
#include "game/tutorial/objects/ButtonController.h"

namespace game::tutorial {

class ClansButtonOfMainGuiController final : public ButtonController {
    Spot Find() override;
};

class PlayButtonOfMainGuiController final : public ButtonController {
    Spot Find() override;
};

class StatueButtonOfMainGuiController final : public ButtonController {
    Spot Find() override;
};

class AutoEventButtonOfMainGuiController final : public ButtonController {
    Spot Find() override;
};

// The lucky wheel that is opened from here has gifts of its own.
class SlotsButtonOfMainGuiController final : public ButtonController {
public:
    ~SlotsButtonOfMainGuiController() override;
    void StartActionTracking() override;

private:
    Spot Find() override;
};

// A chest beside the map, only to be looked at.
class ChestPanelOfMainGuiController final : public TutorialObjectController {
public:
    enum class ChestType { Level = 0, Stars = 1 };
    explicit ChestPanelOfMainGuiController(ChestType chestType) : _chestType(chestType) {}

    bool IsReadyForInteraction() override;
    std::vector<ui::TutorialHiderHole> EnumerateHolesForHider() override;

private:
    const ChestType _chestType;
    const engine::Object* _panel = nullptr;
};

}  // namespace game::tutorial
