#pragma once
#include "engine/canvas/Picture.h"
#include "engine/motion/Tween.h"
#include "ui/framework/Overlay.h"

namespace ui {

// A scroll that unrolls over the board for a moment, and goes by itself: nothing else can close it.
class ScrollOverlay : public Overlay {
public:
    ScrollOverlay() { CanCloseByHider = false; }
    void Hide() override {}
    void Fields(engine::FieldList& list) override;

protected:
    void Created() override;

private:
    void AnimateShowChildren() override;
    void AnimateHideChildren() override;
    void ClearAnimation() override { _tweener.Kill(); }
    engine::Tween Roll(float width, float duration);

    engine::Ref<engine::OpacityGroup> _opacityGroup, _writing;
    engine::Ref<engine::Picture> _bg;
    float _width = 0;  // the width of the unrolled scroll
    engine::Tween _tweener;
};

}  // namespace ui
