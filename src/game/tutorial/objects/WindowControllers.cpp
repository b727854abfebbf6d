/*
 * Finds what the player should touch in the tutorial's windows. Each Find asks for its window anew
 * and gives an empty result until the window and the wanted part are there. Controllers for one
 * button return a Spot, those with several ways on a Form that names the event which answers the
 * step. Two of them also switch their window to a free mode before the tracking of
 * ButtonController begins.
 */
#include "game/tutorial/objects/WindowControllers.h"

#include <stdexcept>

#include "ui/windows/clans/ClanListTabs.h"
#include "ui/windows/clans/ClansWindow.h"
#include "ui/windows/gifts/DailyWindow.h"
#include "ui/windows/gifts/SlotWindow.h"
#include "ui/windows/level/StartLevelWindow.h"
#include "ui/windows/profile/SetUserNameWindow.h"
#include "ui/windows/profile/StatueDescriptionWindow.h"

namespace game::tutorial {

// ---- A level's start

ButtonController::Spot PlayButtonOfStartLevelWindowController::Find() {
    const auto* window = ui::OnScreen<ui::StartLevelWindow>::Ready();
    if (!window) return {};
    return {.button = &window->GetStartButton(), .padSize = 50};
}

ButtonController::Spot StartBoostButtonOfStartLevelWindowController::Find() {
    const auto* window = ui::OnScreen<ui::StartLevelWindow>::Ready();
    if (!window) return {};
    auto* button = window->GetStartBoostButton(_boostId);
    // The window is up but lacks this booster, which no further waiting would change.
    if (!button) throw std::runtime_error("the window has no such booster");
    return {.button = button, .hole = HoleType::Ring, .padSize = 50};
}

void StartBoostButtonOfStartLevelWindowController::StartActionTracking() {
    // The window must still be ready here. The mode is set first, so that it holds before the
    // tracked click can come.
    ui::OnScreen<ui::StartLevelWindow>::Ready()->SetInfiniteStartBoostModeForTutorial(_boostId);
    ButtonController::StartActionTracking();
}

// ---- Statues

ButtonController::Spot UncharmButtonOfStatueDescriptionWindowController::Find() {
    const auto* window = ui::OnScreen<ui::StatueDescriptionWindow>::Ready();
    // As long as the button is inactive the result stays empty, even with the window open.
    if (!window || !window->GetUncharmButton().object.Active()) return {};  // a free one has none
    return {.button = &window->GetUncharmButton(), .padSize = 50};
}

// ---- The lucky wheel

ButtonController::Spot SpinButtonAndBarsOfSlotsWindowController::Find() {
    const auto* window = ui::OnScreen<ui::SlotWindow>::Ready();
    if (!window) return {};
    return {.button = &window->GetSpinButton(), .padSize = 50};
}

bool SpinButtonAndBarsOfSlotsWindowController::WaitsForScene() const {
    // Asks for CurrentInstance and not Ready, so this also holds while the window is there but
    // can't be used yet.
    return ui::OnScreen<ui::SlotWindow>::CurrentInstance();
}

void SpinButtonAndBarsOfSlotsWindowController::ShowArrow() {
    // Without the action mode there is nothing to press, so there is neither a hand nor a hole.
    if (_actionMode) ButtonController::ShowArrow();
}

std::vector<ui::TutorialHiderHole> SpinButtonAndBarsOfSlotsWindowController::EnumerateHolesForHider() {
    if (!_actionMode) return {};
    auto holes = ButtonController::EnumerateHolesForHider();
    // Adds the first reels to the button's own holes: a _barCount of 3 takes reels 0, 1 and 2, and
    // 0 leaves the button alone. The count must not exceed the reels of the window.
    for (size_t i = 0; i < _barCount; ++i)
        holes.push_back(ui::TutorialHiderHole::FromGuiObject(ui::OnScreen<ui::SlotWindow>::Ready()->GetReel(i),
                                                             HoleType::RoundRect, 20));
    return holes;
}

void SpinButtonAndBarsOfSlotsWindowController::StartActionTracking() {
    ui::OnScreen<ui::SlotWindow>::Ready()->SetFreeSpinModeForTutorial();
    ButtonController::StartActionTracking();
}

// ---- Those with more than one way on

FormController::Form DailyWindowController::Find() {
    auto* window = ui::OnScreen<ui::DailyWindow>::Ready();
    if (!window || !window->CanBeTaken()) return {};
    // Both buttons lead to the same event, so the step is answered whichever the player picks.
    return {.answered = &window->TakeDropEvent,
            .touched = {&window->TakeButton().object, &window->TakeWithBonusButton().object},
            .lit = &window->GetBackground()};
}

FormController::Form SetUserNameWindowController::Find() {
    auto* window = ui::OnScreen<ui::SetUserNameWindow>::Ready();
    if (!window) return {};
    // Typing in the field doesn't answer the step; only saving does.
    return {.answered = &window->SaveAndCloseEvent,
            .touched = {&window->GetInputField().object, &window->GetSaveButton().object},
            .lit = &window->GetBackground()};
}

FormController::Form JoinButtonOfClansWindowController::Find() {
    const auto* window = ui::OnScreen<ui::ClansWindow>::Ready();
    if (!window || !window->ClansListTab().object.Active()) return {};
    // The tab can be active while its list is still empty, so at least one clan has to be in it.
    if (!window->ClansListTab().object.GetInChildren<ui::ClanItem>()) return {};
    // The event belongs to the class ClanItem and not to one item, so joining any of the clans
    // counts.
    return {.answered = &ui::ClanItem::JoinButtonClickedEvent, .touched = {&window->ClansListTab().object}};
}

}  // namespace game::tutorial
