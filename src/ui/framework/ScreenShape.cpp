/*
 * Poses the object from the screen's proportions, at creation and again whenever the watcher
 * reports another size.
 */
#include "ui/framework/ScreenShape.h"

#include <algorithm>

#include "ui/framework/ScreenWatcher.h"

namespace ui {

COMPONENT(ScreenShape)

void ScreenShape::Created() {
    _screen = ScreenWatcher::Instance()->OnRectDimensionsChanged.Add(While(this, [this] { Fit(); }));
    Fit();
}

void ScreenShape::Fit() {
    constexpr float LENGTH = 3;
    const auto [width, height] = engine::Screen::Instance().Size();
    // A screen of 2400 by 1200 gives 2, held either way, and so two thirds of the clip.
    Play("shape", std::max(width, height) / std::min(width, height) / LENGTH);
    Evaluate();
}

}  // namespace ui
