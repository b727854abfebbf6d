/*
 * Turns each frame's pointers into presses, taps and releases, and measures how fingers drag and
 * pinch. Run() stores the input that Touching() and Pinch() read, so before the first Run() there
 * are no fingers. Drag() and Pinch() compare where the given fingers are with where they were.
 */
#include "engine/canvas/Fingers.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Guard.h"
#include "engine/canvas/Pointers.h"
#include "engine/draw/Camera.h"

namespace engine {

constexpr double TapSeconds = 0.3;

void Fingers::Run(const Input& input) {
    _input = &input;
    const double now = Clock::Instance().RealTime();
    for (const Pointer& finger : input.Pointers()) {
        if (finger.pressed) {
            // An entry stays in the list after the release, so a new press of the same pointer has
            // to replace it.
            std::erase_if(_presses, [&](auto& press) { return press.pointer == finger.id; });
            _presses.push_back({finger.id, now});
            Guarded([&] { OnDown(finger); });
        }
        if (!finger.released) continue;
        auto press = std::ranges::find(_presses, finger.id, &Press::pointer);
        const bool quick = press != _presses.end() && now - press->time <= TapSeconds;
        if (quick && (finger.position - finger.pressedAt).Length() < Pointers::DragThreshold())
            Guarded([&] { OnTap(finger); });
        Guarded([&] { OnUp(finger); });
    }
}

std::vector<Pointer> Fingers::Touching(bool alsoFromInterface) const {
    std::vector<Pointer> touching;
    if (!_input) return touching;
    for (const Pointer& finger : _input->Pointers())
        if ((finger.down || finger.released) && (alsoFromInterface || !finger.overInterface))
            touching.push_back(finger);
    return touching;
}

static Vec2 MiddleOf(const std::vector<Pointer>& fingers, Vec2 Pointer::*position) {
    Vec2 sum;
    for (const Pointer& finger : fingers) sum = sum + finger.*position;
    return sum * (1 / static_cast<float>(fingers.size()));
}

// The sum of the distances from the middle; for two fingers that is the distance between them.
static float Spread(const std::vector<Pointer>& fingers, Vec2 Pointer::*position) {
    const Vec2 middle = MiddleOf(fingers, position);
    float sum = 0;
    for (const Pointer& finger : fingers) sum += (finger.*position - middle).Length();
    return sum;
}

Vec2 Fingers::Drag(const std::vector<Pointer>& fingers, const Camera& camera) {
    if (fingers.empty()) return {};
    return camera.ScreenToWorld(MiddleOf(fingers, &Pointer::position)) -
           camera.ScreenToWorld(MiddleOf(fingers, &Pointer::previous));
}

float Fingers::Pinch(const std::vector<Pointer>& fingers, float wheelStep) const {
    if (fingers.size() > 1) {
        const float now = Spread(fingers, &Pointer::position);
        // From 100 apart to 200 apart gives 0.5. Fingers that all lie on one point give 1, not a
        // division by zero.
        return now > 0 ? Spread(fingers, &Pointer::previous) / now : 1;
    }
    // With a step of 0.1, a Wheel() of 3 gives 0.7; the bound keeps a fast turn from reaching 0 or
    // less.
    return _input ? std::max(0.1f, 1 - _input->Wheel() * wheelStep) : 1;
}

}  // namespace engine
