/*
 * Records which statues are collected and which rewards are taken, and picks the one for the
 * panel. LevelController calls Collect after a bonus win, and Collect asks it in turn whether all
 * the statue's levels are complete. The panel's choice is worked out in Init and again whenever
 * this data or the current level changes, so Player's level controller must be ready before Init.
 */
#include "game/player/progress/StatuesController.h"

#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace game::player {

const StatueItem* StatuesController::Find(int id) const {
    auto found = std::ranges::find(_statuesData->statues, id, &StatueItem::id);
    return found == _statuesData->statues.end() ? nullptr : &*found;
}

// Adds an empty record for a statue not met before. The reference holds only until the list grows
// again, so don't keep it across another call.
StatueItem& StatuesController::ItemOf(int id) {
    if (auto* item = Find(id)) return const_cast<StatueItem&>(*item);
    return _statuesData->statues.emplace_back(StatueItem{.id = id});
}

bool StatuesController::IsCollected(int id) const {
    auto* item = Find(id);
    return item && item->isCollected;
}
bool StatuesController::IsDropGot(int id) const {
    auto* item = Find(id);
    return item && item->isDropGot;
}

void StatuesController::Collect(int id) {
    const auto statue = library::StatueLibrary::Instance()->GetItem(id);
    const bool isComplete = statue && std::ranges::all_of(statue->levels, [](int level) {
                                return Player::Instance()->Levels()->IsComplete(level);
                            });
    if (isComplete)
        services::GameAnalyticsController::LogEvent(
            services::StatuesMetaData({.status = "unlock", .statue = static_cast<uint32_t>(id)}));
    // Once collected, a statue stays so, even if its row later lists a level that isn't won. The
    // record is made and the event told for an incomplete statue too.
    ItemOf(id).isCollected |= isComplete;
    DispatchInternalDataChanged();
    OnCollected();
}

void StatuesController::ApplyDrop(int id) {
    StatueItem& item = ItemOf(id);
    // Sets both flags, since IsPending needs both before the panel lets a statue go.
    item.isCollected = item.isDropGot = true;
    DispatchInternalDataChanged();
    OnDropGot();
}

bool StatuesController::CheckAvailableStatue(const StatueLibItem& libItem) const {
    // The first level stands for the statue; the check for an empty list must come first, as
    // front() needs an element.
    return !libItem.levels.empty() && Player::Instance()->Levels()->IsAvailable(libItem.levels.front());
}

// The furthest one that can be had, while something of it is still to come; else the first of which that holds. What
// lies beyond one that can't be had yet doesn't count.
void StatuesController::UpdateStatuePanelState() {
    library::Row<StatueLibItem> latest, choice;
    for (auto& statue : library::StatueLibrary::Instance()->EnumerateItems()) {
        const bool isAvailable = CheckAvailableStatue(*statue);
        // Set before the skip below, so it goes on moving after a choice is found. With A
        // finished, B pending and C available, the choice is B and the latest is C; C wins if it
        // is pending, else B stays.
        if (isAvailable) latest = statue;
        if (choice || !IsPending(statue->id)) continue;
        if (!isAvailable) break;
        choice = statue;
    }
    if (latest && IsPending(latest->id)) choice = latest;
    _availableNonCollectedItem = choice;
    OnStatuePanelStateChanged(choice != nullptr);
}

void StatuesController::ReloadData(PlayerData& newData) { _statuesData = &newData.statuesData; }

void StatuesController::Init() {
    UpdateStatuePanelState();
    _listeners += OnInternalDataChanged.Add([this] { UpdateStatuePanelState(); });
    // Availability depends on the levels' data, whose changes this controller's own event doesn't
    // report.
    _listeners += Player::Instance()->Levels()->OnCurrentLevelChanged.Add([this] { UpdateStatuePanelState(); });
}

}  // namespace game::player
