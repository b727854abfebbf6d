/*
 * Keeps the document's records of purchases, special offers and shows per range of levels
 * consistent when they are read or changed. Purchases enter through AddItem, which refuses repeats
 * and renews the totals. The counters of an offer's items go through FindState when they are read
 * and through StateOf when they are changed, so only a change creates a record. Records lie in
 * plain lists and are found by a linear search, where the first match counts.
 */
#include "game/player/document/OfferData.h"

#include <cmath>
#include <numeric>

#include "base/Log.h"

namespace game::player {

// A repeated purchase leaves everything as it was. Otherwise the totals are made anew from all
// items, so they can't drift away from the list.
bool BillingData::AddItem(const BillingItem& item) {
    if (std::ranges::any_of(items, [&](auto& known) { return known.IsSamePurchase(item); })) return false;
    items.push_back(item);
    const double sum =
        std::accumulate(items.begin(), items.end(), 0.0, [](double all, auto& i) { return all + i.price; });
    // Rounding to hundredths removes the noise of binary fractions: 0.1 + 0.2 is stored as 0.3.
    paid = std::nearbyint(sum * 100) / 100;  // halves go to the even neighbour
    // The maximum of an empty list is undefined; the push_back above rules that out.
    max = std::ranges::max(items, {}, &BillingItem::price).price;
    count = static_cast<int>(items.size());
    return true;
}

static const ItemState* FindState(const std::vector<ItemState>& states, int itemId) {
    auto found = std::ranges::find(states, itemId, &ItemState::itemId);
    return found == states.end() ? nullptr : &*found;
}
// The reference points into the vector and may dangle once another record is added. The const_cast
// is allowed because the list itself isn't const here.
static ItemState& StateOf(std::vector<ItemState>& states, int itemId) {
    if (auto* state = FindState(states, itemId)) return const_cast<ItemState&>(*state);
    return states.emplace_back(ItemState{.itemId = itemId});
}
static int ItemState::*FieldOf(SpecialOfferItem::CounterType counterType) {
    switch (counterType) {
        case SpecialOfferItem::CounterType::Buy: return &ItemState::buyCount;
        case SpecialOfferItem::CounterType::Show: return &ItemState::showCount;
    }
    throw std::invalid_argument("invalid counter type");
}

int SpecialOfferItem::GetItemBuyOrShowCount(const std::vector<ItemState>& sourceList, int itemId,
                                            CounterType counterType) {
    const auto field = FieldOf(counterType);
    auto* state = FindState(sourceList, itemId);
    return state ? state->*field : 0;
}

// With 3 purchases, 2 of them in offers that were bought out, both modes say true. With 2 and 2,
// only the mode without fullBuyCount does.
bool SpecialOfferItem::TestItemBought(const std::vector<ItemState>& sourceList, int itemId, bool useFullBuyCount) {
    auto* state = FindState(sourceList, itemId);
    return state && state->buyCount > (useFullBuyCount ? state->fullBuyCount : 0);
}

int SpecialOfferItem::ChangeItemBuyOrShowCount(std::vector<ItemState>& destList, int itemId, CounterType counterType,
                                               int count, bool deltaMode) {
    // Comes before StateOf, so that an invalid counter type throws before a record is added.
    const auto field = FieldOf(counterType);
    int& counter = StateOf(destList, itemId).*field;
    // From 5, a count of 2 gives 7 in delta mode and 2 otherwise. Nothing stops a negative delta
    // from going below zero.
    return counter = count + (deltaMode ? counter : 0);
}

// Forgets the purchases beyond those of bought-out offers: 5 with a fullBuyCount of 3 becomes 3. A
// missing record is added with 0.
void SpecialOfferItem::ChangeItemBuyCountToFull(std::vector<ItemState>& destList, int itemId) {
    ItemState& state = StateOf(destList, itemId);
    state.buyCount = state.fullBuyCount;
}

void SpecialOfferItem::ChangeItemFullBuyCount(std::vector<ItemState>& destList, int itemId, int count, bool deltaMode) {
    int& counter = StateOf(destList, itemId).fullBuyCount;
    counter = count + (deltaMode ? counter : 0);
}

void Read(const Json& from, SpecialOffers& to) {
    std::vector<SpecialOfferItem> offers;
    json::Read(from, offers);
    to.assign(offers.begin(), offers.end());
}
Json Write(const SpecialOffers& from) { return json::Write(std::vector<SpecialOfferItem>(from.begin(), from.end())); }

// The reference outlives later calls for other types, since a deque doesn't move its elements when
// one is added at the end.
SpecialOfferItem& SpecialOfferData::GetOffer(shared::BankType offerType) {
    auto found = std::ranges::find(offers, offerType, &SpecialOfferItem::type);
    return found == offers.end() ? offers.emplace_back(offerType) : *found;
}

LevelRangeShowItem* LevelRangeShowsData::Find(int bankId) {
    auto found = std::ranges::find(levelRangeShowItems, bankId, &LevelRangeShowItem::bankId);
    return found == levelRangeShowItems.end() ? nullptr : &*found;
}

// Doesn't look for an existing entry, so call Find first: a second one for the same offer would
// never be found.
void LevelRangeShowsData::AddNewLevelRangeShowItem(int bankId, int min, int max, int shows) {
    levelRangeShowItems.push_back({bankId, shows, min, max});
}

// A new range also sets the shows back to 0. An unknown offer is logged and not added.
void LevelRangeShowsData::UpdateCurrentMinMax(int bankId, int min, int max) {
    if (auto* item = Find(bankId))
        *item = {bankId, 0, min, max};
    else
        logs::Error("LevelRangeShow item is not found for bank id: {} (UpdateCurrentMinMax)", bankId);
}

void LevelRangeShowsData::UpdateRangeShowItemShowCount(int bankId) {
    if (auto* item = Find(bankId))
        ++item->currentNumOfShows;
    else
        logs::Error("LevelRangeShow item is not found for bank id: {} (UpdateRangeShowItemShowCount)", bankId);
}

// Find isn't const, though it changes nothing, hence the cast.
int LevelRangeShowsData::GetBankShows(int bankId) const {
    auto* item = const_cast<LevelRangeShowsData*>(this)->Find(bankId);
    return item ? item->currentNumOfShows : -1;
}

}  // namespace game::player
