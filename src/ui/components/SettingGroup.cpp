/*
 * Passes taps on a slide switch to one optional listener, after copying the switch's state into a
 * public field.
 */
#include "ui/components/SettingGroup.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(SettingGroup, Component, _toggleButton, _label)

void SettingGroup::Created() {
    listening += _toggleButton->OnClick.Add([this](auto&) {
        isSettingToggled = _toggleButton->IsToggled();
        if (_listener) _listener();
    });
}

// Sets the switch without a tap, so the listener isn't called and isSettingToggled keeps its
// value.
void SettingGroup::SetSetting(const std::string& name, bool isToggled) {
    _label->SetText(name);
    _toggleButton->SetIsToggled(isToggled);
}

}  // namespace ui
