#pragma once
#include <deque>
#include <set>

#include "base/Event.h"
#include "core/Action.h"
#include "services/purchases/Events.h"
#include "services/purchases/InApp.h"
#include "services/purchases/PurchasedProductInfo.h"

namespace services {

enum class EFailureReason { None = 0, Error = 1, Canceled = 2 };

struct PurchasingResult {
    PurchasedProductInfo ProductInfo;  // what the store says of the purchase; after a failure only the product's id
    EFailureReason FailureReason = EFailureReason::None;
    bool IsRestoredProcessCompleted = false;
};

// Buys in whichever store there is. What is paid stays among the pending ones until somebody has handed it over and
// says so: a store may also tell of it before there is a player, or long after the window has gone.
class PurchasingService {
public:
    PurchasingService();
    virtual ~PurchasingService() = default;

    // Told by every service when a purchase has ended.
    static inline Event<const PurchasingResult&> OnCompleted_PurchaseProcess;
    std::deque<PurchasedProductInfo> PendingProducts;

    bool IsInitialized() const { return _inApp->IsInitialized(); }
    OrvexInApp* InApp() const { return dynamic_cast<OrvexInApp*>(_inApp.get()); }
    void Initialize(const std::vector<BillingProduct>& products);
    // Begins a purchase; false: it can't begin, and no answer will follow.
    bool InitiatePurchase(const BillingProduct& product);
    bool IsLogged(const std::string& transactionId) const { return !_beingLogged.contains(transactionId); }
    void FinishPendingPurchase(const std::string& transactionId);

    Life life;

protected:
    void RestorePurchases() { _inApp->RestorePurchases(); }
    // Tells whoever has to know of a purchase. `onDone` follows however that ends; only then the store is told.
    virtual void LogPurchase(const std::string& productStoreSpecificId, const std::string& packageName,
                             const std::string& purchaseToken, bool subscription, core::Action onDone) = 0;

private:
    void OnSuccess(const PurchaseEvent& event);
    void OnError(const PurchaseEvent& event);
    void OnRestored(const PurchaseEvent& event);

    std::unique_ptr<IInAppPurchasing> _inApp;
    std::set<std::string> _beingLogged;  // numbers of transactions of which LogPurchase is telling
    Subscriptions _events;
};

// Also tells the game's server of each purchase.
class GamePurchasingService final : public PurchasingService {
public:
    // Tells of a product of the other store, which has receipts of its own.
    void LogPurchase(const StoreProduct& amazonProduct);

private:
    void LogPurchase(const std::string& productStoreSpecificId, const std::string& packageName,
                     const std::string& purchaseToken, bool subscription, core::Action onDone) override;
};

// The service of this run, made anew each time with what the tables sell now.
void InitPurchasing();
void InitPurchasingService();  // the same, and again whenever a network comes and no store has answered yet

void WakeStore();  // asks the store again if it hasn't answered, and isn't being asked

// A price as the store writes it; "unavailable" if it doesn't know the product, or doesn't answer.
std::string GetStoreLocalizedPrice(const std::string& productId);
bool IsInStore(const std::string& productId);  // whether the store has the product, with a price

}  // namespace services
