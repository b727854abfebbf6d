#pragma once
#include <memory>
#include <vector>

#include "ui/hud/ScreenMask.h"
#include "ui/hud/TutorialHiderHole.h"

namespace game::tutorial {

// Dims the whole screen but for what a step points at, where that stands when it is shown.
class TutorialHider {
public:
    ~TutorialHider() { TryHide(); }
    void Show(std::vector<ui::TutorialHiderHole> holes);
    void TryHide();
    const std::vector<ui::TutorialHiderHole>& Holes() const { return _holes; }  // the holes that were shown last

private:
    std::vector<ui::TutorialHiderHole> _holes;
    std::unique_ptr<ui::ScreenMask> _mask;  // dims the screen; made when it is first needed
};

}  // namespace game::tutorial
