/*
 * Brings a loading bar to a new width, at once or by a short tween, and lets callers wait for the
 * tween's end. Each new step kills the one before and goes on from the width reached so far.
 */
#include "ui/components/bars/WelcomeProgressbar.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(WelcomeProgressbar, Component, _filler, _text)

float WelcomeProgressbar::GetFillerWidthByProgress(float progress) {
    constexpr float MIN_FILLER_WIDTH = 100, MAX_FILLER_WIDTH = 829;
    // A progress of 0.5 gives 414.5, while 0.05 would give about 41 and is raised to 100.
    return std::clamp(progress * MAX_FILLER_WIDTH, MIN_FILLER_WIDTH, MAX_FILLER_WIDTH);
}

void WelcomeProgressbar::SetProgressWithPercent(float progress, bool instantly) {
    SetProgress(progress, instantly);
    SetPercentText(progress);
}

void WelcomeProgressbar::SetProgress(float progress, bool instantly) {
    KillSizeTween();
    const engine::Vec2 size = _filler->Size(), target{GetFillerWidthByProgress(progress), size.y};
    if (instantly) return _filler->SetSize(target);
    _sizeTween = engine::Sequence();
    _sizeTween.Append(
        engine::Animate(0.2f, [this, size, target](float part) { _filler->SetSize(Lerp(size, target, part)); }));
    if (progress >= 1) _sizeTween.AppendInterval(0.2f);  // so that the full bar is seen
    _sizeTween.SetUnscaled().SetOwner(this).OnComplete([this] { OnSizeTweenComplete(); });
}

void WelcomeProgressbar::SetPercentText(float progress) {
    // The percentage is cut off, so a float just short of 1 would show 99; within 0.00001 of 1 it
    // counts as 100.
    const int percent =
        std::abs(progress - 1) < 0.00001f ? 100 : static_cast<int>(std::clamp(progress, 0.f, 1.f) * 100);
    SetText(std::to_string(percent) + "%");
}

void WelcomeProgressbar::WaitTillAnimationComplete(std::function<void()> onDone) {
    if (_sizeTween.IsCompleted()) return onDone();
    _onTweenCompleteHandler.push_back(std::move(onDone));
}

void WelcomeProgressbar::OnSizeTweenComplete() {
    // The list is emptied before the calls, so a callback that waits again joins a new list and
    // doesn't change the one being walked.
    for (auto& onDone : std::exchange(_onTweenCompleteHandler, {})) onDone();
}

}  // namespace ui
