#pragma once
#include "engine/canvas/Label.h"
#include "game/library/map/StatueLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "ui/components/IconButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/InfiniteScroll.h"

namespace ui {

class StatuesWindow;

// A statue in the list of all, with the place where it stands.
class StatueItem final : public engine::Component {
public:
    void Load(StatuesWindow& window, const game::library::Row<game::library::StatueLibItem>& statue);
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void Disabled() override { HideHint(); }
    void View();
    void HideHint();

    engine::Ref<engine::Label> _statueLabel, _levelLabel, _starsCount;
    engine::Ref<engine::Picture> _statueIco;
    engine::Ref<IconButton> _viewBtn;
    engine::SpritePtr _greenBtnSprite, _grayBtnSprite;
    engine::Ref<engine::Object> _hintPoint;
    engine::Ref<StatuesWindow> _window;
    game::library::Row<game::library::StatueLibItem> _statueLibItem;
    bool _hasHint = false;
};

// The player's collection, and what is still to be found.
class StatuesWindow final : public Window {
public:
    struct StatuesWindowArgs final : IWindowArgs {
        // Called when the player goes to a statue's level: whatever else is open should close.
        core::Action OnTryLevelPlay;
    };
    void Load(const IWindowArgs& args) override;
    void PlayLevel();
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void BeginShow() override;

    engine::Ref<engine::Label> _title;
    engine::Ref<InfiniteScroll> _scrollRect;
    game::library::StatueLibrary::Items _statues;
    core::Action _onTryLevelPlay;
};

StatuesWindow& OpenStatuesWindow(bool useQueue = true, engine::Object* opener = nullptr,
                                 core::Action onTryLevelPlay = {});

// Statues that have levels on the map, by their ids.
game::library::StatueLibrary::Items StatuesToShow();
// The zone with that statue, or null.
game::library::Row<game::library::ZoneLibItem> ZoneOfStatue(const game::library::StatueLibItem& statue);

}  // namespace ui
