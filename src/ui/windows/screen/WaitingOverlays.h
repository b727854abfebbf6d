#pragma once
#include <optional>

#include "base/Life.h"
#include "engine/motion/Animator.h"
#include "ui/framework/Overlay.h"

namespace ui {

// While a request runs. The player may stop waiting by a tap, but not by the second one on what they have tapped.
class ThrobberLoadingOverlay final : public Overlay {
public:
    struct Wait {
        Life life;
    };
    std::optional<Wait> wait;  // the wait that goes on, from a Show to its end; each Show begins another one

    void Show() override;
    void Hide() override;

private:
    void AnimateShowChildren() override;

    engine::Tween _deaf;
};
ThrobberLoadingOverlay& ShowThrobberLoadingOverlay();

// The handler of an answer that the player waits for: the circle turns until it comes. If they have tapped the circle
// away it does nothing, since they may be in a level by then.
template <class F>
auto WhileWaiting(F onAnswer) {
    ThrobberLoadingOverlay& overlay = ShowThrobberLoadingOverlay();
    return While(&*overlay.wait, [&overlay, onAnswer = std::move(onAnswer)](const auto& answer) mutable {
        overlay.Hide();
        onAnswer(answer);
    });
}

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
    bool _isShowing = false;
};
// `closeCallback` is called once the clock has gone, after a Hide.
ClocksLoaderOverlay& ShowClockLoaderOverlay(core::Action closeCallback = {});

// The handler of an answer that the player has to wait for: the clock runs until it comes.
template <class F>
auto WhileClockRuns(F onAnswer) {
    return [clock = engine::Ref<ClocksLoaderOverlay>(&ShowClockLoaderOverlay()),
            onAnswer = std::move(onAnswer)](const auto& answer) mutable {
        if (clock) clock->Hide();
        onAnswer(answer);
    };
}

}  // namespace ui
