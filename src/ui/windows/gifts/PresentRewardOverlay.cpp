/*
 * Plays a reward as a box that is opened by a tap: title and button stand at once, and the base
 * class does the taking after the opening.
 */
#include "ui/windows/gifts/PresentRewardOverlay.h"

#include "engine/scene/Fields.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(PresentRewardOverlay, RewardGetOverlay, _animator)
COMPONENT(LevelRewardOverlay)

void PresentRewardOverlay::AnimateShowChildren() {
    // ShowPage isn't called, so there are no icons, and FlyPage lets everything start from
    // _dropsPlace.
    OnAnimateShowDone();
    engine::Color seen = _title->Color();
    seen.a = 1;
    _title->SetColor(seen);
    _closeBtn->object.transform.SetScale({1, 1, 1});
    _closeBtn->Unlock();
    _animator->Play("idle");
}

// Its things come out once the lid is off.
void PresentRewardOverlay::OnGetDropClick() {
    // Further taps during the opening are ignored, or the taking would be put off anew.
    if (!_opening.IsCompleted()) return;
    HideContent();
    _animator->Play("open");
    _opening = engine::DelayedCall(0.55f, [this] { RewardGetOverlay::OnGetDropClick(); }).SetOwner(this);
}

void ShowPresentRewardOverlay(const game::player::Drops& drops, std::optional<int> transactionId, core::Action onDone) {
    ShowRewardGetOverlay(drops, transactionId, std::move(onDone), "PresentRewardOverlay");
}

void ShowLevelRewardOverlay() {
    UiCanvas::Instance()->UpperPart("LevelRewardOverlay").Get<LevelRewardOverlay>()->Show();
}

}  // namespace ui
