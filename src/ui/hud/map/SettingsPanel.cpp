/*
 * Shows the map's settings button with its hint; a tap opens the settings window and hands it the
 * button's object.
 */
#include "ui/hud/map/SettingsPanel.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/HudTexts.h"
#include "ui/windows/profile/MainSettingsWindow.h"

namespace ui {

COMPONENT(SettingsPanel, Panel, _settingsButton, _hint)

void SettingsPanel::Load() { _hint->SetText(game::library::Texts<game::library::HudTexts>()->settings.hint); }

void SettingsPanel::AttachListeners() {
    listeners += _settingsButton->OnClick.Add([this](auto&) { OpenSettingsWindow(true, &_settingsButton->object); });
}

}  // namespace ui
