#pragma once
#include "engine/canvas/Rectangle.h"

namespace ui {

// Scales what was drawn for a room of a certain size to the room that there is. That is measured once, at the start.
class ChildrenFitter final : public engine::CanvasPart {
public:
    void Fields(engine::FieldList& list) override;

private:
    void Start() override;
    void Enabled() override;
    void Update() override;
    void Fit();
    float ScaleNow() const;

    float BASE_HEIGHT = 0, BASE_WIDTH = 2000;  // the size of that room; where one of these is 0, the other decides
    bool SCALE_BY_CANVAS = false;              // the room is the whole screen, and not its own rectangle
    bool SCALE_UPWARDS = false;                // scales up, too; where both sizes decide that happens anyway

    bool NeedLog = false;  // whether the log tells what this measures, and how it scales

    engine::Vec2 _room;
    float _scale = 1;
    bool _verticalOnStart = false;
};

}  // namespace ui
