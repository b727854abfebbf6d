#pragma once
#include "core/Action.h"
#include "engine/canvas/Label.h"
#include "ui/components/ToggleSlideButton.h"

namespace ui {

// A switch with its name, for a list of them.
class SettingGroup final : public engine::Component {
public:
    bool isSettingToggled = false;  // the switch's state, as the last tap has left it

    void SetSetting(const std::string& name, bool isToggled);
    void SetListener(core::Action listener) { _listener = std::move(listener); }  // sets who hears of taps
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;

    engine::Ref<ToggleSlideButton> _toggleButton;
    engine::Ref<engine::Label> _label;
    core::Action _listener;
};

}  // namespace ui
