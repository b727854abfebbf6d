/*
 * Takes a purchase from the click on a pack to the goods in the player's document. Buy keeps one
 * sale in _waiting and asks the store; OnCompleted or Wait ends it, and TakeLate picks up what was
 * paid while nobody waited. Each success goes through HandOver, which books the payment, gives the
 * goods, remembers the transaction and saves. The remembered transaction ids keep goods from being
 * given twice, and ConfirmStored uses them to find what the store may forget.
 */
#include "game/meta/purchases/Purchases.h"

#include <cmath>

#include "core/Juggler.h"
#include "core/device/OperatingSystem.h"
#include "core/log/Debug.h"
#include "engine/Guard.h"
#include "engine/device/Settings.h"
#include "game/player/Player.h"
#include "game/player/RecordedPlayer.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/DropController.h"
#include "game/player/sync/SyncManager.h"
#include "services/Outside.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/LevelRecords.h"
#include "services/analytics/Records.h"
#include "services/purchases/PurchasingService.h"

namespace game::meta {

using services::EFailureReason;

static services::PurchasingService* TheService() {
    // Null if either the outside services or their purchasing part is missing. Buy may use the
    // result unchecked because IsForSale has gone through IsReady before.
    services::Outside* outside = services::Outside::Instance();
    return outside ? outside->purchasing.get() : nullptr;
}

// ---- What is for sale

bool Purchases::IsReady() const { return TheService() && TheService()->IsInitialized(); }

std::string Purchases::PriceOf(const BankLibItem& item) const {
    return services::GetStoreLocalizedPrice(item.identificator);
}
bool Purchases::IsForSale(const BankLibItem& item) const {
    return IsReady() && services::IsInStore(item.identificator);
}

const Purchases::Kind* Purchases::KindOf(const BankLibItem& item) const {
    // Null for a type about which nobody has called Tell; such packs simply give the drop from
    // their table row.
    const auto found = _kinds.find(item.type);
    return found == _kinds.end() ? nullptr : &found->second;
}

player::Drops Purchases::RewardOf(const Sale& sale) const {
    // A reward already fixed in the sale comes first, then the function registered for the kind,
    // and the item's own drop last.
    if (!sale.reward.IsEmpty()) return sale.reward;
    const Kind* kind = KindOf(*sale.item);
    return kind && kind->reward ? kind->reward(*sale.item) : player::Drops(sale.item->drop);
}

bool Purchases::HasGoods(const Sale& sale) const {
    // An unknown drop rules the pack out before its kind is asked.
    if (!player::Drops::AreKnown(sale.item->drop)) return false;
    const Kind* kind = KindOf(*sale.item);
    if (kind && kind->isThere) return kind->isThere(*sale.item);
    // A note alone counts as goods, even with an empty reward, because the handler itself may be
    // what gives the player something. A kind with isThere never gets this far.
    return (kind && kind->note) || !RewardOf(sale).IsEmpty();
}

// ---- A purchase

void Purchases::Buy(const Sale& sale, std::function<void(SaleEnd, int)> onDone) {
    const auto answerLater = [&](SaleEnd end, int transaction = 0) {
        // Everything is captured by value, since the answer is left to the Juggler and may come
        // after Buy has returned.
        core::Juggler::Invoke(this, 0, [=] { onDone(end, transaction); });
    };
    // A second purchase is turned away while one is open, and the first goes on undisturbed.
    if (_waiting) return answerLater(SaleEnd::Canceled);
    if (!IsForSale(*sale.item) || !HasGoods(sale)) return answerLater(SaleEnd::Failed);
    // The store may have said that it is paid when nobody waited any more.
    const auto& pending = TheService()->PendingProducts;
    const auto paid = std::ranges::find_if(pending, [&](auto& product) {
        return product.Id == sale.item->identificator && !IsHandedOver(product.TransactionId);
    });
    // Already paid, so the goods are given without asking the store for money again. It isn't
    // late, as the caller is there to receive the answer.
    if (paid != pending.end())
        return answerLater(SaleEnd::Bought, HandOver(services::PurchasedProductInfo(*paid), sale, false));
    DEBUG_LOG("OnBankItemBuyClick, StoreIdentifier={}", sale.item->identificator);
    // Set before the store is asked, so that a result which comes back during the call finds its
    // sale.
    _waiting = Waiting{sale, std::move(onDone)};
    TheService()->InitiatePurchase(services::BillingProduct::Builder().WithId(sale.item->identificator));
}

void Purchases::OnCompleted(const services::PurchasingResult& result) {
    const auto& product = result.ProductInfo;
    // Results are matched by product id. A failure that belongs to another product is logged and
    // doesn't end the open sale.
    const bool isAwaited = _waiting && _waiting->sale.item->identificator == product.Id;
    if (result.FailureReason != EFailureReason::None) {
        const bool isCanceled = result.FailureReason == EFailureReason::Canceled;
        DEBUG_LOG("OnCompleted_PurchaseProcess failure: {}", isCanceled ? "Canceled" : "Error");
        if (isAwaited) End(isCanceled ? SaleEnd::Canceled : SaleEnd::Failed);
        return;
    }
    // A payment that nobody awaits isn't handed over here; TakeLate goes through the service's
    // pending products for those.
    if (!isAwaited || IsHandedOver(product.TransactionId)) return;
    DEBUG_LOG("OnCompleted_PurchaseProcess storeId: {}", product.StoreId);
    // HandOver works on a copy of the sale, as it calls handlers that could end the wait and take
    // the original away. It finishes before End gives the answer.
    End(SaleEnd::Bought, HandOver(product, Sale(_waiting->sale), false));
}

void Purchases::End(SaleEnd end, int transaction) {
    // Moved out and reset before the callback, which may then call Buy again; with _waiting still
    // set that would be refused as canceled.
    const Waiting ended = std::move(*_waiting);
    _waiting.reset();
    ended.onDone(end, transaction);
}

// The store may cover the game for as long as the player likes.
void Purchases::Wait(float seconds) {
    if (!_waiting || services::Outside::Instance()->store->IsInFront()) return;
    // Once this has run out the sale is no longer awaited, and a payment reported afterwards is no
    // longer handed over by OnCompleted.
    if ((_waiting->left -= seconds) <= 0) End(SaleEnd::NoAnswer);
}

// ---- The goods

static bool IsFromShop(const library::BankLibItem& item) {
    using enum shared::BankType;
    return item.type == Simple || item.type == Bundle || item.type == Newbie;
}

// Whoever notes or records it may fail: the goods are paid for, and come all the same, once.
int Purchases::HandOver(const services::PurchasedProductInfo& product, const Sale& sale, bool isLate) {
    auto& player = *player::Player::Instance();
    // Worked out once, for both the drop and the record: a kind that draws its reward could give
    // another one on a second call.
    const player::Drops reward = RewardOf(sale);
    // False if the transaction is already in the billing list. The goods still come then, but the
    // analytics are not told a second time.
    const bool isNew = Book(*sale.item, product.TransactionId, isLate);
    const auto record = [&] {
        if (!isNew) return;
        engine::Guarded([&] {
            Record(product, sale);
            RecordReward(*sale.item, reward, isLate);
        });
    };
    if (const Kind* kind = KindOf(*sale.item); kind && kind->note)
        engine::Guarded([&] { kind->note(*sale.item, isLate); });
    if (!IsFromShop(*sale.item)) record();  // with the stock as it was before
    const int transaction = player.Drop()->ApplyAnimatedDrop(reward);
    // Comes before the save, so that the goods and the transaction id are written together. With
    // the id saved later, a game stopped in between could give the goods twice.
    Remember(product.TransactionId);
    DispatchInternalDataChanged();
    player.SavePlayerDataToLocal();
    if (auto* sync = player::SyncManager::Instance()) sync->UpdateData();
    // Packs from the shop are recorded only here, when the stock already contains their goods.
    if (IsFromShop(*sale.item)) record();
    // Guarded like the notes, so that a failing listener doesn't keep the caller from getting the
    // transaction number.
    engine::Guarded([&] { OnSold(*sale.item); });
    return transaction;
}

// Where such a product is sold, if nobody says where this one was.
static std::string UsualPlaceOf(const library::BankLibItem& item) {
    using enum shared::BankType;
    namespace Place = services::GamePlaceTag;
    switch (item.type) {
        case Bound: return Place::FrameWindow;
        case DailySpin: return Place::SlotWindow;
        case TurnsAction: return Place::FailLevel;
        case Premium: return Place::StartLevel;
        default: return Place::MainLocation;
    }
}

void Purchases::Record(const services::PurchasedProductInfo& product, const Sale& sale) {
    using services::GameAnalyticsController;
    namespace Place = services::LevelTradePlace;
    const std::string place = sale.place.empty() ? UsualPlaceOf(*sale.item) : sale.place;
    const bool isAroundLevel =
        std::ranges::count(std::initializer_list<std::string>{Place::Start, Place::Inside, Place::Fail}, place);
    // An extra record for shop packs bought around a level; the bank event below is sent for each
    // new sale.
    if (IsFromShop(*sale.item) && isAroundLevel)
        GameAnalyticsController::LogEvent(services::BankBuyLevelData(place, sale.item->id));
    GameAnalyticsController::LogBankEvent(place, product, sale.item.get());
}

// What a spin of the wheel brings is told by its reels. One that was paid late turns none.
void Purchases::RecordReward(const BankLibItem& item, const player::Drops& reward, bool isLate) {
    const bool isSpin = item.type == shared::BankType::DailySpin;
    if (reward.IsEmpty() || (isSpin && !isLate)) return;
    services::GameAnalyticsController::LogEvent(
        services::DropChangedMetaData({.type = isSpin             ? "roulette"
                                               : IsFromShop(item) ? "market"
                                                                  : "sale",
                                       .status = isSpin ? "paid_spin" : "buy",
                                       .bank_id = static_cast<uint32_t>(item.id),
                                       .stock = StockOf(reward)}));
}

// By the milliseconds since 1970, each with a time of its own: two at the same one would count as one. What another
// copy of this player has booked already stays as it is.
bool Purchases::Book(const BankLibItem& item, const std::string& transactionId, bool isLate) {
    const auto& booked = _data->billing.items;
    // The store's transaction id decides whether a payment is new, not the item or the time, so
    // the same pack can be booked many times.
    if (std::ranges::count(booked, transactionId, &player::BillingItem::transaction) > 0) return false;
    const bool isPack = item.type == shared::BankType::Premium;
    // Late payments and Premium packs are booked with price, the others with usdPrice. Below it is
    // rounded to two places: 4.989999 becomes 499 hundredths, and so 4.99.
    const double price = isLate || isPack ? item.price : item.usdPrice;
    // The clock's seconds are turned into milliseconds, and the loop below moves on to the first
    // free one. If 1000000 and 1000001 are taken, the booking gets 1000002.
    player::BillingItem booking{.timestamp = player::Player::Instance()->Clock().GetTimeStamp() * 1000,
                                .platform = core::OperatingSystem::Info().ExternalPlatformName(),
                                .bankId = item.id,
                                .price = std::nearbyint(price * 100) / 100,
                                .transaction = transactionId};
    while (std::ranges::count(booked, booking.timestamp, &player::BillingItem::timestamp) > 0) ++booking.timestamp;
    player::Player::Instance()->AddBilling(booking);
    return true;
}

// What a store may still report again is among the last ones.
void Purchases::Remember(const std::string& transactionId) {
    constexpr size_t Most = 50;
    auto& known = _data->handedOverPurchases;
    known.push_back(transactionId);
    // Each call adds one id, so taking away the oldest keeps the list at 50 at most.
    if (known.size() > Most) known.erase(known.begin());
}

bool Purchases::IsHandedOver(const std::string& transactionId) const {
    return std::ranges::count(_data->handedOverPurchases, transactionId) > 0;
}

// What the tables don't know, or have no goods for, stays with the store: other tables may.
std::optional<Purchases::Late> Purchases::TakeLate() {
    if (!TheService()) return {};
    // Gives at most one purchase per call, the first that can be handed over. Products that are
    // skipped don't hold up those behind them.
    for (const auto& product : TheService()->PendingProducts) {
        if (IsHandedOver(product.TransactionId)) continue;
        Sale sale{.item = library::BankLibrary::Instance()->GetItemByStoreId(product.Id)};
        if (!sale.item) {
            logs::Error("TryGivePendingPurchase: bankItem is null: {}", product.Id);
            continue;
        }
        logs::Warning("TRYING TO RESTORE PENDING PURCHASE {}", sale.item->id);
        if (!HasGoods(sale)) {
            logs::Error("TryGivePendingPurchase: smth wrong with bankItem drop id: {}", sale.item->id);
            continue;
        }
        // Fixed in the sale before the handover, where RewardOf then returns this same reward, so
        // what the caller shows is what the player got.
        sale.reward = RewardOf(sale);  // some kinds draw it anew each time
        return Late{sale.reward, HandOver(services::PurchasedProductInfo(product), sale, true)};
    }
    return {};
}

// ---- The store's part

// It forgets what is confirmed, so the goods have to be on the disk first, in the game that stays, and the game's
// server has to know.
void Purchases::ConfirmStored() {
    if (!TheService() || player::SyncManager::IsOpenWhichStays()) return;
    const auto& pending = TheService()->PendingProducts;
    // Takes one finished purchase per frame. It must be both handed over in this document and
    // logged by the service.
    const auto done = std::ranges::find_if(pending, [this](auto& paid) {
        return IsHandedOver(paid.TransactionId) && TheService()->IsLogged(paid.TransactionId);
    });
    // Two separate tests: the player has to be stored, and the settings field that holds his data
    // has to have reached the disk.
    if (done == pending.end() || !player::Player::Instance()->IsStored() ||
        !engine::Settings::Instance()->IsOnDisk(player::Player::PLAYER_DATA_FIELD))
        return;
    // The id is copied first, because finishing the purchase may remove the very entry it is read
    // from.
    TheService()->FinishPendingPurchase(std::string(done->TransactionId));
}

void Purchases::Init() {
    // The animate handler brings the seconds that Wait counts down, while the check for
    // confirmation needs no time and runs with the updates.
    _listeners += core::Juggler::AddAnimateHandler([this](float seconds) { Wait(seconds); });
    _listeners += core::Juggler::AddUpdateHandler([this] { ConfirmStored(); });
    _listeners += services::PurchasingService::OnCompleted_PurchaseProcess.Add(
        [this](const services::PurchasingResult& result) { OnCompleted(result); });
}
// Only stops listening: an open sale stays in _waiting and can still be answered after the next
// Init. Dispose drops it without calling onDone.
void Purchases::Clear() { _listeners.clear(); }
void Purchases::Dispose() {
    Clear();
    _waiting.reset();
}

}  // namespace game::meta
