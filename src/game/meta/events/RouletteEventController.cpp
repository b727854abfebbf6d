/*
 * Keeps the state of a wheel run in the player's save and draws what its reels bring. DrawSpin
 * fixes a result from the save and the reward tables, and PickupBonus later moves the save on, so
 * between the two the same spin is still due. Both read _derivedSaveItem, which ReloadData sets
 * and Clear takes away; Init writes to it and therefore has to come after ReloadData. A reward
 * that Purchases asks for goes through GetDropForPendingPurchase and leaves the save as it is.
 */
#include "game/meta/events/RouletteEventController.h"

#include <algorithm>

#include "game/meta/purchases/Purchases.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"

namespace game::meta {

using library::FreeSpinLibrary;
using library::PaidSpinLibItem;
using library::PaidSpinLibrary;
using library::PickedDrop;
using library::Row;
using shared::DropData;

void RouletteEventController::ReloadData(player::PlayerData& newData) {
    _derivedSaveItem = &newData.roulleteEventItem;
    Bind(newData.roulleteEventItem);
}

void RouletteEventController::Clear() {
    _derivedSaveItem = nullptr;
    EventController::Clear();
}

void RouletteEventController::Init() {
    EventController::Init();
    // The index decides how many reels DrawSpin fills, and TableOf uses the reel as a place among
    // four items. A saved 0 becomes 1 and a saved 7 becomes 4, so the lookup stays inside the
    // list.
    _derivedSaveItem->paidSpinIndex = std::clamp(_derivedSaveItem->paidSpinIndex, 1, PAID_SPINS);
    auto* purchases = Purchases::Instance();
    if (!purchases) return;
    const auto reward = [this](const library::BankLibItem& item) {
        return player::Drops(GetDropForPendingPurchase(item));
    };
    purchases->Tell(shared::BankType::DailySpin, {.reward = reward, .isThere = [this](auto&) { return HasReels(); }});
}

void RouletteEventController::SetFirstOpenWindowIsExist() {
    _derivedSaveItem->isFirstOpenWindowExist = true;
    SaveState();
    DispatchInternalDataChanged();
}

// ---- When it runs

bool RouletteEventController::HasIteration() const {
    // A negative pause in either field means that the event does not come again; Cooldown then
    // answers 0.
    return LibItem() && LibItem()->event.iterationFail >= 0 && LibItem()->event.iterationPaying >= 0;
}

bool RouletteEventController::IsReadyToShow() const { return IsActive() && HasReels(); }

bool RouletteEventController::HasReels() const {
    const auto isKnown = [](const auto& reward) { return player::Drops::AreKnown(reward.drop); };
    // Five reels are checked, 0 for the free spin and 1 to 4 for the paid ones. One missing table,
    // empty table or unknown reward is enough to hold the whole event back.
    for (int reel = 0; reel <= PAID_SPINS; ++reel)
        if (const auto table = TableOf(reel);
            !table || table->rewards.empty() || !std::ranges::all_of(table->rewards, isKnown))
            return false;
    return true;
}

int RouletteEventController::Cooldown() const {
    if (!HasIteration()) return 0;
    // The pause after a run depends on whether a paid spin was picked up in it: PickupBonus sets
    // endBuyPaying, and ResetSaveData takes it back.
    const bool hasPaid = _derivedSaveItem && _derivedSaveItem->endBuyPaying;
    return hasPaid ? LibItem()->event.iterationPaying : LibItem()->event.iterationFail;
}

bool RouletteEventController::TurnOnEvent() {
    const bool isOn = EventController::TurnOnEvent();
    if (isOn) DispatchInternalDataChanged();
    return isOn;
}

void RouletteEventController::TurnOffEvent() {
    EventController::TurnOffEvent();
    DispatchInternalDataChanged();
}

void RouletteEventController::ResetSaveData() {
    _derivedSaveItem->endBuyPaying = false;
    _derivedSaveItem->isFreeSpinAvailable = true;
    _derivedSaveItem->paidSpinIndex = 1;
    EventController::ResetSaveData();
}

// ---- Its spins

Row<library::FreeSpinLibItem> RouletteEventController::GetFreeSpinItem() const {
    return LibItem() ? FreeSpinLibrary::Instance()->GetItem(LibItem()->event.spins.freeSpin) : nullptr;
}

std::vector<Row<PaidSpinLibItem>> RouletteEventController::GetPaidSpinItems() const {
    // The list has four entries even without a library item, then all null, because TableOf
    // indexes it without asking for its size.
    if (!LibItem()) return std::vector<Row<PaidSpinLibItem>>(PAID_SPINS);
    const library::PaidSpin& ids = LibItem()->event.spins.paidSpin;
    std::vector<Row<PaidSpinLibItem>> items;
    for (int id : {ids.twoColumns, ids.threeColumns, ids.fourColumns, ids.fiveColumns})
        items.push_back(PaidSpinLibrary::Instance()->GetItem(id));
    return items;
}

Row<library::BaseSpinLibItem> RouletteEventController::TableOf(int reel) const {
    if (reel == 0) return GetFreeSpinItem();
    return GetPaidSpinItems()[static_cast<size_t>(reel - 1)];
}

PickedDrop RouletteEventController::DrawReel(int reel) const {
    const auto table = TableOf(reel);
    if (!table || table->rewards.empty()) return {};
    const PickedDrop drawn = table->GetDropDataByWeight();
    // A negative index means that the draw chose nothing; the last reward of the table stands in,
    // and the -1 is kept to tell the window so.
    return drawn.index < 0 ? PickedDrop{table->rewards.back().drop, -1} : drawn;
}

static std::vector<DropData> MergedRewards(const std::vector<PickedDrop>& reels) {
    std::vector<std::vector<DropData>> drops;
    for (const PickedDrop& reel : reels) drops.push_back(reel.drop);
    return DropData::MergeDropDatas(drops);
}

// Needs the save and a library item. Nothing is written here: the spin counts only when
// PickupBonus gets it back, and it carries the run's number for that.
RouletteEventController::Spin RouletteEventController::DrawSpin(bool forTutorial) const {
    Spin spin{.isFree = IsFreeSpinAvailable(), .iteration = _derivedSaveItem->beginEventDateLastIteration};
    // Reel 0 turns in each spin. The free spin stops there, while paid index 2 gives last = 2 and
    // so the three reels 0, 1 and 2.
    const int last = spin.isFree ? 0 : PaidSpinIndex();
    for (int reel = 0; reel <= last; ++reel) spin.reels.push_back(DrawReel(reel));
    const library::EventData& event = LibItem()->event;
    const auto& taught = spin.isFree ? event.firstSpinDrop : event.secondSpinDrop;
    // The tutorial sets the newest reel only, and only for the free spin (last = 0) or the first
    // paid one (last = 1). This has to come before the merge, or the reward would differ from what
    // the reels show.
    if (forTutorial && last < 2 && player::Drops::AreKnown(taught)) spin.reels.back() = {taught, -1};
    spin.reward = MergedRewards(spin.reels);
    return spin;
}

// If its run has ended since then, the next one keeps all its spins.
void RouletteEventController::PickupBonus(const Spin& spin) {
    if (!_derivedSaveItem || !_derivedSaveItem->isActiveState ||
        spin.iteration != _derivedSaveItem->beginEventDateLastIteration)
        return;
    if (spin.isFree) {
        _derivedSaveItem->isFreeSpinAvailable = false;
    } else if (PaidSpinIndex() == PAID_SPINS) {
        // The fourth paid spin ends the run here, so the index never grows beyond PAID_SPINS.
        return ForceDeactivation();
    } else {
        ++_derivedSaveItem->paidSpinIndex;
        _derivedSaveItem->endBuyPaying = true;
    }
    SaveState();
    DispatchInternalDataChanged();
}

// It was paid when nobody could spin: the run goes on as it was.
std::vector<DropData> RouletteEventController::GetDropForPendingPurchase(const library::BankLibItem& bankItem) const {
    const auto items = GetPaidSpinItems();
    const auto sold = std::ranges::find_if(
        items, [&](const Row<PaidSpinLibItem>& item) { return item && item->bankId == bankItem.id; });
    // The place of the sold item gives the number of reels: the second item has place 1, so last =
    // 2 and three reels are drawn. If no item has this bank id, the place is 4, and min keeps last
    // at 4, which draws all five reels.
    const int last = std::min(static_cast<int>(sold - items.begin()) + 1, PAID_SPINS);
    std::vector<PickedDrop> reels;
    for (int reel = 0; reel <= last; ++reel) reels.push_back(DrawReel(reel));
    return MergedRewards(reels);
}

}  // namespace game::meta
