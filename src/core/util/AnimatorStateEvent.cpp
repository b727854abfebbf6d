/*
 * Polls the animator at each update and calls the new clip's action once; a clip that directly
 * follows itself calls nothing.
 */
#include "core/util/AnimatorStateEvent.h"

namespace core {

COMPONENT(AnimatorStateEvent, Component, _animator)

void AnimatorStateEvent::Update() {
    if (_animator->Playing() == _lastState) return;
    _lastState = _animator->Playing();
    const auto found = statesEnterActions.find(_lastState);
    if (found == statesEnterActions.end() || !found->second) return;
    const Action action = found->second;  // it may replace itself
    action();
}

}  // namespace core
