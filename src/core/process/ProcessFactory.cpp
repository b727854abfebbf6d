/*
 * Wraps an action, a coroutine, an asynchronous operation, a tween or another process in a private
 * Process subclass, so that callers see just the base type. Work starts in PerformExecute, and the
 * process ends through SetComplete or through the callback that Done() gives. A call into foreign
 * code may kill the process while that code is still running, so several classes move their
 * function to a local first and look at CurrentState() afterwards.
 */
#include "core/process/ProcessFactory.h"

#include <utility>

#include "core/Juggler.h"

namespace core {

namespace {

class ActionProcess final : public Process {
public:
    explicit ActionProcess(Action action) : _action(std::move(action)) {}

private:
    void PerformExecute() override {
        // The exchange leaves the field empty, so a cleanup during the call can't destroy the
        // function that is running. An empty action, as CreateEmpty gives, is skipped and the
        // process completes at once.
        if (auto action = std::exchange(_action, {})) action();
        SetComplete();
    }
    void PerformCleanup() override { _action = {}; }
    Action _action;
};

class AsyncActionProcess final : public Process {
public:
    explicit AsyncActionProcess(std::function<void(Action done)> start) : _start(std::move(start)) {}

private:
    void PerformExecute() override {
        auto start = std::exchange(_start, {});  // it may kill this process
        start(Done());
        // If `done` was called inside `start`, or the process was killed, the state is no longer
        // InProgress. The function then goes with the local instead of refilling a field that no
        // later cleanup would empty.
        if (CurrentState() == State::InProgress) _start = std::move(start);  // what it holds may be at work
    }
    void PerformCleanup() override { _start = {}; }
    std::function<void(Action done)> _start;
};

class CoroutineProcess final : public Process {
public:
    explicit CoroutineProcess(std::function<engine::Routine()> make) : _make(std::move(make)) {}

private:
    void PerformExecute() override {
        _coroutine = Juggler::StartCoroutine(Run(shared_from_this()));
        // A kill during the first step comes before StartCoroutine has returned, when _coroutine
        // is still unset and the abort has nothing to stop. It is repeated here, now that the
        // handle is known.
        if (CurrentState() == State::Aborted) PerformProgressionAbort();  // killed in its first step
    }
    // The coroutine's frame keeps a copy of `self`, so the process lives until the routine ends,
    // even if its other holders let go.
    engine::Routine Run([[maybe_unused]] std::shared_ptr<Process> self) {
        // _make stays in its field during the run: a coroutine lambda reads its captures through
        // the function object, which must outlive it.
        co_await _make();
        SetComplete();
    }
    void PerformProgressionAbort() override { Juggler::StopCoroutine(_coroutine); }
    std::function<engine::Routine()> _make;
    Juggler::Coroutine _coroutine;
};

class AsyncOperationProcess final : public Process {
public:
    explicit AsyncOperationProcess(std::function<std::shared_ptr<engine::AsyncOperation>()> make)
        : _make(std::move(make)) {}

private:
    void PerformExecute() override {
        _operation = std::exchange(_make, {})();
        // The factory itself may have killed the process; then nothing is subscribed.
        if (CurrentState() == State::InProgress) _listening = _operation->completed.Add(Done());
    }
    void PerformCleanup() override {
        _listening.reset();
        _operation.reset();
    }
    float PerformGetInProgressRatio() override { return _operation ? _operation->progress : 0; }
    std::function<std::shared_ptr<engine::AsyncOperation>()> _make;
    std::shared_ptr<engine::AsyncOperation> _operation;
    Subscription _listening;
};

class SequenceProcess final : public Process {
public:
    // Paused at once, so that the tween doesn't play before Execute.
    explicit SequenceProcess(engine::Tween sequence) : _sequence(sequence) { _sequence.Pause(); }

private:
    void PerformExecute() override {
        // A tween that is already at its end completes the process here, without waiting for a
        // callback.
        if (_sequence.IsCompleted()) return SetComplete();
        _sequence.OnComplete(Done());
        _sequence.Play();
    }
    void PerformProgressionAbort() override { _sequence.Kill(); }
    engine::Tween _sequence;
};

class LazyProcess final : public Process {
public:
    explicit LazyProcess(std::function<std::shared_ptr<Process>()> make) : _make(std::move(make)) {}

private:
    void PerformExecute() override {
        auto made = std::exchange(_make, {})();
        if (CurrentState() != State::InProgress) return;  // killed by its factory
        // The field serves abort, progress and debug info, while the local keeps the inner process
        // alive if a cleanup resets the field during Execute.
        _made = made;
        made->skipExecutionCallbackIfCompletedInstantly = true;
        made->Execute(Done());
        // With the flag set above, an inner process that completes inside Execute doesn't call
        // back, so its state is checked here. One that ends later reports through Done().
        if (made->CurrentState() == State::Complete) SetComplete();
    }
    void PerformCleanup() override {
        _make = {};
        _made.reset();
    }
    void PerformProgressionAbort() override {
        // There is no inner process yet if the kill comes before or during the factory's call.
        if (_made) _made->KillIfIncomplete();
    }
    float PerformGetInProgressRatio() override { return _made ? _made->GetProgress() : 0; }
    std::vector<std::string> ExtraDebugInfo() const override {
        return _made ? std::vector{_made->GetDebugInfo()} : std::vector<std::string>();
    }
    std::function<std::shared_ptr<Process>()> _make;
    std::shared_ptr<Process> _made;
};

}  // namespace

namespace ProcessFactory {

std::shared_ptr<Process> CreateEmpty() { return std::make_shared<ActionProcess>(Action()); }
std::shared_ptr<Process> CreateLazy(std::function<std::shared_ptr<Process>()> make) {
    return std::make_shared<LazyProcess>(std::move(make));
}
std::shared_ptr<Process> FromSyncAction(Action action) { return std::make_shared<ActionProcess>(std::move(action)); }
std::shared_ptr<Process> FromAsyncAction(std::function<void(Action done)> start) {
    return std::make_shared<AsyncActionProcess>(std::move(start));
}
std::shared_ptr<Process> FromCoroutine(std::function<engine::Routine()> make) {
    return std::make_shared<CoroutineProcess>(std::move(make));
}
std::shared_ptr<Process> FromAsyncOperation(std::function<std::shared_ptr<engine::AsyncOperation>()> make) {
    return std::make_shared<AsyncOperationProcess>(std::move(make));
}
std::shared_ptr<Process> FromSequence(engine::Tween sequence) { return std::make_shared<SequenceProcess>(sequence); }

}  // namespace ProcessFactory

}  // namespace core
