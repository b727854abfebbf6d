#pragma once
#include <coroutine>
#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "base/Life.h"

namespace engine {

// What a routine waits for before its next step. Seconds that are 0 or less still end in a later frame.
struct Wait {
    enum class For : uint8_t { Frame, Seconds, RealSeconds, FrameEnd } what = For::Frame;
    float seconds = 0;
};
inline Wait NextFrame() { return {}; }
inline Wait Seconds(float seconds) { return {Wait::For::Seconds, seconds}; }
// Real seconds, however fast the game's time goes.
inline Wait RealSeconds(float seconds) { return {Wait::For::RealSeconds, seconds}; }
inline Wait FrameEnd() { return {Wait::For::FrameEnd}; }  // until this frame has been drawn

// A function that goes on over many frames: it returns a Routine, and may co_await a Wait or another Routine.
//
//     Routine Window::Open() { co_await FrameEnd(); BeginShow(); co_await Seconds(0.2f); AnimateShow(); }
//
// Write it as a member function with parameters by value: a lambda's captures are gone after its first wait.
class Routine {
public:
    struct promise_type;
    Routine(Routine&& other) noexcept : _frame(std::exchange(other._frame, {})) {}
    ~Routine() {
        if (_frame) _frame.destroy();
    }

    bool Step();  // runs the routine up to its next wait; false when it has ended
    const Wait& Waiting() const;

private:
    explicit Routine(std::coroutine_handle<promise_type> frame) : _frame(frame) {}
    std::coroutine_handle<promise_type> _frame;
};

struct Routine::promise_type {
    Wait wait;
    std::unique_ptr<Routine> inner;

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    std::suspend_always await_transform(Wait next) {
        wait = next;
        return {};
    }
    std::suspend_always await_transform(Routine next) {
        inner = std::make_unique<Routine>(std::move(next));
        return {};
    }
    void return_void() {}
    void unhandled_exception() { throw; }  // an error ends the routine; whoever runs its step logs it
};

// Takes the running routines on. Each has an owner, and ends with it.
class Routines {
public:
    using Handle = Life::Id;

    Routines();
    ~Routines();
    template <class Owner>
    Handle Start(Owner* owner, Routine routine) {  // runs the routine up to its first wait inside this call
        return Start(owner->life.id(), std::move(routine));
    }
    Handle Start(Life::Id owner, Routine routine);
    void Stop(Handle handle);  // ends the routine, also from inside its own step
    static bool IsRunning(Handle handle) { return Life::Alive(handle); }

    // The frame's steps.
    void Run();
    void RunFrameEnd();

private:
    struct Running;
    void Step(Running& running);
    template <class Due>
    void RunThose(Due due);

    std::vector<std::unique_ptr<Running>> _running;
    bool _atFrameEnd = false;
};

}  // namespace engine
