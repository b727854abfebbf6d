#pragma once
#include "base/Event.h"
#include "base/InstanceOf.h"
#include "engine/input/Input.h"

namespace engine {

class Camera;

// What fingers do on the screen as a whole, beside the pointer events of single objects; a mouse counts as one while
// its button is down. Pointer::overInterface says of each whether it came down over something that pointers find.
class Fingers {
public:
    static Fingers& Instance() { return *InstanceOf<Fingers>::Current(); }

    void Run(const Input& input);  // called in each frame, after Pointers::Run

    Event<const Pointer&> OnDown, OnUp;
    Event<const Pointer&> OnTap;  // a finger came down and went up again quickly, at one place

    // The fingers that are on the screen, or have left it in this frame: the last of their way counts, too.
    std::vector<Pointer> Touching(bool alsoFromInterface) const;
    // How far these fingers have dragged the world in this frame.
    static Vec2 Drag(const std::vector<Pointer>& fingers, const Camera& camera);
    // The distance of two fingers before, divided by what it is now: below 1 when they part. The wheel pinches, too, by
    // so much a notch.
    float Pinch(const std::vector<Pointer>& fingers, float wheelStep = 0) const;

private:
    struct Press {
        int pointer;
        double time;
    };
    InstanceOf<Fingers> _instance{this};
    std::vector<Press> _presses;
    const Input* _input = nullptr;
};

}  // namespace engine
