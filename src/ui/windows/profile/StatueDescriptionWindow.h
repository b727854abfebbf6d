#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "engine/scene/Template.h"
#include "game/library/map/StatueLibrary.h"
#include "game/player/rewards/Drops.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/OnScreen.h"

namespace ui {

// A statue and its story.
class StatueDescriptionNoRewardsWindow : public Window {
public:
    struct StatueDescriptionNoRewardsWindowArgs : IWindowArgs {
        game::library::Row<game::library::StatueLibItem> LibItem;
    };
    void Load(const IWindowArgs& args) override;
    int StatueId() const { return _libItem->id; }
    void Fields(engine::FieldList& list) override;

protected:
    game::library::Row<game::library::StatueLibItem> _libItem;
    engine::Ref<engine::Label> _description;
    engine::Ref<engine::Picture> _icoGlow, _ico;

private:
    engine::Ref<engine::Label> _title;
};

// With what it gives, and the way to the next of the levels that free it. Free, it hands its reward over, once.
class StatueDescriptionWindow final : public StatueDescriptionNoRewardsWindow {
public:
    struct StatueDescriptionWindowArgs final : StatueDescriptionNoRewardsWindowArgs {
        core::Action OnTryLevelPlay;  // called when the player goes to a level: whatever else is open should close
    };
    OnScreen<StatueDescriptionWindow> onScreen{this};

    void Load(const IWindowArgs& args) override;
    SimpleTextButton& GetUncharmButton() const { return *_uncharmBtn; }
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void SetState();
    void FindBonusLevel();
    // Otherwise the statue keeps its reward for a later version of the game.
    bool HasKnownReward() const { return game::player::Drops::AreKnown(_libItem->drop); }
    void ShowRewards();
    void AddReward(const game::player::DropItem& drop);
    void OnGetBtnClick();
    void OnUncharmBtnClick();

    engine::Ref<SimpleTextButton> _getBtn, _uncharmBtn;
    engine::Ref<engine::Label> _help;
    engine::Ref<engine::Object> _dropsPlace;
    std::shared_ptr<const engine::Template> _dropItem;
    int _dropCount = 0;
    core::Action _onTryLevelPlay;
    std::vector<int> _nonCompletedLevels;
    int _bonusLevel = 0;  // the statue's level that is to be played next; 0: none can be played yet
};

// `place` says whence it was opened.
StatueDescriptionWindow& OpenStatueDescriptionWindow(const game::library::Row<game::library::StatueLibItem>& statue,
                                                     const std::string& place, bool useQueue = true,
                                                     engine::Object* opener = nullptr,
                                                     std::function<void(bool gotDrop)> closeCallback = {},
                                                     core::Action onTryLevelPlay = {});
StatueDescriptionNoRewardsWindow& OpenStatueDescriptionNoRewardsWindow(
    const game::library::Row<game::library::StatueLibItem>& statue, const std::string& place, bool useQueue = true,
    engine::Object* opener = nullptr);

}  // namespace ui
