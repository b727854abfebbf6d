#pragma once
#include "engine/canvas/Label.h"
#include "game/library/map/ZoneLibrary.h"
#include "ui/components/SubPanel.h"
#include "ui/framework/InfiniteScroll.h"

namespace ui {

class Navigator;

// A place of the map: what it is called, its levels, the stars that the player has won there, and its statue.
class NavigatorItem final : public engine::Component {
public:
    void Load(Navigator& navigator, const game::library::Row<game::library::ZoneLibItem>& zone);
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void SetText() const;
    void SetSprite() const;

    engine::Ref<engine::Label> _order, _levels, _mapLabel, _starsCount;
    engine::Ref<engine::Picture> _statue;
    engine::SpritePtr _lockedStatueIco;
    // Buttons that lead to the place; the second one is there only where the place is open.
    engine::Ref<IconButton> _goButton, _comicsButton;
    engine::Ref<engine::OpacityGroup> _opacityGroup;
    engine::Ref<Navigator> _navigator;
    game::library::Row<game::library::ZoneLibItem> _libItem;
};

// All places that the player has reached, the newest first, and the next one if the game has it already. A tap leads
// there.
class Navigator final : public SubPanel {
public:
    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void ChangeZone(const game::library::Row<game::library::ZoneLibItem>& zone);
    void Fields(engine::FieldList& list) override;

private:
    void PrepareZones();

    engine::Ref<engine::Label> _title;
    engine::Ref<InfiniteScroll> _scroll;
    std::vector<game::library::Row<game::library::ZoneLibItem>> _zones;
};

}  // namespace ui
