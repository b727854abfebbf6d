#pragma once
#include "engine/canvas/Rectangle.h"

namespace engine {

class Camera;
class Painter;

// The top of a tree of rectangles, as large as the screen; what is below is drawn in the order of the tree. Its units
// are pixels of a screen of the reference size. A canvas inside another one only has an order of its own.
class Canvas : public CanvasPart {
public:
    Canvas();

    float ScaleFactor() const;      // how many pixels of the screen a unit of the canvas takes
    void SetMatch(float match);     // 0: the screen's width decides the scale, 1: its height
    void SetLeastSize(Vec2 units);  // where the canvas would be smaller than that, its units shrink

    // Canvases are drawn from the lowest order to the highest. One inside another is drawn within it, as if it weren't
    // there, unless it is sorted.
    int Order() const { return _order; }
    void SetOrder(int order) { _order = order; }
    void SetSorted(bool sorted) { _sorted = sorted; }

    // The frame's steps.
    static void FitToScreen();  // before anything reads a size
    static void Layout();       // brings all sizes up to date and tells who watches them; also for a call in between
    static void DrawAll(Painter& painter);

    static Object* Find(Vec2 screenPoint);  // the topmost object that can be touched there; null if there is none

    void Fields(FieldList& list) override;

    Vec2 ScreenToWorld(Vec2 pixel) const;
    Vec2 WorldToScreen(Vec2 point) const;

private:
    friend class Rectangle;
    void Enabled() override;
    void Disabled() override;
    static std::vector<Canvas*>& Turns();  // the running canvases, in the order of drawing

    bool IsRoot() const { return !rectangle.Parent(); }
    const Canvas& Root() const;
    // Whether a canvas at this place is drawn by itself, not within the one above it.
    bool HasOwnTurn(const Rectangle& place) const;
    Rect View() const;  // the part of the world that the canvas covers
    Rect Fit();         // the canvas's rectangle in its own units, about the same middle
    void DrawBelow(const Object& top, Painter& painter, float opacity) const;
    Object* FindBelow(Object& top, Vec2 screenPoint, Vec2 point) const;

    Ref<Camera> _camera;
    Vec2 _reference{1920, 1080}, _leastSize{1, 1};
    Rect _fittedTo;
    float _match = 0.5f;
    int _order = 0;
    bool _sorted = false;
};

}  // namespace engine
