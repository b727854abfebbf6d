#include "game/tutorial/objects/WindowControllers.h"

#include <stdexcept>

#include "ui/windows/level/StartLevelWindow.h"

namespace game::tutorial {

template <class Window>
static Window* Open() {
    return ui::OnScreen<Window>::IsReadyForInteraction() ? ui::OnScreen<Window>::CurrentInstance() : nullptr;
}

ButtonController::Spot PlayButtonOfStartLevelWindowController::Find() {
    const auto* window = Open<ui::StartLevelWindow>();
    if (!window) return {};
    return {.button = &window->GetStartButton(), .padSize = 50};
}

ButtonController::Spot StartBoostButtonOfStartLevelWindowController::Find() {
    const auto* window = Open<ui::StartLevelWindow>();
    if (!window) return {};
    auto* button = window->GetStartBoostButton(_boostId);
    if (!button) throw std::runtime_error("the window has no such booster");
    return {.button = button, .hole = HoleType::Ring, .padSize = 50};
}

void StartBoostButtonOfStartLevelWindowController::StartActionTracking() {
    Open<ui::StartLevelWindow>()->SetInfiniteStartBoostModeForTutorial(_boostId);
    ButtonController::StartActionTracking();
}

}  // namespace game::tutorial
