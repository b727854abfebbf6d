#pragma once
#include "ui/components/IconButton.h"

namespace ui {

// Acts as soon as the finger comes down: browsers let a game fill the screen only then.
class FullscreenButton final : public IconButton {
public:
    Event<BaseButton&> OnDown;

    void OnPointerDown(const engine::PointerEvent& event) override {
        IconButton::OnPointerDown(event);
        if (Control().IsInteractive()) OnDown(*this);
    }
};

}  // namespace ui
