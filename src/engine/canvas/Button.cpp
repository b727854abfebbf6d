/*
 * Lets clicks through only while the control is interactive; code can still switch a toggle with
 * SetOn at any time.
 */
#include "engine/canvas/Button.h"

#include "engine/scene/Fields.h"

namespace engine {

void Button::Click() {
    if (IsInteractive()) OnClick();
}

void Toggle::SetOn(bool on) {
    // Setting the same value again tells nobody. The mark changes before the event, so listeners
    // find the toggle already in its new state.
    if (std::exchange(_on, on) == on) return;
    SetMark();
    OnChanged(on);
}

void Toggle::SetMark() {
    if (_mark) _mark->SetEnabled(_on);
}

void Toggle::OnPointerClick(const PointerEvent&) {
    if (IsInteractive()) SetOn(!_on);
}

COMPONENT(Button)
COMPONENT(Toggle, Control, Optional(_mark), _on)

}  // namespace engine
