/*
 * Moves from one state to the next in the order PrepareToExit, PrepareToEnter, PerformExit,
 * PerformEnter. The target is remembered before the preparation, which may finish at once or
 * later, and Enter goes on only if it is still the expected one. Perform turns a failing step into
 * a StateError and forgets the target, so that another switch can be tried.
 */
#include "core/state/BaseStateMachine.h"

#include "core/Juggler.h"

namespace core {

namespace {

class EmptyState final : public BaseState {
public:
    EmptyState() : BaseState("Empty") {}
    void PerformEnter() override {}
    void PerformExit() override {}
};

// Shared by all machines, as it holds nothing that changes. Thanks to it _currentState is never
// null.
EmptyState EMPTY_STATE;

}  // namespace

BaseStateMachine::BaseStateMachine() : _currentState(&EMPTY_STATE) {}

template <class Step>
void BaseStateMachine::Perform(const BaseState& state, const char* name, Step step) {
    try {
        step();
    } catch (const StateError&) {  // of a later step, when the preparation was done at once
        // Enter then ran inside PrepareToEnter, and its error already names the right step.
        // Wrapping it again would blame the preparation.
        throw;
    } catch (const std::exception& error) {
        _transitionTargetState = nullptr;
        throw StateError("State(" + state.Type + ")." + name + " failed due error: msg=" + error.what());
    }
}

void BaseStateMachine::SetInitialState(BaseState& state) {
    _transitionTargetState = &state;
    Perform(state, "PrepareToEnter",
            [&] { state.PrepareToEnter(While(this, [this, &state] { Enter(state, false, {}); })); });
}

void BaseStateMachine::SwitchToState(BaseState& target, Action onDone) {
    if (&target == _currentState)
        throw std::logic_error("Target state must differ from current state! (" + target.Type + ")");
    if (_transitionTargetState)
        throw std::logic_error("Another state transition in progress! (" + _currentState->Type + ") -> (" +
                               _transitionTargetState->Type + ") Tried to reach " + target.Type);
    _transitionTargetState = &target;
    Perform(*_currentState, "PrepareToExit", [this] { _currentState->PrepareToExit(); });
    Perform(target, "PrepareToEnter", [&] {
        target.PrepareToEnter(
            While(this, [this, &target, onDone = std::move(onDone)] { Enter(target, true, onDone); }));
    });
}

void BaseStateMachine::SwitchToEmptyState(Action onDone) { SwitchToState(EMPTY_STATE, std::move(onDone)); }

void BaseStateMachine::Enter(BaseState& target, bool leaves, const Action& onDone) {
    if (_transitionTargetState != &target) return;  // prepared twice, or after its preparation had failed
    if (leaves) Perform(*_currentState, "Exit", [this] { _currentState->PerformExit(); });
    Perform(target, "Enter", [&] { target.PerformEnter(); });
    _currentState = &target;
    // Cleared before `onDone`, so that the callback can start the next switch.
    _transitionTargetState = nullptr;
    if (onDone) onDone();
}

void BaseStateMachine::Activate() {
    // A second Activate keeps the existing subscription, so the state isn't updated twice in a
    // frame.
    if (!_frames) _frames = Juggler::AddUpdateHandler([this] { _currentState->Update(); });
}

}  // namespace core
