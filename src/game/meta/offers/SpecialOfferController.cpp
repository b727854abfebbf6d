/*
 * Takes an offer through its cycle: prepared, active, bought or run out, resting, and prepared
 * again. No flag holds the current state; it follows from the times of beginning and purchase in
 * the player's document, set against the clock and the durations in the pack's row. Derived
 * classes choose the next pack, while this code keeps the times, counters and pictures.
 * TryPrepareForActivation must have succeeded before ActivatePrepared, which uses the prepared
 * pack unchecked.
 */
#include "game/meta/offers/SpecialOfferController.h"

#include <algorithm>

#include "game/library/shop/MarketLibrary.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/rewards/Drops.h"

namespace game::meta {

using library::BankLibrary;
using player::Player;
using player::SpecialOfferItem;
using player::Within32Bits;

int64_t SpecialOfferController::At(int64_t time) {
    return time == NOW ? Player::Instance()->Clock().GetTimeStamp() : time;
}
void SpecialOfferController::SaveState() { SpecialOffersController::Instance()->SaveState(); }

SpecialOfferItem& SpecialOfferController::Data() const {
    return Player::Instance()->GetData().specialOfferData.GetOffer(_type);
}
library::Row<library::BankTypeLibItem> SpecialOfferController::TypeItem() const {
    return library::BankTypeLibrary::Instance()->GetItem(_type);
}
SpecialOfferController::Pack SpecialOfferController::CurrentMainBankItem() const {
    const int id = Data().bankId;
    return id == 0 ? nullptr : BankLibrary::Instance()->GetItem(id);
}

// ---- How it stands

static int64_t EndOf(const SpecialOfferItem& data, const library::BankLibItem& pack) {
    // Widened first, since a late beginning plus a long duration may exceed 32 bits.
    return int64_t{data.beginShowTime} + pack.duration;
}

bool SpecialOfferController::IsActive(int64_t time) const {
    const SpecialOfferItem& data = Data();
    // A purchase at or after the beginning ends the offer at once. This also covers an untouched
    // record, where both times are 0. With a beginning at 1000 and a duration of 600 an unbought
    // offer stands through 1599.
    if (data.beginBuyTime >= data.beginShowTime) return false;
    const Pack pack = CurrentMainBankItem();
    return pack && At(time) < EndOf(data, *pack);
}

bool SpecialOfferController::IsReadyToShow(int64_t time) const {
    return IsActive(time) && (!HasPictures() || Factory());
}

assets::AssetFactoryPtr SpecialOfferController::Factory() const {
    // The current pack can change without a load, as in TryCheckOfferBuyTargeting; comparing ids
    // keeps another pack's pictures from being shown for it.
    return _pictures.PackId() == Data().bankId ? _pictures.Factory() : nullptr;
}

int SpecialOfferController::GetLeftTime(int64_t time) const {
    const Pack pack = CurrentMainBankItem();
    // The purchase isn't looked at: a bought offer still reports the seconds to its planned end,
    // so ask IsActive whether it stands.
    return pack ? Within32Bits(std::max<int64_t>(0, EndOf(Data(), *pack) - At(time))) : 0;
}

bool SpecialOfferController::IsBought() const {
    const SpecialOfferItem& data = Data();
    // The tests against 0 keep a record that was never used from passing as bought.
    return data.beginShowTime != 0 && data.beginBuyTime != 0 && data.beginBuyTime >= data.beginShowTime;
}

int SpecialOfferController::TimePassedFromBeginning() const {
    const int begin = Data().beginShowTime;
    return begin == 0 ? 0 : Within32Bits(At(NOW) - begin);
}

int64_t SpecialOfferController::RestsUntil() const {
    const Pack pack = CurrentMainBankItem();
    if (!pack) return 0;
    const SpecialOfferItem& data = Data();
    // The two rests start at different points. Begun at 1000 for 600 seconds with a cdTimeout of
    // 300, an offer rests until 1900; bought at 1200 with a cdShop of 500, until 1700.
    if (data.beginBuyTime >= data.beginShowTime) return int64_t{data.beginBuyTime} + pack->cdShop;
    return EndOf(data, *pack) + pack->cdTimeout;
}

// ---- Its window

void SpecialOfferController::OnSpecialOfferWindowClosed() {
    Data().windowShowed = true;
    SaveState();
}

bool SpecialOfferController::IsWantsToShowSpecialWindow(bool checkingForRemindSequence) const {
    return Purchases::Instance() && Purchases::Instance()->IsReady() && IsReadyToShow() &&
           (checkingForRemindSequence || !SpecialWindowWasShownInCurrentSession() || IsGoingToShowInRemindSequence);
}

void SpecialOfferController::TrySetShowedInRemindSequence() {
    // The exchange clears the request, so a second call changes nothing.
    if (std::exchange(IsGoingToShowInRemindSequence, false)) ShowedInRemindSequence = true;
}

// ---- What was kept of it

void SpecialOfferController::Init(int64_t time) {
    if (TestDataIsConsistent(time)) return;
    ResetDataConsistency();
    SaveState();
}

bool SpecialOfferController::TestBankItemIdIsValidForThisOffer(int bankItemId) const {
    const Pack pack = BankLibrary::Instance()->GetItem(bankItemId);
    return pack && pack->type == _type && player::Drops::AreKnown(pack->drop);
}

// What has yet to happen was noted by a clock that went wrong.
bool SpecialOfferController::TestDataIsConsistent(int64_t time) {
    const SpecialOfferItem& data = Data();
    // While no pack is current the times aren't checked, since nothing is reckoned from them
    // without a row.
    if (data.bankId != 0 && (!TestBankItemIdIsValidForThisOffer(data.bankId) || data.beginShowTime == 0 ||
                             data.beginShowTime > time || data.beginBuyTime > time))
        return false;
    return std::ranges::all_of(data.bankIds, [this](int id) { return TestBankItemIdIsValidForThisOffer(id); });
}

void SpecialOfferController::ResetDataConsistency() {
    SpecialOfferItem& data = Data();
    // The counts of purchases and shows stay, so that a reset doesn't give the player the limited
    // packs afresh.
    data.bankId = data.marketId = data.beginShowTime = data.beginBuyTime = 0;
    data.bowsInPiggy = data.prevBowsInPiggy = 0;
    data.bankIds.clear();
    data.windowShowed = false;
}

void SpecialOfferController::CheckMissedOffer() {
    SpecialOfferItem& data = Data();
    // An offer that was bought fits neither branch and leaves the flag as it was.
    if (IsActive())
        data.wasMissed = false;
    else if (CurrentMainBankItem() && data.beginBuyTime < data.beginShowTime)
        data.wasMissed = true;
}

// ---- How it comes and goes

bool SpecialOfferController::TryPrepareForActivation(int64_t time) {
    // During the rest no pack is looked for, which also leaves the counters of level ranges alone,
    // and whatever was prepared before is dropped.
    const Pack next = time < RestsUntil() ? nullptr : PrepareNextMainBankItemForActivation();
    _preparedMainBankItem = next && next->duration > 0 ? next : nullptr;  // it would begin anew each second
    return IsReadyForActivation();
}

void SpecialOfferController::ActivatePrepared(int64_t time) {
    SpecialOfferItem& data = Data();
    data.windowShowed = false;
    // The id has to be set before the calls below, which find the pack through
    // CurrentMainBankItem.
    data.bankId = _preparedMainBankItem->id;
    data.beginShowTime = Within32Bits(time);
    data.beginBuyTime = 0;
    StartCurrentBundlePreloading();
    AddShowCount();
    ReturnToFullBuyCount();
}

void SpecialOfferController::ForceDeactivation(int64_t time) {
    // Moves the beginning back so far that an unbought offer's rest ends just now: at 10000, with
    // a duration of 600 and a cdTimeout of 300, it becomes 9100. It stays at 1 or more, because 0
    // means that the offer never began.
    if (const Pack pack = CurrentMainBankItem())
        Data().beginShowTime = Within32Bits(std::max<int64_t>(1, time - pack->cdTimeout - pack->duration));
    SaveState();
}

void SpecialOfferController::StartCurrentBundlePreloading() {
    if (!HasPictures()) return;
    if (const Pack pack = CurrentMainBankItem()) _pictures.Load(*pack);
}

bool SpecialOfferController::TryCheckOfferBuyTargeting() {
    const Pack next = PrepareNextMainBankItemForActivation();
    if (next) Data().bankId = next->id;
    return next != nullptr;
}

void SpecialOfferController::NoteBought() {
    // The purchase is noted and saved before the event and the update, so whoever reacts to them
    // already finds the offer bought.
    Data().beginBuyTime = Within32Bits(At(NOW));
    SaveState();
    SpecialOffersController::Instance()->OfferBoughtEvent(*this);
    SpecialOffersController::Instance()->Update();
}

bool SpecialOfferController::CompareByActiveOrder(const SpecialOfferController* a, const SpecialOfferController* b) {
    const auto order = [](const Pack& pack) { return pack ? pack->sequence : 0; };
    return order(a->CurrentMainBankItem()) < order(b->CurrentMainBankItem());
}
bool SpecialOfferController::CompareByActivationReadiness(const SpecialOfferController* a,
                                                          const SpecialOfferController* b) {
    const Pack &first = a->_preparedMainBankItem, &second = b->_preparedMainBankItem;
    // Offers with nothing prepared go last. Two of them compare as equal, as a sort requires.
    return first && (!second || first->sequence < second->sequence);
}

// ---- How often

void SpecialOfferController::AddShowCount() {
    const Pack pack = CurrentMainBankItem();
    // Shows of a pack with level ranges are counted by the player instead of in the offer's
    // record; CheckLimits must read them from the same place.
    if (!pack->showRanges.empty()) return Player::Instance()->AddShowToLevelShowRangeItem(pack->id);
    SpecialOfferItem::ChangeItemBuyOrShowCount(Data().boughtBankItems, pack->id, CounterType::Show, 1, true);
}

// A limit of 0 or less means no limit; a limit of 3 lets counts of 0 to 2 pass.
static bool IsWithin(int limit, int count) { return limit <= 0 || count < limit; }

bool SpecialOfferController::CheckLimits(const BankLibItem& bankItem) const {
    const auto count = [&](CounterType counter) {
        return SpecialOfferItem::GetItemBuyOrShowCount(Data().boughtBankItems, bankItem.id, counter);
    };
    return IsWithin(bankItem.limitShop, count(CounterType::Buy)) &&
           IsWithin(bankItem.limitShow, bankItem.showRanges.empty()
                                            ? count(CounterType::Show)
                                            : Player::Instance()->GetLevelShowRangeItemLimitShows(bankItem.id));
}

// The limits are the bank item's but the counts are the market item's, so market items sold under
// the same pack use up their allowances separately.
bool SpecialOfferController::CheckLimits(const library::MarketLibItem& marketItem, const BankLibItem& bankItem) const {
    const auto count = [&](CounterType counter) {
        return SpecialOfferItem::GetItemBuyOrShowCount(Data().boughtMarketItems, marketItem.id, counter);
    };
    return IsWithin(bankItem.limitShop, count(CounterType::Buy)) &&
           IsWithin(bankItem.limitShow, count(CounterType::Show));
}

}  // namespace game::meta
