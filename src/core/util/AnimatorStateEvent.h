#pragma once
#include "base/Ordered.h"
#include "core/Action.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Ref.h"

namespace core {

// Hears when an animator begins another clip, by itself or because somebody plays it, and calls what waits for that
// one.
class AnimatorStateEvent final : public engine::Component {
public:
    OrderedMap<std::string, Action> statesEnterActions;  // what to call when a clip begins, by the clip's name

    void Fields(engine::FieldList& list) override;

private:
    void Start() override { _lastState = _animator->Playing(); }
    void Update() override;

    engine::Ref<engine::Animator> _animator;
    std::string _lastState;
};

}  // namespace core
