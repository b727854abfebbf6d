#pragma once
#include <vector>

#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "game/library/shop/BoostLibrary.h"
#include "ui/framework/BaseButton.h"

namespace app {

// A booster in the player's hand: a tap takes it, and another one puts it back. What there is none of is for sale.
class BoostSlot final : public ui::BaseButton {
public:
    void Load(int boostId);  // the board's number
    void Refresh();
    void Fields(engine::FieldList& list) override;

private:
    void PerformOnClick() override;
    int Count() const;

    engine::Ref<engine::Picture> _icon;
    engine::Ref<engine::Label> _count;
    engine::Ref<engine::Object> _chosen, _plus;
    int _boostId = 0;
    game::library::Row<game::library::BoostLibItem> _boost;
};

// The boosters that are used during a level. It stands in for the panel of that name.
class BoostBar final : public engine::Component {
public:
    void Load();  // for the round that is on the board now
    void Clear() { _changes.clear(); }
    void Fields(engine::FieldList& list) override;

private:
    void Refresh();

    std::vector<engine::Ref<BoostSlot>> _slots;
    Subscriptions _changes;
};

// The player pays with each booster that has done its work.
[[nodiscard]] Subscription ChargeBoosts();

}  // namespace app
