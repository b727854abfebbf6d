#pragma once
#include "engine/canvas/Rectangle.h"

namespace ui {

// Makes room for what covers the screen at a side: the rectangle shrinks by that much, and moves half as far.
class UITransform final : public engine::CanvasPart {
public:
    void SetSafeAreaOffset(engine::Vec2 offset);  // makes that much room, always reckoned from the size at the start

private:
    void Start() override;
    engine::Vec2 _initialSize, _initialPosition;
};

}  // namespace ui
