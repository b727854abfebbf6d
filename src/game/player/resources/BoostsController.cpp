/*
 * Keeps one record for each booster id with its count in the player's document. Changes find the
 * record or add it, then tell the listeners; Init turns leftover shovels into mauls once
 * ReloadData has set the document.
 */
#include "game/player/resources/BoostsController.h"

#include "game/library/shop/BoostLibrary.h"
#include "game/player/document/PlayerData.h"

namespace game::player {

// The pointer goes stale when the list grows.
BoostItem* BoostsController::Find(int boostID) const {
    auto found = std::ranges::find(_boostData->boosts, boostID, &BoostItem::id);
    return found == _boostData->boosts.end() ? nullptr : &*found;
}

void BoostsController::ChangeBoostData(int boostID, int delta, bool sendAction) {
    if (BoostItem* item = Find(boostID))
        item->count = std::max(0, Within32Bits(int64_t{item->count} + delta));
    else
        _boostData->boosts.push_back({boostID, delta});
    DispatchInternalDataChanged();
    if (sendAction) OnCountChanged(boostID);
}

int BoostsController::GetBoostCount(int boostID) const {
    const BoostItem* item = Find(boostID);
    return item ? item->count : 0;
}

int BoostsController::GetTotalBoostsCount() const { return _boostData->TotalCount(); }

void BoostsController::ReloadData(PlayerData& newData) { _boostData = &newData.boostData; }

void BoostsController::ConvertShovelsToMauls() {
    using library::BoostLibrary;
    BoostItem* shovels = Find(BoostLibrary::ID_SHOVEL);
    if (!shovels || shovels->count == 0) return;
    // Emptied before the list may grow below, which could leave the pointer to the shovels
    // dangling.
    const int count = std::exchange(shovels->count, 0);
    if (BoostItem* mauls = Find(BoostLibrary::ID_MAUL))
        mauls->count = Within32Bits(int64_t{mauls->count} + count);
    else
        _boostData->boosts.push_back({BoostLibrary::ID_MAUL, count});
}

}  // namespace game::player
