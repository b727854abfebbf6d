#pragma once
#include <deque>

#include "base/Event.h"
#include "base/InstanceOf.h"
#include "engine/input/Input.h"
#include "engine/scene/Object.h"

namespace engine {

// What a mouse or a finger did.
struct PointerEvent {
    int pointer = 0;                  // the mouse is 0, fingers count from 1
    Vec2 position, pressedAt, delta;  // on the screen; `delta` since the pointer's last event
    Object* hit = nullptr;            // the topmost object under the pointer
    float wheel = 0;
};

// What components implement to hear of pointers. An event goes to the object that was hit or, if that has no handler of
// the kind, to the nearest one above it that has. Enter and exit go to all of them. A finger enters when it comes down
// and exits when it is lifted.
struct PointerEnterHandler {
    virtual void OnPointerEnter(const PointerEvent& event) = 0;
};
struct PointerExitHandler {
    virtual void OnPointerExit(const PointerEvent& event) = 0;
};
struct PointerDownHandler {
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};
struct PointerUpHandler {  // told to the object that heard of the press, wherever the pointer is by then
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};
struct PointerClickHandler {  // pressed and released over the object, and no other object has taken a drag in between
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};
struct DragHandler {
    virtual void OnMayDrag(const PointerEvent&) {}  // the pointer was pressed and hasn't moved yet
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag(const PointerEvent&) {}
};
struct WheelHandler {
    virtual void OnWheel(const PointerEvent& event) = 0;
};

// Tells the objects under the pointers what happens to them.
class Pointers {
public:
    static Pointers& Instance() { return *InstanceOf<Pointers>::Current(); }

    void Run(Input& input);  // called in each frame, once its input is sampled

    // What a press at this point would hit: canvases first, then what cameras with a ray caster see.
    static Object* Find(Vec2 screenPoint);
    static float DragThreshold();  // a pointer that moves less, in pixels, stands still

    Event<Object*> onPress;  // tells what a press has hit, or null, before the handlers there hear of it

    size_t Told() const { return _told; }  // how many of the frame's events it has come to

private:
    struct Track {
        int pointer = 0;
        bool down = false, dragging = false;
        bool pressedSomething = false;  // the press has hit something, which may be gone since
        Vec2 position, pressedAt;
        // The objects that heard of the press, that may be clicked, and that is dragged.
        Ref<Object> pressed, clicked, dragged;
        // The object under the pointer and all above it: now, and before the last change.
        std::vector<Ref<Object>> over, left;
    };
    Track& Of(int pointer);
    PointerEvent At(Track& track, Vec2 position);
    void Down(Track& track, Vec2 position);
    void Move(Track& track, Vec2 position);
    void Up(Track& track, Vec2 position);
    void Hover(Track& track, const PointerEvent& event);

    InstanceOf<Pointers> _instance{this};
    std::deque<Track> _tracks;
    size_t _told = 0;
};

}  // namespace engine
