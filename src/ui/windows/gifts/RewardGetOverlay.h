#pragma once
#include <optional>

#include "engine/scene/Template.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/rewards/DropGroup.h"
#include "ui/framework/Overlay.h"

namespace ui {

// Hands a reward over: its things come one by one, and fly to the counters when the player takes them. More than fit on
// the screen come page by page. It has counters of its own, in front of the darkness; where those of the map are behind
// it, it goes at the tap, and things fly there.
class RewardGetOverlay : public Overlay {
public:
    RewardGetOverlay() { CanCloseByHider = false; }  // a tap beside its content takes the first page

    // With the number of a transaction the reward is the player's already; else it becomes so when it is taken.
    void Load(const game::player::Drops& drops, std::optional<int> transactionId, core::Action onDone);
    void SetTexts(const std::string& title, const std::string& description, const std::string& button);
    void Hide() override;
    void Fields(engine::FieldList& list) override;

protected:
    void AttachListeners() override;
    void AnimateShowChildren() override;
    void AnimateHideChildren() override;
    void ClearAnimation() override;
    // Brings a thing, which raises OnShow once it is there.
    virtual void BringItem(RewardDropGroup& item) { item.Show(); }
    virtual void OnGetDropClick();
    virtual size_t PageSize() const { return 8; }
    virtual bool GoesAtTap() const;  // whether it goes as soon as all is taken, or once that has landed
    // Shows what is still to be taken. Title and button come after so many seconds, then the things.
    void ShowPage(float titleDelay = 0, float buttonDelay = 0);
    void HideContent();           // hides title and button until a page is shown
    void HoldScreen(bool holds);  // keeps the screen from turning until the overlay goes

    // Lets things fly to the counters of this overlay, or to those of the map.
    engine::Sequence Fly(const game::player::Drops& drops, const std::vector<engine::Vec3>& from, int transactionId,
                         bool toMap = false);

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<SimpleTextButton> _closeBtn;
    engine::Ref<engine::Object> _dropsPlace;
    std::shared_ptr<const engine::Template> _dropItem;

private:
    void Created() override;
    void CountLast();
    void ShowNextItem(size_t index);
    void OnPageTaken();
    void TellDone();
    engine::Sequence FlyPage(bool toMap);

    engine::Ref<engine::Object> _keys, _hearts;  // the counters to which keys and lives fly
    engine::Ref<engine::Object> _livesCounter;   // the counter of lives, which is there only if lives come

    std::vector<game::player::DropItem> _allDrops;  // the things that are still to be taken
    std::optional<int> _transactionId;
    std::vector<engine::Ref<RewardDropGroup>> _items;  // the things on this page
    core::Action _onDone;
    engine::Ref<engine::OpacityGroup> _group;
    engine::Tween _sequence, _flight, _fade, _leave;
    Subscription _itemShown, _tapsBeside;
    bool _holdsScreen = false;
};

RewardGetOverlay& ShowRewardGetOverlay(const game::player::Drops& drops, std::optional<int> transactionId,
                                       core::Action onDone, const std::string& name = "AllGoalCompleteOverlay");
RewardGetOverlay& ShowZoneRewardGetOverlay(const std::string& zoneTitle, const game::player::Drops& drops,
                                           int transactionId, core::Action onDone);

}  // namespace ui
