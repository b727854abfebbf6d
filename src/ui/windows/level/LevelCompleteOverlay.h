#pragma once
#include "engine/canvas/Label.h"
#include "engine/motion/Animator.h"
#include "ui/framework/Overlay.h"

namespace ui {

// Says that the level is won, for a moment or until a tap.
class LevelCompleteOverlay final : public Overlay {
public:
    void Load(core::Action closeCallback);
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void AnimateShowChildren() override;
    void AnimateHideChildren() override;
    void ClearAnimation() override { _autoHideTween.Kill(); }

    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Label> _topTextLine, _bottomTextLine;
    engine::Tween _autoHideTween;
};

LevelCompleteOverlay& ShowLevelCompleteOverlay(core::Action onDone);

}  // namespace ui
