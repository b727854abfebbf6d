#pragma once
#include <memory>
#include <vector>

#include "engine/motion/Tween.h"
#include "ui/hud/ScreenMask.h"
#include "ui/hud/TutorialHiderHole.h"

namespace game::tutorial {

// Dims the whole screen but for what a step points at, where that stands when it is shown. The darkness comes and goes
// softly, and stays while one step follows another.
class TutorialHider {
public:
    ~TutorialHider();
    void Show(std::vector<ui::TutorialHiderHole> holes);
    void TryHide();
    const std::vector<ui::TutorialHiderHole>& Holes() const { return _holes; }  // the holes that were shown last

private:
    void FadeTo(float opacity, engine::Tween::Action onDone);

    std::vector<ui::TutorialHiderHole> _holes;
    std::unique_ptr<ui::ScreenMask> _mask;  // dims the screen; made when it is first needed
    float _darkness = 0;                    // the opacity that the template gives
    engine::Tween _fade;
};

}  // namespace game::tutorial
