#pragma once
#include "engine/canvas/Pointers.h"
#include "engine/canvas/Rectangle.h"

namespace engine {

// Moves its content, a child of the viewport, behind it. Content that is smaller than the viewport rests where its
// pivot says: (0, 1) is the upper left corner.
class ScrollView : public CanvasPart, public DragHandler, public WheelHandler {
public:
    enum class Movement : uint8_t { Free, Elastic, Clamped };  // how far the content may go beyond its ends

    Rectangle& Viewport() const { return _viewport ? *_viewport : rectangle; }
    Rectangle* Content() const;

    // 0 to 1 from the left and from the bottom: (0, 1) is the beginning.
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    Event<Vec2> OnMoved;  // told once in each frame in which the position has changed, whoever has moved it

    // Whether the player can move the content to the sides, or up and down; code always can.
    void SetHorizontal(bool horizontal) { _horizontal = horizontal; }
    void SetVertical(bool vertical) { _vertical = vertical; }
    void SetMovement(Movement movement) { _movement = movement; }
    void Stop() { _speed = {}; }
    bool IsHeld() const { return !_fingers.empty(); }  // whether a finger drags it

    void OnMayDrag(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;

    void Fields(FieldList& list) override;

private:
    void Disabled() override;
    void LateUpdate() override;
    Rect Box() const;               // the content's rectangle in the space of the viewport
    Vec2 Beyond(Vec2 moved) const;  // how far the content would be beyond its ends if it were moved by so much
    void MoveBy(Vec2 way);
    void Glide(float seconds);
    Vec2 Allowed(Vec2 way) const { return {_horizontal ? way.x : 0, _vertical ? way.y : 0}; }

    Ref<Rectangle> _viewport, _content;  // by default this object's rectangle and the viewport's first child
    bool _horizontal = false, _vertical = true;
    Movement _movement = Movement::Elastic;
    struct Finger {
        int pointer = 0;
        Vec2 at;  // where it was last, in the space of the viewport
    };
    std::vector<Finger> _fingers;  // those that drag: the one that began last leads
    Vec2 _pull;                    // how far the finger would have the content beyond its ends
    Vec2 _speed, _dragged;         // the content's speed in units a second; how far it was dragged in this frame
    Vec2 _told{0, 1};
};

}  // namespace engine
