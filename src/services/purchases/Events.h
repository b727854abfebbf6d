/*
 * Carries the outcome of store start-up, purchases and restoring from back-ends to listeners. A
 * back-end fills one of the records and raises the matching event on the shared Events object. All
 * events pass the base type, so a listener has to find out which record it got before it can read
 * the details.
 */
#pragma once
#include "base/Event.h"
#include "services/purchases/Store.h"

namespace services {

// What back-ends tell of a purchase: each has records of its own.
struct PurchaseEvent {
    // Being virtual, it also lets listeners use dynamic_cast to tell the records apart.
    virtual ~PurchaseEvent() = default;
};
struct OrvexSuccessInit final : PurchaseEvent {};
struct OrvexErrorInit final : PurchaseEvent {
    explicit OrvexErrorInit(InitializationFailureReason reason) : FailureReason(reason) {}
    InitializationFailureReason FailureReason;
};
struct OrvexSuccessPurchase final : PurchaseEvent {
    explicit OrvexSuccessPurchase(const StoreProduct& product) : PurchaseInfo(product) {}
    // A copy, so the record stays valid whatever becomes of the product it was made from.
    StoreProduct PurchaseInfo;
};
struct OrvexErrorPurchase final : PurchaseEvent {
    OrvexErrorPurchase(const StoreProduct& product, PurchaseFailureReason reason)
        : Product(product), FailureReason(reason) {}
    StoreProduct Product;
    PurchaseFailureReason FailureReason;
};
struct OrvexRestorePurchases final : PurchaseEvent {
    explicit OrvexRestorePurchases(bool isComplete) : IsProcessComplete(isComplete) {}
    bool IsProcessComplete;
};
struct EditorSuccessPurchase final : PurchaseEvent {
    explicit EditorSuccessPurchase(std::string storeId) : StoreId(std::move(storeId)) {}
    std::string StoreId, IsoCurrencyCode = "USD";
};

namespace IAP {

// Where every back-end tells what has happened, whichever of them there is.
struct Events {
    static Events& Instance();

    // Listeners get a reference to a record that may live no longer than the call; what they need
    // later they must copy.
    Event<const PurchaseEvent&> OnSuccess_Init, OnError_Init, OnSuccess_Purchase, OnPending_Purchase, OnError_Purchase,
        OnCancel_Purchase, OnRestored_Purchases;
};

}  // namespace IAP

}  // namespace services
