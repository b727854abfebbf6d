/*
 * Moves a process from Standby through InProgress to Complete or Aborted, both of which are final.
 * The state changes before anybody is told, so a callback that completes or kills the process
 * again has no effect. Each step holds a reference to the process, as a callback may drop the last
 * other one.
 */
#include "core/process/Process.h"

#include "base/Text.h"

namespace core {

void Process::Execute(Action onDone) {
    if (_state != State::Standby) return;  // killed while it waited in a composite
    auto self = shared_from_this();
    _state = State::InProgress;
    PerformExecute();
    // The callback is stored only now, so a SetComplete inside PerformExecute finds none, and it
    // is decided here whether to call it.
    if (_state == State::InProgress)
        _onDone = std::move(onDone);
    else if (_state == State::Complete && onDone && !skipExecutionCallbackIfCompletedInstantly)
        onDone();
}

void Process::SetComplete() {
    if (_state == State::Aborted || _state == State::Complete) return;
    auto self = shared_from_this();
    Action onDone = std::exchange(_onDone, {});
    _state = State::Complete;
    const struct Cleanup {  // also if whoever is told throws
        Process& process;
        ~Cleanup() { process.PerformCleanup(); }
    } cleanup{*this};
    if (onDone) onDone();
}

void Process::KillIfIncomplete() {
    if (_state == State::Complete || _state == State::Aborted) return;
    auto self = shared_from_this();
    Action dropped = std::exchange(_onDone, {});
    // A process killed in Standby has nothing running to stop, but is still cleaned up.
    if (std::exchange(_state, State::Aborted) == State::InProgress) PerformProgressionAbort();
    OnKill();
    PerformCleanup();
}

float Process::GetProgress() {
    if (_state == State::Complete) return 1;
    if (_state == State::InProgress) _lastProgress = PerformGetInProgressRatio();
    return _lastProgress;
}

Action Process::Done() {
    return [self = shared_from_this()] { self->SetComplete(); };
}

std::string Process::GetDebugInfo() const {
    constexpr const char* names[] = {"Standby", "InProgress", "Complete", "Aborted"};
    std::string info = fmt::format("{} > Process \"\"", names[static_cast<int>(_state)]);
    for (auto& extra : ExtraDebugInfo()) info += "\n    " + text::Replace(extra, "\n", "\n    ");
    return info;
}

}  // namespace core
