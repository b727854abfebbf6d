#pragma once
#include "engine/canvas/Pointers.h"
#include "engine/canvas/Rectangle.h"

namespace devtools {

class HUDNode;

// The panel of a tool, on the root object of its template. It stays over levels and when the game is made anew:
// whatever it wants of the game it asks for each time, and takes into account that it may not be there.
class HUDWidget : public engine::CanvasPart {
public:
    HUDNode* ParentNode = nullptr;  // the node that has opened the panel

    virtual void Initialize() = 0;  // called once, when the panel opens
    virtual void Draw() {}          // called in each frame
    virtual void OnDismiss() {}     // called when the panel closes

private:
    void Update() override;
    void Destroyed() override { OnDismiss(); }
};

// Moves its object with the finger, but never off the screen.
class DragComponent final : public engine::CanvasPart, public engine::DragHandler {
public:
    void OnDrag(const engine::PointerEvent& event) override;
};

void KeepInside(engine::Rectangle& rectangle);  // moves the rectangle back into that of its parent

}  // namespace devtools
