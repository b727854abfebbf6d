/*
 * Runs a process once, from Execute through PerformExecute to the call target, whose "done" leads
 * to OnExecuteDone. TryFinish lets just one ending through; then progress rises to 1, the handlers
 * are called and the stored functions are dropped. Methods that may release the last outside
 * reference hold `self` until they return.
 */
#include "core/process/ProcessOld.h"

#include <fmt/core.h>

#include <stdexcept>

namespace core {

std::string AbstractProcessOld::GetInfo() const {
    auto text = [](bool value) { return value ? "True" : "False"; };
    std::string info = fmt::format("Process id={} type={} isInProgress={} isDone={} isDestroyed={}", _id, Type,
                                   text(_isInProgress), text(_isDone), text(_isDestroyed));
    return DebugName.empty() ? info : info + " name=" + DebugName;
}

void AbstractProcessOld::Execute() {
    if (_isInProgress || _isDone) return;
    if (_isDestroyed) throw std::logic_error(Type + " -> Execute: Process has been destroyed!");
    auto self = shared_from_this();
    // Set before the work starts, so that an Execute from inside it returns at once.
    _isInProgress = true;
    PerformExecute();
}

void AbstractProcessOld::Abort() {
    if (_isDestroyed) return;
    auto self = shared_from_this();
    PerformAbort();
    _isInProgress = false;
    PerformClear();
    _isDestroyed = true;
}

void AbstractProcessOld::SetProgress(float progress) {
    // Progress never falls: after 0.5, a report of 0.3 is dropped and raises no event.
    if (progress <= _progress || _isDestroyed) return;
    _progress = progress;
    OnProgress(progress);
}

bool AbstractProcessOld::TryFinish() {
    if (_isDone || _isDestroyed) return false;
    _isInProgress = false;
    _isDone = true;
    return true;
}

void SimpleAsyncProcessOld::Handle(Action onDone) {
    if (IsDone())
        onDone();
    else
        _onDone.push_back(std::move(onDone));
}

void SimpleAsyncProcessOld::OnExecuteDone() {
    if (!TryFinish()) return;
    auto self = shared_from_this();
    SetProgress(1);
    NotifyCompleteHandlers();
    PerformClear();
}

void SimpleAsyncProcessOld::NotifyCompleteHandlers() {
    // The list is moved out first, so a handler can call Handle without changing the vector under
    // the loop.
    for (auto& onDone : std::exchange(_onDone, {})) engine::Guarded(onDone);
}

void SimpleAsyncProcessOld::RequireCallTarget(bool given) const {
    if (!given) throw std::logic_error(Type + " -> PerformExecute: Call target must be not null!");
}

void SimpleAsyncProcessOld::PerformExecute() {
    RequireCallTarget(_callTarget != nullptr);
    // A copy is called, because a "done" inside the call empties the field through PerformClear.
    auto callTarget = _callTarget;
    callTarget([this, self = shared_from_this()] { OnExecuteDone(); });
}

void SimpleAsyncProcessOld::PerformClear() {
    _callTarget = {};
    _onDone.clear();
}

}  // namespace core
