#pragma once
#include "ui/components/IconButton.h"

namespace ui {

// Stays on until it is pressed again, or another one of its group is: its ground is seen while it is on.
class IconToggleButton final : public IconButton {
public:
    Event<bool> OnStateChanged;
    bool isOn = false;

    // Switches the button off without telling anybody, or changes its state.
    void ChangeState(bool justDisable, bool sendAction);

    void Lock() override { BaseButton::Lock(); }
    void Unlock() override { BaseButton::Unlock(); }
    void Fields(engine::FieldList& list) override;

private:
    void PerformOnClick() override;
    void SetOn(bool on);

    std::vector<engine::Ref<IconToggleButton>> _toggleGroup;  // the other toggles of the group
};

}  // namespace ui
