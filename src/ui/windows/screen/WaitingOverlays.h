#pragma once
#include "engine/motion/Animator.h"
#include "ui/framework/Overlay.h"

namespace ui {

// While a request runs. The player may stop waiting by a tap.
class ThrobberLoadingOverlay final : public Overlay {};
ThrobberLoadingOverlay& ShowThrobberLoadingOverlay();

// While a request runs that the player has to wait for.
class ClocksLoaderOverlay final : public Overlay {
public:
    ClocksLoaderOverlay() { CanCloseByHider = false; }
    void Load(core::Action closeCallback) { _closeCallback = std::move(closeCallback); }
    bool IsShowing() const { return _isShowing; }
    void Hide() override;
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void AnimateShowChildren() override;

    engine::Ref<engine::Animator> _animator;
    core::Action _closeCallback;
    bool _isShowing = false;
};
// `closeCallback` is called once the clock has gone, after a Hide.
ClocksLoaderOverlay& ShowClockLoaderOverlay(core::Action closeCallback = {});

}  // namespace ui
