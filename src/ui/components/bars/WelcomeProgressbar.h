#pragma once
#include "engine/canvas/Label.h"
#include "engine/motion/Tween.h"

namespace ui {

// A bar that grows with the loading, by short steps.
class WelcomeProgressbar final : public engine::Component {
public:
    // The part that the start fills; the rest belongs to the first scene.
    static constexpr float ShareOfStart = 0.29f;

    static float GetFillerWidthByProgress(float progress);

    void SetProgressWithPercent(float progress, bool instantly);
    void SetProgress(float progress, bool instantly);
    void SetPercentText(float progress);
    void SetText(std::string text) { _text->SetText(std::move(text)); }
    // Calls `onDone` when the bar has come to rest, at once if it doesn't move.
    void WaitTillAnimationComplete(std::function<void()> onDone);
    void KillSizeTween() { _sizeTween.Kill(); }
    void Fields(engine::FieldList& list) override;

private:
    void OnSizeTweenComplete();

    engine::Ref<engine::Rectangle> _filler;
    engine::Ref<engine::Label> _text;
    engine::Sequence _sizeTween;
    std::vector<std::function<void()>> _onTweenCompleteHandler;
};

}  // namespace ui
