#pragma once
#include "engine/motion/Animator.h"
#include "ui/framework/Panel.h"

namespace ui {

// The cat beside the board.
class LevelProfilePanel final : public Panel {
public:
    void ShowAnim(const char* clip) { _animator->Play(clip); }
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Animator> _animator;
};

}  // namespace ui
