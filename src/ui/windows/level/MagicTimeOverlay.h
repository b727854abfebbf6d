#pragma once
#include "engine/canvas/Label.h"
#include "engine/motion/Animator.h"
#include "ui/framework/Overlay.h"

namespace ui {

// The turns that are left turn into prizes. A tap anywhere brings that to its end.
class MagicTimeOverlay final : public Overlay {
public:
    MagicTimeOverlay() { CanCloseByHider = false; }
    void Load(core::Action onSkip);
    void HideText() { _animator->Play("Off"); }
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void AttachListeners() override;
    void FitToScreen();

    engine::Ref<engine::Animator> _animator;  // plays the picture in the middle
    std::vector<engine::Ref<engine::Object>> _magicTimeGlows;
    engine::Ref<engine::Label> _tapDescription;      // tells below the board that a tap ends it
    engine::Ref<engine::Label> _sideTapDescription;  // tells the same beside the board, on a screen that lies
    core::Action _onSkip;
};

MagicTimeOverlay& ShowMagicTimeOverlay(core::Action onSkip);

}  // namespace ui
