#include "engine/canvas/Button.h"

namespace engine {

void Button::Click() {
    if (IsInteractive()) OnClick();
}

void Toggle::SetOn(bool on) {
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

}  // namespace engine
