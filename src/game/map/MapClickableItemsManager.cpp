/*
 * Puts nodes and statues on the objects that a part's template holds for them, and passes calls on
 * to all of them. Both kinds are kept by id, so that a level or a statue leads to its item. The
 * constructor shows them at once; playing what has changed is left to UpdateItems.
 */
#include "game/map/MapClickableItemsManager.h"

#include <algorithm>

#include "game/library/map/ZoneLibrary.h"

namespace game::map {

// The order matters, since the constructor pairs levels with places by index. Levels that aren't
// usual are left out, or they would shift all later ones.
static std::vector<library::Row<library::LevelLibItem>> LevelsOfMap(const library::ZoneLibItem& zone) {
    std::vector<library::Row<library::LevelLibItem>> levels;
    for (int id : library::ZoneLibrary::Instance()->GetAllLevelsInMapByZone(zone))
        if (auto level = library::LevelLibrary::Instance()->GetItem(id); level && level->IsUsual())
            levels.push_back(level);
    std::ranges::sort(levels, {}, [](auto& level) { return level->pointId; });
    return levels;
}

MapClickableItemsManager::MapClickableItemsManager(engine::Object& location, const library::ZoneLibItem& zone) {
    const auto assets = std::make_shared<const PillowAssets>();
    const auto levels = LevelsOfMap(zone);
    const auto& places = location.Find("PillowsAndBonus/Pillows")->Children();
    // The shorter list decides: with 20 places and 18 levels, the last two places get no node.
    for (size_t i = 0; i < std::min(places.size(), levels.size()); ++i) {
        Pillow& pillow = places[i]->Add<Pillow>();
        pillow.Load(assets, levels[i]);
        _pillows[levels[i]->id] = &pillow;
    }
    // A part may have no statues at all; the nodes stand without them.
    if (const engine::Object* relics = location.Find("Relics")) {
        const auto statues = library::StatueLibrary::Instance()->GetAllInMap(zone);
        for (size_t i = 0; i < std::min(relics->Children().size(), statues.size()); ++i) {
            Statue& statue = relics->Children()[i]->Add<Statue>();
            statue.Load(statues[i]);
            _statues[statues[i]->id] = &statue;
        }
    }
    ShowItems();
}

// Nodes come before statues in each round.
template <class F>
void MapClickableItemsManager::Each(F visit) const {
    for (auto& [id, pillow] : _pillows) visit(*pillow);
    for (auto& [id, statue] : _statues) visit(*statue);
}

Pillow* MapClickableItemsManager::GetPillowByLevel(int levelId) const {
    const auto* pillow = _pillows.Get(levelId);
    return pillow ? pillow->Get() : nullptr;
}
Statue* MapClickableItemsManager::GetStatueById(int statueId) const {
    const auto* statue = _statues.Get(statueId);
    return statue ? statue->Get() : nullptr;
}

Pillow* MapClickableItemsManager::LastUnlockedPillow() const {
    for (auto& [id, pillow] : _pillows)
        if (pillow->IsLastUnlockedLevel()) return pillow.Get();
    return nullptr;
}
Pillow* MapClickableItemsManager::LastPlayedPillow() const {
    for (auto& [id, pillow] : _pillows)
        if (pillow->IsLastPlayedLevel()) return pillow.Get();
    return nullptr;
}

void MapClickableItemsManager::ShowItems() {
    Each([](MapClickableItem& item) { item.Show(); });
}
void MapClickableItemsManager::UpdateItems() {
    Each([](MapClickableItem& item) { item.OnUpdate(); });
}
void MapClickableItemsManager::LockItemsWithExcept(const MapClickableItem* excepted) {
    // Also unlocks the excepted one if it was locked before. Null equals no item's address, so
    // then all are locked.
    Each([excepted](MapClickableItem& item) { item.Lock(&item != excepted); });
}
void MapClickableItemsManager::UnlockAllItems() {
    Each([](MapClickableItem& item) { item.Lock(false); });
}

}  // namespace game::map
