#pragma once
#include "engine/canvas/Label.h"
#include "engine/scene/Template.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/rewards/DailyWindowItem.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/OnScreen.h"

namespace ui {

// Knows for both twins of the daily bonus whether something runs that a tap must not disturb. If the screen turns all
// the same, what runs has ended.
class DailyBaseWindow final : public OrientableWindow {
public:
    bool AnimComplete = false;
    void LockOrientation();
    void UnlockOrientation();
    bool isTaken = false;       // whether today's reward is the player's already, and only has to fly to the counters
    bool isAdvertTold = false;  // whether analytics knows that there is an advert

private:
    void PerformOpened() override;
    void ShowAfterOrientation() override;
    void ClearOnDestroy() override;
    bool _isLocking = false;
};

// The week's rewards, a card each. Today's is taken, alone or together with that of an advert, and flies to its
// counters.
class DailyWindow final : public Window {
public:
    OnScreen<DailyWindow> onScreen{this};
    Event<> TakeDropEvent;  // told when today's things begin to fly to their counters

    SimpleTextButton& TakeButton() const { return *_takeBtn; }
    SimpleTextButton& TakeWithBonusButton() const { return *_takeWithBonusBtn; }
    engine::Object& GetBackground() const { return *_background; }
    bool CanBeTaken() { return Base().AnimComplete && !Base().isTaken; }  // whether the buttons react

    void OpenTodaysCard();
    void ShowOpenCard();  // shows today's card open, without motion

    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    DailyBaseWindow& Base() { return static_cast<DailyBaseWindow&>(Root()); }
    DailyWindowItem& TodaysCard() const { return *_dayItems.at(_currentDayIndex); }
    void OfferAdvert();
    void Take(bool withBonus);
    void TakeWithBonus();
    void ShowTakeDropAnimation(const std::vector<game::player::DropItem>& today,
                               const std::vector<game::player::DropItem>& bonus);
    engine::Object& CounterOf(const game::player::DropItem& item) const;
    void Fly(engine::Sequence& flights, const game::player::DropItem& item, size_t cardPicture, float start);

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<SimpleTextButton> _takeBtn, _takeWithBonusBtn;
    std::vector<engine::Ref<DailyWindowItem>> _dayItems;
    std::shared_ptr<const engine::Template> _flyItem;
    // The panels where keys, lives and all other things land.
    engine::Ref<engine::Object> _hardPanel, _livesPanel, _gamePanel;
    engine::Ref<engine::Object> _background;

    size_t _currentDayIndex = 0;
    engine::Tween _flights;
};

void OpenDailyWindow(core::Action onClosed = {}, bool useQueue = true);

}  // namespace ui
