#pragma once
#include "engine/motion/Animator.h"
#include "ui/windows/gifts/RewardGetOverlay.h"

namespace ui {

// A gift box: it shows nothing of what is in it until it is opened, and then gives all of it at once.
class PresentRewardOverlay final : public RewardGetOverlay {
public:
    void Fields(engine::FieldList& list) override;

private:
    void AnimateShowChildren() override;
    void OnGetDropClick() override;
    size_t PageSize() const override { return 1000; }
    bool GoesAtTap() const override { return false; }  // its things are still to come out

    engine::Ref<engine::Animator> _animator;
    engine::Tween _opening;
};

void ShowPresentRewardOverlay(const game::player::Drops& drops, std::optional<int> transactionId, core::Action onDone);

// Darkens everything until it is tapped.
class LevelRewardOverlay final : public Overlay {};
void ShowLevelRewardOverlay();

}  // namespace ui
