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

    void Run(const Input& input);  // for each frame, after the pointers

    Event<const Pointer&> OnDown, OnUp;
    Event<const Pointer&> OnTap;  // down and up again quickly, at one place

    // Those that are on the screen now.
    std::vector<Pointer> Touching(bool alsoFromInterface) const;
    // How the world has moved under them in this frame.
    static Vec2 Drag(const std::vector<Pointer>& fingers, const Camera& camera);
    // Their distance before by what it is now, below 1 when they part. The wheel makes one too, by so much a notch.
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
