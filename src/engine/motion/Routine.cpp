/*
 * Resumes coroutines at the right frame and drops them once they or their owner have ended. Start
 * runs the first step at once; later Run and RunFrameEnd pick those that are due, and Step runs
 * each to its next wait and notes when that ends. Ending only marks a Life; the memory goes at the
 * end of RunThose, so a routine can stop itself.
 */
#include "engine/motion/Routine.h"

#include "engine/Clock.h"
#include "engine/Guard.h"
#include "engine/motion/DropEnded.h"

namespace engine {

bool Routine::Step() {
    auto& inner = _frame.promise().inner;
    // The inner routine goes first; once it ends, the outer one resumes in the same step, and the
    // loop goes round again if that awaited another.
    do {  // an inner one starts at once
        if (inner && inner->Step()) return true;
        inner.reset();
        _frame.resume();
    } while (inner);
    return !_frame.done();
}

const Wait& Routine::Waiting() const {
    auto& promise = _frame.promise();
    return promise.inner ? promise.inner->Waiting() : promise.wait;
}

struct Routines::Running {
    Routine routine;
    Life::Id owner;
    Life life;
    Wait::For what = Wait::For::Frame;
    double due = 0;  // a time
    int frame = 0;   // not before this one

    bool Ended() const { return !Life::Alive(life.id()) || !Life::Alive(owner); }
};

Routines::Routines() = default;
Routines::~Routines() = default;

Routines::Handle Routines::Start(Life::Id owner, Routine routine) {
    auto running = std::unique_ptr<Running>(new Running{std::move(routine), owner});
    Running& started = *running;
    _running.push_back(std::move(running));
    Step(started);
    return started.life.id();
}

void Routines::Stop(Handle handle) {
    for (auto& running : _running)
        if (running->life.id() == handle) running->life.End();
}

void Routines::Step(Running& running) {
    bool goesOn = false;
    // An error leaves `goesOn` false, so the routine ends.
    Guarded([&] { goesOn = running.routine.Step(); });
    if (!goesOn) return running.life.End();
    const Clock& clock = Clock::Instance();
    const Wait& wait = running.routine.Waiting();
    running.what = wait.what;
    // A wait made in frame 7 is due from frame 8; only FrameEnd, asked for before the frame's end,
    // can still come in 7.
    running.frame = clock.Frame() + (wait.what != Wait::For::FrameEnd || _atFrameEnd);
    running.due = static_cast<double>(wait.seconds);
    if (wait.what == Wait::For::Seconds) running.due += clock.Time();
    if (wait.what == Wait::For::RealSeconds) running.due += clock.RealTime();
}

template <class Due>
void Routines::RunThose(Due due) {
    const int frame = Clock::Instance().Frame();
    // Steps may start routines and grow the vector, so it goes by index and leaves the new ones
    // for the next run.
    for (size_t i = 0, n = _running.size(); i < n; ++i) {
        Running& running = *_running[i];
        if (!running.Ended() && running.frame <= frame && due(running)) Step(running);
    }
    DropEnded(_running, [](const Running& running) { return running.Ended(); });
}

void Routines::Run() {
    constexpr double rounding = 1e-5;  // of the sums of many frames
    const double time = Clock::Instance().Time() + rounding, realTime = Clock::Instance().RealTime() + rounding;
    RunThose([&](const Running& running) {
        switch (running.what) {
            case Wait::For::Frame: return true;
            case Wait::For::Seconds: return running.due <= time;
            case Wait::For::RealSeconds: return running.due <= realTime;
            case Wait::For::FrameEnd: return false;
        }
        return false;
    });
}

void Routines::RunFrameEnd() {
    _atFrameEnd = true;
    RunThose([](const Running& running) { return running.what == Wait::For::FrameEnd; });
    _atFrameEnd = false;
}

}  // namespace engine
