#pragma once
#include "base/Ordered.h"
#include "game/map/Pillow.h"
#include "game/map/Statue.h"

namespace game::map {

// The nodes and statues of the part of the map that is shown. They are made on the objects that its template has for
// them: levels by their number, statues in the order of their table.
class MapClickableItemsManager {
public:
    MapClickableItemsManager(engine::Object& location, const library::ZoneLibItem& zone);

    Pillow* GetPillowByLevel(int levelId) const;  // the level's node; null if this part of the map has none
    Statue* GetStatueById(int statueId) const;
    Pillow* LastUnlockedPillow() const;
    Pillow* LastPlayedPillow() const;

    void ShowItems();
    void UpdateItems();
    void LockItemsWithExcept(const MapClickableItem* excepted);  // locks all items but one; null: all of them
    void UnlockAllItems();

private:
    template <class F>
    void Each(F visit) const;

    OrderedMap<int, engine::Ref<Pillow>> _pillows;  // the nodes by the ids of their levels
    OrderedMap<int, engine::Ref<Statue>> _statues;
};

}  // namespace game::map
