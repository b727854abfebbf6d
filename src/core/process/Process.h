#pragma once
#include <memory>
#include <string>
#include <vector>

#include "base/Event.h"
#include "core/Action.h"

namespace core {

// One asynchronous step: executed once, it completes by itself, at once or later, or is killed from outside. It lives
// while anybody holds it or the "done" that it has handed out.
class Process : public std::enable_shared_from_this<Process> {
public:
    enum class State { Standby, InProgress, Complete, Aborted };

    Process() = default;
    virtual ~Process() = default;
    Process(const Process&) = delete;
    Process& operator=(const Process&) = delete;

    State CurrentState() const { return _state; }
    // `onDone` is called once on completion, also before this returns, and never after a kill.
    void Execute(Action onDone = {});
    void KillIfIncomplete();
    float GetProgress();  // 0 to 1

    Event<> OnKill;
    // No `onDone` for a process that completes inside Execute: the caller looks at its state instead.
    bool skipExecutionCallbackIfCompletedInstantly = false;

    std::string GetDebugInfo() const;  // a line for this process, and indented ones for those that run in it

protected:
    void SetComplete();
    Action Done();  // a callback that completes this process, and keeps it alive until then

    virtual void PerformExecute() = 0;
    virtual void PerformCleanup() {}  // called once, after completion or kill: lets go of what the process holds
    virtual void PerformProgressionAbort() {}  // called when the process is killed while in progress: stops what runs
    virtual float PerformGetInProgressRatio() { return 0; }
    virtual std::vector<std::string> ExtraDebugInfo() const { return {}; }

private:
    State _state = State::Standby;
    float _lastProgress = 0;
    Action _onDone;
};

}  // namespace core
