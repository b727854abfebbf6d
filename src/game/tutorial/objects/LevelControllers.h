/*
 * Declares the tutorial's targets inside a level. Those on the board derive from
 * TutorialActionObjectController and wait for the player to do something, while the goals and
 * turns areas are only shown. The booster button leaves all but its search and its id to
 * ButtonController.
 */
#pragma once
#include "game/match3scene/mechs/tutorial/TutorialMechView.h"
#include "game/tutorial/objects/ButtonController.h"

namespace game::tutorial {

// The step that the level's own script plays on the board: a swap, or cells for a booster.
class Match3StepController final : public TutorialActionObjectController {
public:
    bool IsReadyForInteraction() override;
    bool WaitsForScene() const override { return true; }
    void ShowArrow() override;
    std::vector<ui::TutorialHiderHole> EnumerateHolesForHider() override;
    // The board isn't part of the GUI, so touches have to reach beyond it.
    bool NeedsNonGuiAreaForAction() const override { return true; }
    void StartActionTracking() override;
    ~Match3StepController() override;

private:
    // Set by IsReadyForInteraction and not owned; null until the round is loaded.
    match3scene::TutorialMechView* _mechView = nullptr;
};

// The first of the two cells that the paw swaps.
class FirstCellSelectionForPawBoostController final : public TutorialActionObjectController {
public:
    bool IsReadyForInteraction() override;
    void ShowArrow() override;
    std::vector<ui::TutorialHiderHole> EnumerateHolesForHider() override;
    bool NeedsNonGuiAreaForAction() const override { return true; }
    void StartActionTracking() override;
    ~FirstCellSelectionForPawBoostController() override;

private:
    // Valid only after IsReadyForInteraction has returned true.
    match3::GridCell _cell;
};

// Has no action to track, so nothing here reports that the player is done.
class GoalsAreaOfLevelConditionPanelController final : public TutorialObjectController {
public:
    bool IsReadyForInteraction() override;
    std::vector<ui::TutorialHiderHole> EnumerateHolesForHider() override;
};

class TurnsAreaOfLevelConditionPanelController final : public TutorialObjectController {
public:
    bool IsReadyForInteraction() override;
    std::vector<ui::TutorialHiderHole> EnumerateHolesForHider() override;
};

class BoostButtonOfInGameBoostPanelController final : public ButtonController {
public:
    // Has to come before Find, which looks the button up by this id.
    void Load(const std::string& params) override { _boostId = ReadNumber(params); }

private:
    Spot Find() override;

    int _boostId = 0;
};

}  // namespace game::tutorial
