#pragma once
#include <optional>

#include "engine/canvas/Label.h"
#include "engine/scene/Template.h"
#include "game/library/rewards/RewardLibrary.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/rewards/DropGroup.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Hands over what wasn't won in the game. However the player closes it, the reward is taken, and flies to its counters.
class AdminDropWindow final : public Window {
public:
    // What is given, once for both twins.
    struct Gift {
        game::player::Drops drops;
        // Makes the gift the player's if it isn't yet, and gives the number of its transaction.
        std::function<int()> take;
        bool isTaken = false;
    };
    struct AdminDropWindowArgs final : IWindowArgs {
        std::string Title, Description;
        std::shared_ptr<Gift> gift;
    };

    void Load(const IWindowArgs& args) override;
    void Close() override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<SimpleTextButton> _takeBtn;
    engine::Ref<engine::Object> _dropLayout;
    std::shared_ptr<const engine::Template> _rewardDropItem;

    std::shared_ptr<Gift> _gift;
    std::vector<engine::Ref<DropGroup>> _items;
};

// With the number of a transaction the reward is the player's already, and counted also if the window ends with the
// map; else it becomes so when it is taken.
void OpenAdminDropWindow(const std::string& title, const std::string& text, const game::player::Drops& drops,
                         std::optional<int> transaction, core::Action onClosed);

// A gift of the tables, which each player gets once.
void OpenRewardWindow(const game::library::RewardLibItem& reward, core::Action onClosed);

}  // namespace ui
