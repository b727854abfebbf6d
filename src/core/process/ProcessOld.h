#pragma once
#include <optional>

#include "core/process/Process.h"
#include "engine/Guard.h"

namespace core {

// The older kind of asynchronous step, on which server requests are built: with an id, a progress that only rises, and
// a result that late comers get too. It lives while anybody holds it or the "done" of its call target.
class AbstractProcessOld : public std::enable_shared_from_this<AbstractProcessOld> {
public:
    AbstractProcessOld() : _id(++_idCounter) {}
    virtual ~AbstractProcessOld() = default;
    AbstractProcessOld(const AbstractProcessOld&) = delete;

    int Id() const { return _id; }
    float Progress() const { return _progress; }
    bool IsInProgress() const { return _isInProgress; }
    bool IsDone() const { return _isDone; }
    bool IsDestroyed() const { return _isDestroyed; }
    virtual std::string GetInfo() const;

    void Execute();
    void Abort();                            // ends the process for good, also one that was done; no handler is called
    virtual void Handle(Action onDone) = 0;  // calls `onDone` when the process is done, at once if it already is

    Event<float> OnProgress;
    std::string DebugName;

protected:
    void SetProgress(float progress);
    void Clear() { PerformClear(); }
    bool TryFinish();  // ends the process; false if it has already ended

    virtual void PerformExecute() = 0;
    virtual void PerformAbort() {}
    virtual void PerformClear() = 0;

    std::string Type = "AbstractProcess";

private:
    static inline int _idCounter = 0;
    const int _id;
    float _progress = 0;
    bool _isInProgress = false, _isDone = false, _isDestroyed = false;
};

// Runs a call target that gets a "done" to call.
class SimpleAsyncProcessOld : public AbstractProcessOld {
public:
    SimpleAsyncProcessOld() = default;  // for subclasses with a PerformExecute of their own
    explicit SimpleAsyncProcessOld(std::function<void(Action)> callTarget) : _callTarget(std::move(callTarget)) {
        Type = "SimpleAsyncProcess";
    }
    void Handle(Action onDone) override;

protected:
    void OnExecuteDone();
    void RequireCallTarget(bool given) const;
    virtual void NotifyCompleteHandlers();
    void PerformExecute() override;
    void PerformClear() override;

private:
    std::function<void(Action)> _callTarget;
    std::vector<Action> _onDone;
};

// The same kind of process with a result, which stays readable.
template <class T>
class ResAsyncProcessOld : public SimpleAsyncProcessOld {
public:
    using OnResult = std::function<void(const T&)>;

    ResAsyncProcessOld() = default;
    explicit ResAsyncProcessOld(std::function<void(OnResult)> callTarget) : _callTarget(std::move(callTarget)) {
        Type = "ResAsyncProcess<TCallResultType>";
    }
    const std::optional<T>& Result() const { return _result; }

    using SimpleAsyncProcessOld::Handle;
    void Handle(OnResult onDone) {
        if (IsDone())
            onDone(*_result);
        else
            _onDone.push_back(std::move(onDone));
    }

protected:
    void OnExecuteDone(T result) {
        if (IsDone() || IsDestroyed()) return;
        _result = std::move(result);
        SimpleAsyncProcessOld::OnExecuteDone();
    }
    void NotifyCompleteHandlers() override {
        for (auto& onDone : std::exchange(_onDone, {})) engine::Guarded([&] { onDone(*_result); });
        SimpleAsyncProcessOld::NotifyCompleteHandlers();
    }
    void PerformExecute() override {
        RequireCallTarget(_callTarget != nullptr);
        auto callTarget = _callTarget;
        callTarget([this, self = shared_from_this()](const T& result) { OnExecuteDone(result); });
    }
    void PerformClear() override {
        SimpleAsyncProcessOld::PerformClear();
        _callTarget = {};
        _onDone.clear();
    }

private:
    std::function<void(OnResult)> _callTarget;
    std::vector<OnResult> _onDone;
    std::optional<T> _result;
};

}  // namespace core
