#pragma once
#include <functional>
#include <string>
#include <vector>

#include "services/purchases/BillingProduct.h"

namespace services {

// What a store says of a product, and of its last purchase.
struct StoreProduct {
    std::string id, storeId;  // the product's id as the game has asked for it, and as the store calls it
    ProductType type = ProductType::Consumable;
    std::string isoCurrencyCode, localizedPriceString;
    double localizedPrice = 0;
    std::string transactionId, receipt;
};

enum class InitializationFailureReason { PurchasingUnavailable = 0, NoProductsAvailable = 1, AppNotKnown = 2 };
enum class PurchaseFailureReason {
    PurchasingUnavailable = 0,
    ExistingPurchasePending = 1,
    ProductUnavailable = 2,
    SignatureInvalid = 3,
    UserCancelled = 4,
    PaymentDeclined = 5,
    DuplicateTransaction = 6,
    Unknown = 7
};

class StoreListener {
public:
    virtual ~StoreListener() = default;
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(InitializationFailureReason reason) = 0;
    virtual void ProcessPurchase(const StoreProduct& product) = 0;
    virtual void OnPurchaseFailed(const StoreProduct& product, PurchaseFailureReason reason) = 0;
};

// The store of the device. It answers on the main thread, in a later frame. What is paid it tells again after each
// start, until that is confirmed.
class Store {
public:
    virtual ~Store() = default;

    virtual void Initialize(StoreListener& listener, const std::vector<BillingProduct>& products) = 0;
    virtual void Forget(const StoreListener& listener) = 0;
    virtual const std::vector<StoreProduct>& Products() const = 0;
    virtual void InitiatePurchase(const std::string& productId) = 0;
    virtual void ConfirmPendingPurchase(const std::string& transactionId) = 0;
    virtual void RestoreTransactions(std::function<void(bool isComplete)> onDone) = 0;
    virtual bool IsInFront() const = 0;  // whether the store covers the game with something of its own
};

}  // namespace services
