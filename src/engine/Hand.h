#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/input/Input.h"

namespace engine {

class Object;
class Stage;

// Plays in place of a person: one finger and the keys, and frames that go by meanwhile. A name means an active object,
// or "Above/Name" the one below another; if several have it, the topmost that can be touched. What can't be done
// throws.
class Hand {
public:
    explicit Hand(Stage& stage, float frameSeconds = 1 / 30.f) : _stage(stage), _frameSeconds(frameSeconds) {}

    void Wait(float seconds = 0);  // runs frames for so long, at least one
    // Runs frames until it has happened. Throws when `atMost` seconds of the game and a minute of real time have
    // passed: files take real time.
    void WaitUntil(const std::function<bool()>& happened, float atMost = 10);

    // Presses where the object stands on the screen, once it can be touched. Throws if something else stays above it.
    void Press(std::string_view name);
    void Tap(std::string_view name);
    void TapOnceReady(std::string_view name);  // waits as WaitUntil does: for a window whose pictures are still read
    void Drag(std::string_view name, Vec2 way, float seconds = 0.3f);  // drags the object that way, in pixels

    void PressAt(Vec2 point);
    void MoveTo(Vec2 point, float seconds = 0);
    void Release();

    void Type(std::string_view text);
    void Strike(Key key);

    std::string Read(std::string_view name) const;  // the first text that is seen in that object
    void Shoot(const std::string& file) const;      // writes the last frame as a PNG file

    static Object* Find(std::string_view name);  // an active object, or null
    static Vec2 PlaceOf(const Object& object);   // where the object's middle is on the screen

private:
    void Feed(InputEvent::Kind kind);

    Stage& _stage;
    float _frameSeconds;
    Vec2 _at;
};

}  // namespace engine
