#pragma once
#include "engine/canvas/Picture.h"
#include "engine/motion/Animator.h"
#include "ui/windows/gifts/RewardGetOverlay.h"

namespace ui {

// A chest comes from the map to the middle, opens, and throws out its things one by one.
class ChestRewardGetOverlay final : public RewardGetOverlay {
public:
    void SetChest(bool isStarsChest, engine::Vec3 from);
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void AnimateShowChildren() override;
    void BringItem(RewardDropGroup& item) override;
    void OnGetDropClick() override;
    bool GoesAtTap() const override { return false; }
    void ClearAnimation() override;
    void EndItemFlight();

    engine::Ref<engine::Object> _chest;
    engine::Ref<engine::Animator> _chestAnim;
    engine::Ref<engine::Picture> _chestOpenImage, _chestCloseImage;
    engine::SpritePtr _chestForStarsCloseSprite, _chestForStarsOpenSprite, _chestForLevelsCloseSprite,
        _chestForLevelsOpenSprite;
    engine::Ref<engine::Rectangle> _chestStartPosition;  // where the chest stands in the overlay

    engine::Vec3 _from;
    engine::Ref<engine::Object> _flyDropItem;
    engine::Tween _chestFlight, _itemFlight;
};

// The reward is the player's already; `from` is where the chest stands in the world.
void ShowChestRewardGetOverlay(const game::player::Drops& drops, int transactionId, bool isStarsChest,
                               engine::Vec3 from, core::Action onDone);

}  // namespace ui
