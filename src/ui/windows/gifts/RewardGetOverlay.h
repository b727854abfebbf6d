#pragma once
#include <optional>

#include "engine/scene/Template.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/rewards/DropGroup.h"
#include "ui/framework/Overlay.h"

namespace ui {

// Hands a reward over: its things come one by one, and fly to the counters when the player takes them. More than fit on
// the screen come page by page.
class RewardGetOverlay : public Overlay {
public:
    RewardGetOverlay() { CanCloseByHider = false; }  // a tap beside its content takes what is shown

    // With the number of a transaction the reward is the player's already; else it becomes so when it is taken.
    void Load(const game::player::Drops& drops, std::optional<int> transactionId, core::Action onDone);
    void SetTexts(const std::string& title, const std::string& description, const std::string& button);
    void Fields(engine::FieldList& list) override;

protected:
    void AttachListeners() override;
    void AnimateShowChildren() override;
    void ClearAnimation() override;
    // Brings a thing, which raises OnShow once it is there.
    virtual void BringItem(RewardDropGroup& item) { item.Show(); }
    virtual void OnGetDropClick();
    virtual size_t PageSize() const { return 8; }
    void HideContent();  // hides title and button until a page is shown

    // Lets things fly to the counters of this overlay.
    engine::Sequence Fly(const game::player::Drops& drops, const std::vector<engine::Vec3>& from, int transactionId);

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<SimpleTextButton> _closeBtn;
    engine::Ref<engine::Object> _dropsPlace;
    std::shared_ptr<const engine::Template> _dropItem;

private:
    void Created() override;
    void CountLast();
    void ShowPage();
    void ShowNextItem(size_t index);
    void OnPageTaken();
    engine::Sequence FlyPage();

    engine::Ref<engine::Object> _keys, _hearts;  // the counters to which keys and lives fly
    engine::Ref<engine::Object> _livesCounter;   // the counter of lives, which is there only if lives come

    std::vector<game::player::DropItem> _allDrops;  // the things that are still to be taken
    std::optional<int> _transactionId;
    std::vector<engine::Ref<RewardDropGroup>> _items;  // the things on this page
    core::Action _onDone;
    engine::Tween _sequence, _flight;
    Subscription _itemShown;
};

RewardGetOverlay& ShowRewardGetOverlay(const game::player::Drops& drops, std::optional<int> transactionId,
                                       core::Action onDone, const std::string& name = "AllGoalCompleteOverlay");
RewardGetOverlay& ShowZoneRewardGetOverlay(const std::string& zoneTitle, const game::player::Drops& drops,
                                           int transactionId, core::Action onDone);

}  // namespace ui
