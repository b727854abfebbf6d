#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "engine/scene/Template.h"
#include "game/library/shop/MarketLibrary.h"
#include "game/player/rewards/Drops.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/level/OutOfMovesGoalPanel.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// One thing of a pack that is for sale.
class PackItem final : public engine::Component {
public:
    void Load(const game::player::DropItem& item, const std::string& count);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Picture> _image;
    engine::Ref<engine::Label> _count;
};

// The round has stopped, and is all but lost: what is missing, what would save it, what that costs, and what the player
// has. It asks once; then it stays until the round has taken the answer, and closes it.
class RescueWindow : public Window {
public:
    struct RescueWindowArgs : IWindowArgs {
        std::vector<match3::GoalOfLevel> Goals;  // the goals; the count of each is what is left of it
        bool DebugMode = false;                  // a developer's start: nothing is paid
        bool IsReplay = false;                   // a recorded round is played, whose answers are known
    };
    void CloseAsSoonAsPossible() { Window::Close(); }  // closes the window: the round has its answer, or has ended
    void Fields(engine::FieldList& list) override;

protected:
    void LoadRescue(const RescueWindowArgs& args, const game::player::Drops& pack, int price);
    void AttachListeners() override;
    void OnCloseClick() override;

    virtual std::string CountOf(const game::player::DropItem&) const { return {}; }
    virtual void OnBought() = 0;
    virtual void OnTooFewKeys();  // called when the player has too few keys: leads to more of them
    virtual void OnPaidLate(const game::player::Drops&) {}  // called when the player has taken what was paid late
    int BuyPrice() const { return _buyPrice; }
    bool TakesLife() const;       // whether a lost round costs a life
    virtual void OnGiveUp() = 0;  // called when the player presses the cross
    void Answered() { Root().LockInteraction(); }

    engine::Ref<engine::Label> _title, _descriptionLabel, _conditionsLabel;

private:
    void Buy();
    void FindMore();

    engine::Ref<SimpleTextButton> _buyButton;
    engine::Ref<OutOfMovesGoalPanel> _goals;
    std::shared_ptr<const engine::Template> _dropItem;
    engine::Ref<engine::Object> _dropsLayoutTransform;
    int _buyPrice = 0;
    bool _isFree = false, _isReplay = false;
};

}  // namespace ui
