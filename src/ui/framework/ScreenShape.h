#pragma once
#include "engine/motion/Animator.h"

namespace ui {

// Poses what is below it by the shape of the screen. Its clip "shape" isn't played: a key's time says how many times as
// long as wide the screen is, however it is held. The clip's `length` is 3.
class ScreenShape final : public engine::Animator {
private:
    void Created() override;
    void UpdateMotion() override {}
    void Fit();

    Subscription _screen;
};

}  // namespace ui
