/*
 * Picks, begins, tracks and closes an offer of three parts: two bank packs and one market item of
 * the same bundle. Preparation leaves a trio in _prepared, and ActivatePrepared writes its ids
 * into the saved data before the base class goes on. From then on the parts are found through
 * those ids, and purchases are counted in two sets of counters, one for packs and one for market
 * items. The purchase that completes the three closes the counts and rewrites the ids to tell
 * which part came last.
 */
#include "game/meta/offers/WithImageSpecialOfferController.h"

#include <algorithm>

#include "base/Log.h"
#include "game/player/Player.h"
#include "game/player/rewards/Drops.h"

namespace game::meta {

using library::BankLibrary;
using library::MarketLibItem;
using library::MarketLibrary;
using library::Row;
using player::Player;
using player::SpecialOfferItem;

// ---- What belongs together

std::vector<SpecialOfferController::Pack> WithImageSpecialOfferController::CurrentBankItems() const {
    std::vector<Pack> packs;
    for (int id : Data().bankIds) packs.push_back(BankLibrary::Instance()->GetItem(id));
    return packs;
}

Row<MarketLibItem> WithImageSpecialOfferController::CurrentMarketItem() const {
    return MarketLibrary::Instance()->GetItem(Data().marketId);
}

// In the order in which they make pairs.
static std::vector<SpecialOfferController::Pack> PacksForPlayer() {
    std::vector<SpecialOfferController::Pack> packs =
        BankLibrary::Instance()->GetItemsByType(WithImageSpecialOfferController::TYPE);
    // Targeting is applied before pairing, so pairs are made only of packs meant for this player.
    // The stable sort then brings a bundle's packs together and keeps their library order, which
    // decides who is first in a pair.
    std::erase_if(packs, [](auto& pack) { return !Player::Instance()->CheckTargeting(pack->targeting); });
    std::ranges::stable_sort(packs, {}, [](auto& pack) { return pack->bundle; });
    return packs;
}

SpecialOfferController::Pack WithImageSpecialOfferController::PrepareNextMainBankItemForActivation() {
    const std::vector<Pack> packs = PacksForPlayer();
    // Pairs are places 0 and 1, 2 and 3, and so on: bundles 5, 5, 7, 7 give two trios. This counts
    // on each bundle still having its packs in twos after targeting.
    for (size_t i = 0; i < packs.size(); i += 2) {
        Trio trio{.first = packs[i], .market = MarketLibrary::Instance()->GetItemByBundle(packs[i]->Bundle().get())};
        if (!trio.market) {
            // A bundle without a market item ends the whole search, while a pair that doesn't
            // match only moves it on to the next two.
            ComplainOnce("marketItem", *trio.first);
            break;
        }
        if (i + 1 == packs.size()) break;
        trio.second = packs[i + 1];
        if (trio.second->bundle != trio.first->bundle) {
            ComplainOnce("pair", *trio.first);
        } else if (IsKnown(trio) && Player::Instance()->CheckAndUpdateLevelShowRange(*trio.first) &&
                   IsWithinLimits(trio)) {
            // The first trio that passes wins. It is kept whole here, because the caller gets only
            // its first pack while ActivatePrepared needs all three ids.
            _prepared = trio;
            return trio.first;
        }
    }
    return nullptr;
}

bool WithImageSpecialOfferController::IsKnown(const Trio& trio) {
    using player::Drops;
    // One unknown reward among the three holds back the whole trio.
    return Drops::AreKnown(trio.first->drop) && Drops::AreKnown(trio.second->drop) &&
           Drops::AreKnown(trio.market->drop);
}

void WithImageSpecialOfferController::ComplainOnce(const char* what, const BankLibItem& bankItem) {
    // The insert succeeds only the first time for an id. The key is the id alone, so a pack logged
    // for one reason isn't logged again for the other.
    if (_complainedOf.insert(bankItem.id).second)
        logs::Error("WithImage PrepareNextMainBankItemForActivation: didn't find {} for bankitem id: {}", what,
                    bankItem.id);
}

// As long as any of them may still be had. The counters of levels are the first one's alone.
bool WithImageSpecialOfferController::IsWithinLimits(const Trio& trio) const {
    // One part with room left is enough. The second pack has a say only if it has no level ranges
    // of its own.
    return CheckLimits(*trio.first) || CheckLimits(*trio.market, *trio.first) ||
           (trio.second->showRanges.empty() && CheckLimits(*trio.second));
}

// ---- How it begins

void WithImageSpecialOfferController::ActivatePrepared(int64_t time) {
    // Written before the base class takes over, since AddShowCount and ReturnToFullBuyCount find
    // the parts through these ids.
    Data().marketId = _prepared.market->id;
    Data().bankIds = {_prepared.first->id, _prepared.second->id};
    SpecialOfferController::ActivatePrepared(time);
}

void WithImageSpecialOfferController::AddShowCount() {
    SpecialOfferItem& data = Data();
    // Each of the three parts counts a showing of its own, but the level ranges are counted once,
    // for the main pack.
    for (int id : data.bankIds)
        SpecialOfferItem::ChangeItemBuyOrShowCount(data.boughtBankItems, id, CounterType::Show, 1, true);
    SpecialOfferItem::ChangeItemBuyOrShowCount(data.boughtMarketItems, data.marketId, CounterType::Show, 1, true);
    if (!CurrentMainBankItem()->showRanges.empty()) Player::Instance()->AddShowToLevelShowRangeItem(data.bankId);
}

void WithImageSpecialOfferController::ReturnToFullBuyCount() {
    SpecialOfferItem& data = Data();
    for (int id : data.bankIds) SpecialOfferItem::ChangeItemBuyCountToFull(data.boughtBankItems, id);
    SpecialOfferItem::ChangeItemBuyCountToFull(data.boughtMarketItems, data.marketId);
}

// ---- What was bought of it

bool WithImageSpecialOfferController::TestSubItemBought(OfferSubItemType subItemType, int subItemId) const {
    // Packs and market items are counted apart, so a pack and a market item with the same number
    // don't mix.
    const SpecialOfferItem& data = Data();
    return SpecialOfferItem::TestItemBought(
        subItemType == OfferSubItemType::Bank ? data.boughtBankItems : data.boughtMarketItems, subItemId, true);
}

bool WithImageSpecialOfferController::IsPartOfIt(OfferSubItemType subItemType, int subItemId) const {
    const SpecialOfferItem& data = Data();
    // CloseAfter leaves marketId in place when it empties bankIds. Without the test for empty, the
    // market item of a closed offer would still pass as a part.
    return subItemType == OfferSubItemType::Bank ? std::ranges::count(data.bankIds, subItemId) > 0
                                                 : !data.bankIds.empty() && data.marketId == subItemId;
}

bool WithImageSpecialOfferController::IsAllBought() const {
    const SpecialOfferItem& data = Data();
    return TestSubItemBought(OfferSubItemType::Market, data.marketId) &&
           std::ranges::all_of(data.bankIds, [this](int id) { return TestSubItemBought(OfferSubItemType::Bank, id); });
}

// What is paid when others have taken its place changes nothing for them.
bool WithImageSpecialOfferController::OnSubItemBought(OfferSubItemType subItemType, int subItemId) {
    // False also comes back for a part that was noted but wasn't the last, so it doesn't tell the
    // caller that nothing was counted.
    if (!IsPartOfIt(subItemType, subItemId) || IsBought()) return false;
    SpecialOfferItem& data = Data();
    auto& counters = subItemType == OfferSubItemType::Bank ? data.boughtBankItems : data.boughtMarketItems;
    // Has to be counted before IsAllBought, which reads the same counters.
    SpecialOfferItem::ChangeItemBuyOrShowCount(counters, subItemId, CounterType::Buy, 1, true);
    const bool isAll = IsAllBought();
    if (isAll)
        CloseAfter(subItemType, subItemId);
    else
        SaveState();
    return isAll;
}

// Without a pack there is no rest: after the one for keys the next offer may follow at once.
void WithImageSpecialOfferController::CloseAfter(OfferSubItemType subItemType, int subItemId) {
    SpecialOfferItem& data = Data();
    // Read while bankIds still names the old pair. If the first pack's buy count is 2, all three
    // parts get 2 as their full count, whatever their own counts are.
    const int count =
        SpecialOfferItem::GetItemBuyOrShowCount(data.boughtBankItems, data.bankIds.front(), CounterType::Buy);
    for (int id : data.bankIds) SpecialOfferItem::ChangeItemFullBuyCount(data.boughtBankItems, id, count, false);
    SpecialOfferItem::ChangeItemFullBuyCount(data.boughtMarketItems, data.marketId, count, false);
    const bool isPack = subItemType == OfferSubItemType::Bank;
    data.bankId = isPack ? subItemId : 0;
    // The pack is entered twice because TestDataIsConsistent wants two ids, the first equal to
    // bankId. If pack 12 came last, this leaves bankId 12 and the ids 12, 12; if the market item
    // did, it leaves 0 and an empty list, which that test accepts as well.
    data.bankIds = isPack ? std::vector{subItemId, subItemId} : std::vector<int>();
    NoteBought();
}

void WithImageSpecialOfferController::AutoBuyBankItemForPendingPurchase(const BankLibItem& bankItem) {
    // A part already bought in this round isn't counted again, and OnSubItemBought turns away
    // packs that don't belong to the offer.
    if (!TestSubItemBought(OfferSubItemType::Bank, bankItem.id)) OnSubItemBought(OfferSubItemType::Bank, bankItem.id);
}

// ---- What was kept of it

bool WithImageSpecialOfferController::TestDataIsConsistent(int64_t time) {
    if (!SpecialOfferController::TestDataIsConsistent(time)) return false;
    SpecialOfferItem& data = Data();
    // No offer at all, or one that the market item closed: there is nothing more to compare.
    if (data.bankId == 0 && data.bankIds.empty()) return true;
    // A missing main id is filled in from the pair before the pair is tested against it.
    if (data.bankId == 0) data.bankId = data.bankIds.front();
    if (data.bankIds.size() != 2 || data.bankIds.front() != data.bankId) return false;
    const std::vector<Pack> packs = CurrentBankItems();
    const auto bundle = packs[0]->Bundle();
    if (!bundle || packs[1]->bundle != bundle->id) return false;
    // A missing market id is filled in from the bundle, and then has to pass the same test as a
    // saved one.
    if (data.marketId == 0)
        if (const auto market = MarketLibrary::Instance()->GetItemByBundle(bundle.get())) data.marketId = market->id;
    const auto market = CurrentMarketItem();
    return market && market->bundle == bundle->id;
}

void WithImageSpecialOfferController::ResetDataConsistency() {
    SpecialOfferController::ResetDataConsistency();
    // The counts go too, so no part passes as bought on the strength of data that was thrown away.
    Data().boughtBankItems.clear();
    Data().boughtMarketItems.clear();
}

}  // namespace game::meta
