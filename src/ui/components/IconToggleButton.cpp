/*
 * Flips a toggle at each click, fades its background to match and switches off its group when it
 * goes on.
 */
#include "ui/components/IconToggleButton.h"

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(IconToggleButton, IconButton, isOn, Optional(_toggleGroup))

void IconToggleButton::PerformOnClick() {
    IconButton::PerformOnClick();
    ChangeState(false, true);
}

void IconToggleButton::SetOn(bool on) {
    isOn = on;
    core::DOFadeDbg(&Background(), "IconToggleButton::SetOn", on ? 1 : 0, 0.3f);
}

void IconToggleButton::ChangeState(bool justDisable, bool sendAction) {
    if (justDisable) return SetOn(false);
    SetOn(!isOn);
    if (isOn) {
        for (const auto& other : _toggleGroup) {
            // SetOn rather than ChangeState, so that the others don't work through their own
            // groups. Each is told, even if it was off.
            other->SetOn(false);
            other->OnStateChanged(false);
        }
    }
    if (sendAction) OnStateChanged(isOn);
}

}  // namespace ui
