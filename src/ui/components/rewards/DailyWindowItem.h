#pragma once
#include <vector>

#include "core/Action.h"
#include "engine/motion/Animator.h"
#include "ui/components/rewards/DropGroup.h"

namespace ui {

// The card of one day of the daily bonus: what it brings, behind a lock until its day comes.
class DailyWindowItem final : public engine::Component {
public:
    void Load(const std::vector<game::shared::DropData>& drop, bool collect, int day, core::Action OnOpenAnimShowDone);
    void PlayShowAnim() { _openAnimator->Play("Off"); }
    void CheckCurrentDayState();  // opens the card if its day has come
    // The picture of that thing; if the card has fewer pictures, the last one.
    engine::Picture& GetDropImage(size_t index) const;

    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void LoadDrop(const game::player::Drops& drops);

    engine::Ref<engine::Object> _lockContent, _unlockContent, _takenMark;
    engine::Ref<engine::Label> _dayLabel;
    std::vector<engine::Ref<DropGroup>> _dropGroups;
    engine::Ref<engine::Animator> _openAnimator;
    core::Action _onOpenAnimShowDone;
};

// A picture on its way from a card to the player.
class DailyWindowFlyItem final : public engine::Component {
public:
    void Load(const engine::SpritePtr& dropImage) { _dropImage->SetSprite(dropImage); }
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Picture> _dropImage;
};

}  // namespace ui
