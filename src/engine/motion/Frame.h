#pragma once
#include "base/Event.h"
#include "base/InstanceOf.h"
#include "engine/Clock.h"
#include "engine/input/Input.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"

namespace engine {

// Runs one frame after the other, for the player's window as for tests and pictures without a screen. The world, what
// moves in it and the input live as long as it does.
//
// In each frame, in this order: input, Start of new components, Update, tweens, routines, UpdateMotion for clips,
// LateUpdate, Start of what is new since, layout, drawing, routines that waited for the end of the frame; then the
// memory of destroyed objects is freed.
class Frame {
public:
    static Frame& Instance() { return *InstanceOf<Frame>::Current(); }

    void Run();               // the next frame, after the time that has really passed; a long pause counts as short
    void Run(float seconds);  // after that time, which passes on a clock taken in hand

    // What other parts of the engine do in a frame, in the order in which they came.
    Event<> onInput;  // raised once the frame's input is there: pointer events are told then
    Event<> onLayout;
    Event<> onDraw;

    // What the device says, told when a frame begins.
    Event<bool> onPause;  // whether a pause has begun, or is over: a phone puts the game away, or it is minimised
    bool IsPaused() const { return _isPaused; }
    Event<bool> onFocus;  // whether the window has the focus now
    Event<> onQuit;
    bool HasQuit() const { return _hasQuit; }

private:
    InstanceOf<Frame> _instance{this};

public:
    Clock& clock = Clock::Instance();
    Input input;
    Tweens tweens;
    Routines routines;
    World world;  // last, so that it is destroyed first: its components may still use all the others when they end

private:
    void Tell(const InputEvent& event);

    double _lastTime = clock.RealTime();
    bool _hasQuit = false, _isPaused = false;
};

}  // namespace engine
