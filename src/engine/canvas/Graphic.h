#pragma once
#include "engine/canvas/Rectangle.h"

namespace engine {

class Painter;

// What is seen of an object on a canvas, and what pointers find of it. An object has one at most.
class Graphic : public CanvasPart {
public:
    Graphic();

    engine::Color Color() const { return _color; }
    void SetColor(engine::Color color) { _color = color; }
    void SetTint(engine::Color tint) { _tint = tint; }  // a control's tint, on top of the graphic's own colour

    // Whether pointers find the graphic, however transparent it is.
    void SetTouchable(bool touchable) { _touchable = touchable; }
    // Asked for each point of the screen that is touched within the rectangle: does it count?
    void SetFilter(std::function<bool(Vec2 screenPoint)> filter) { _filter = std::move(filter); }

    void Fields(FieldList& list) override;

protected:
    engine::Color ShownColor() const { return _color * _tint; }

    engine::Color _color;
    bool _touchable = true;

private:
    friend class Canvas;
    friend class SizeFitter;
    virtual void Draw(Painter& painter, const Rect& area) = 0;
    virtual Vec2 Wanted(float width) = 0;  // the graphic's natural size at that width, or at any width if that is 0

    engine::Color _tint;
    std::function<bool(Vec2)> _filter;
};

}  // namespace engine
