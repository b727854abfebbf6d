/*
 * Finds the targets on the map's panels for the tutorial. Each Find looks up its panel anew and
 * returns an empty Spot while that isn't ready, which ButtonController takes as not ready yet;
 * otherwise it says which button counts, what is lit and what may be touched.
 */
#include "game/tutorial/objects/HudControllers.h"

#include "game/meta/events/EventsController.h"
#include "ui/hud/map/AutoEventPanel.h"
#include "ui/hud/map/ChestPanels.h"
#include "ui/hud/map/GamePanel.h"
#include "ui/hud/map/SlotPanel.h"
#include "ui/hud/map/StatuePanel.h"

namespace game::tutorial {

// ---- The bar below the map

ButtonController::Spot ClansButtonOfMainGuiController::Find() {
    const auto* panel = ui::OnScreen<ui::GamePanel>::Ready();
    if (!panel) return {};
    // With `touched` left out, hand and finger go to the button itself, while the larger highlight
    // area is lit.
    return {.button = &panel->ClansBtn(), .padSize = 20, .lit = &panel->ClansHighlightArea()};
}

ButtonController::Spot PlayButtonOfMainGuiController::Find() {
    const auto* panel = ui::OnScreen<ui::GamePanel>::Ready();
    if (!panel) return {};
    return {.button = &panel->PlayBtn(), .padSize = 20, .lit = &panel->PlayHighlightArea()};
}

// ---- The columns beside it

ButtonController::Spot StatueButtonOfMainGuiController::Find() {
    auto* panel = ui::OnScreen<ui::StatuePanel>::Ready();
    if (!panel) return {};
    // Here the whole panel is touched in place of the button: the hand points at its middle and
    // the panel is what stays unlocked, but only the button's click ends the step.
    return {.button = &panel->StatueButton(), .padSize = 20, .lit = &panel->object, .touched = &panel->object};
}

ButtonController::Spot AutoEventButtonOfMainGuiController::Find() {
    auto* panel = ui::OnScreen<ui::AutoEventPanel>::Ready();
    if (!panel) return {};
    return {.button = &panel->AutoEventButton(), .padSize = 20, .lit = &panel->object, .touched = &panel->object};
}

ButtonController::Spot SlotsButtonOfMainGuiController::Find() {
    auto* panel = ui::OnScreen<ui::SlotPanel>::Ready();
    if (!panel) return {};
    return {.button = &panel->SlotButton(), .padSize = 20, .lit = &panel->object, .touched = &panel->object};
}

// Does nothing without an events controller, so the destructor below can run when there is none.
static void SetOpenSlotsFromTutorial(bool isFromHere) {
    if (auto* events = meta::EventsController::Instance()) events->RouletteEvent().OpenSlotsFromTutorial = isFromHere;
}

void SlotsButtonOfMainGuiController::StartActionTracking() {
    // Set before the click is tracked, so that it already holds when the button is pressed.
    SetOpenSlotsFromTutorial(true);
    ButtonController::StartActionTracking();
}

// Cleared however the step ends, even if tracking never began.
SlotsButtonOfMainGuiController::~SlotsButtonOfMainGuiController() { SetOpenSlotsFromTutorial(false); }

bool ChestPanelOfMainGuiController::IsReadyForInteraction() {
    const ui::ChestPanel* panel = nullptr;
    if (_chestType == ChestType::Level)
        panel = ui::OnScreen<ui::ChestForLevelPanel>::Ready();
    else
        panel = ui::OnScreen<ui::ChestForStarsPanel>::Ready();
    // Kept for EnumerateHolesForHider, which uses it unchecked and so may be called only after
    // this method has returned true.
    _panel = panel ? &panel->object : nullptr;
    return panel;
}

std::vector<ui::TutorialHiderHole> ChestPanelOfMainGuiController::EnumerateHolesForHider() {
    return {ui::TutorialHiderHole::FromGuiObject(*_panel, HoleType::Rect, 20)};
}

}  // namespace game::tutorial
