#pragma once
#include "engine/canvas/Rectangle.h"

namespace engine {

class Painter;

// The top of a tree of rectangles, as large as the screen; what is below is drawn in the order of the tree. Its units
// are pixels of a screen of the reference size. A canvas inside another one only has an order of its own.
class Canvas : public CanvasPart {
public:
    Canvas();

    float ScaleFactor() const;   // pixels of the screen for one unit
    void SetMatch(float match);  // 0: the screen's width decides the scale, 1: its height

    // Canvases are drawn from the lowest order to the highest. One inside another is drawn within it, as if it weren't
    // there, unless it is sorted.
    int Order() const { return _order; }
    void SetOrder(int order);
    bool Sorted() const { return _sorted; }
    void SetSorted(bool sorted);

    // The frame's steps.
    static void Layout();  // brings all sizes up to date and tells who watches them; also for a call in between
    static void DrawAll(Painter& painter);

    static Object* Find(Vec2 screenPoint);  // the topmost that can be touched there, null if there is none

private:
    friend class Rectangle;
    void Enabled() override;
    void Disabled() override;

    bool IsRoot() const;
    Rect Fit();  // the whole screen, in canvas units about its place in the world
    void DrawBelow(const Object& top, Painter& painter, float opacity) const;
    Object* FindBelow(Object& top, Vec2 point) const;

    Vec2 _reference{1920, 1080}, _fittedTo;
    float _match = 0.5f;
    int _order = 0;
    bool _sorted = false;
};

}  // namespace engine
