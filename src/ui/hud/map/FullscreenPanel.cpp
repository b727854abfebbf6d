/*
 * Offers a button that switches the window between full screen and its normal size, with an icon
 * that follows the window's state.
 */
#include "ui/hud/map/FullscreenPanel.h"

#include "engine/draw/Window.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/texts/HudTexts.h"

namespace ui {

COMPONENT(FullscreenPanel, SidePanel, _fullscreenBtn, _hint, _openFullscreenSprite, _closeFullscreenSprite)

void FullscreenPanel::Load() {
    _hint->SetText(game::library::Texts<game::library::HudTexts>()->fullscreen.hint);
    SetWanted(game::library::ControlLibrary::Instance()->Client()->enableFullscreenButton);
}

void FullscreenPanel::Show() {
    SetIcon(engine::Window::Instance()->IsFullScreen());
    SidePanel::Show();
}

void FullscreenPanel::AttachListeners() {
    listeners += _fullscreenBtn->OnDown.Add([this](auto&) {
        engine::Window& window = *engine::Window::Instance();
        window.SetFullScreen(!window.IsFullScreen());
        // Asks the window again instead of using the wished value, so the icon stays right if the
        // window keeps its old mode.
        SetIcon(window.IsFullScreen());
    });
}

void FullscreenPanel::SetIcon(bool isFullscreen) {
    _fullscreenBtn->SetSprite(isFullscreen ? _closeFullscreenSprite : _openFullscreenSprite);
}

}  // namespace ui
