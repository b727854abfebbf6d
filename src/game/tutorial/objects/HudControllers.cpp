#include "game/tutorial/objects/HudControllers.h"

#include "ui/framework/WindowManager.h"
#include "ui/hud/map/GamePanel.h"

namespace game::tutorial {

template <class Panel>
static Panel* Shown() {
    return ui::OnScreen<Panel>::IsReadyForInteraction() ? ui::OnScreen<Panel>::CurrentInstance() : nullptr;
}

ButtonController::Spot ClansButtonOfMainGuiController::Find() {
    const auto* panel = Shown<ui::GamePanel>();
    if (!panel || ui::WindowManager::Instance()->HasOpenedWindows()) return {};  // a gift may lie above it
    return {.button = &panel->ClansBtn(), .padSize = 20, .lit = &panel->ClansHighlightArea()};
}

ButtonController::Spot PlayButtonOfMainGuiController::Find() {
    const auto* panel = Shown<ui::GamePanel>();
    if (!panel || ui::WindowManager::Instance()->HasOpenedWindows()) return {};  // a gift may lie above it
    return {.button = &panel->PlayBtn(), .padSize = 20, .lit = &panel->PlayHighlightArea()};
}

}  // namespace game::tutorial
