#pragma once
#include <stdexcept>
#include <string>

#include "base/Event.h"
#include "base/Life.h"
#include "core/Action.h"

namespace core {

// What something is or does for a while. It may need time before it begins.
class BaseState {
public:
    explicit BaseState(std::string type) : Type(std::move(type)) {}
    virtual ~BaseState() = default;

    virtual void PrepareToEnter(Action onDone) { onDone(); }
    virtual void PrepareToExit() {}
    virtual void PerformEnter() = 0;
    virtual void PerformExit() = 0;
    virtual void Update() {}  // called in each frame in which the machine is active

    const std::string Type;  // the state's name
};

// A step of a state has failed: the message tells which one, and why.
struct StateError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Goes from state to state, one at a time. Whoever makes it has the states, too, and keeps them as long. A state that
// can't be left or prepared stays out, and another one may be tried.
class BaseStateMachine {
public:
    BaseStateMachine();

    void SetInitialState(BaseState& state);  // enters the first state: there is none to leave before
    void SwitchToState(BaseState& target, Action onDone = {});
    void SwitchToEmptyState(Action onDone = {});
    BaseState& CurrentState() const { return *_currentState; }

    void Activate();
    void Deactivate() { _frames = nullptr; }

    Life life;

private:
    void Enter(BaseState& target, bool leaves, const Action& onDone);
    template <class Step>
    void Perform(const BaseState& state, const char* name, Step step);

    BaseState* _currentState;
    BaseState* _transitionTargetState = nullptr;
    Subscription _frames;
};

}  // namespace core
