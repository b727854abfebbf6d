/*
 * Carries a purchase from the request to its confirmation, and keeps the one service of the run in
 * Outside. A request goes down through _inApp to the store; the answer comes back as an event,
 * which OnSuccess, OnError or OnRestored turns into a PurchasingResult for
 * OnCompleted_PurchaseProcess. A paid product waits in PendingProducts until FinishPendingPurchase
 * takes it out and confirms it, while _beingLogged holds the transactions whose LogPurchase hasn't
 * ended. The free functions below create the service, start it again when a network comes, and
 * look up prices.
 */
#include "services/purchases/PurchasingService.h"

#include "base/Text.h"
#include "core/log/Debug.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/library/shop/BankLibrary.h"
#include "game/server/requests/Billing.h"
#include "services/Outside.h"
#include "services/purchases/Receipts.h"

namespace services {

PurchasingService::PurchasingService() : _inApp(InAppFactory::Create()) {}

void PurchasingService::Initialize(const std::vector<BillingProduct>& products) {
    auto& events = IAP::Events::Instance();
    // The handlers stand before the start, so that a purchase which the store tells of right after
    // OnInitialized isn't missed. Retries inside OrvexInApp don't pass through here and add no
    // second set.
    _events += events.OnSuccess_Purchase.Add([this](auto& event) { OnSuccess(event); });
    _events += events.OnError_Purchase.Add([this](auto& event) { OnError(event); });
    _events += events.OnRestored_Purchases.Add([this](auto& event) { OnRestored(event); });
    _inApp->Initialize(products);
}

bool PurchasingService::InitiatePurchase(const BillingProduct& product) {
    if (!IsInitialized()) {
        logs::Warning("PurchasingService. IAP not initialized");
        return false;
    }
    _inApp->InitiatePurchase(product);
    return true;
}

void PurchasingService::FinishPendingPurchase(const std::string& transactionId) {
    // Call this only once the goods are handed over: the product leaves the list here, and a store
    // doesn't repeat what is confirmed.
    std::erase_if(PendingProducts, [&](auto& product) { return product.TransactionId == transactionId; });
    _inApp->ConfirmPendingPurchase(transactionId);
}

void PurchasingService::OnSuccess(const PurchaseEvent& event) {
    const auto* purchase = dynamic_cast<const OrvexSuccessPurchase*>(&event);
    if (!purchase) return;
    const StoreProduct& product = purchase->PurchaseInfo;
    if (product.transactionId.empty()) {  // nobody could tell it from the next one
        logs::Error("The store tells of {} without a transaction", product.id);
        return;
    }
    // A receipt that can't be read leaves the json fields empty; the purchase is still reported,
    // with what the product itself says.
    const ReceiptInfo receipt(product.receipt);
    const PurchasingResult result{.ProductInfo = {.Id = product.id,
                                                  .StoreId = product.storeId,
                                                  .TransactionId = product.transactionId,
                                                  .PurchaseToken = receipt.json.purchaseToken,
                                                  .IsoCurrencyCode = product.isoCurrencyCode,
                                                  .LocalizedPrice = product.localizedPrice,
                                                  .Receipt = product.receipt}};
    // A store may tell of an unconfirmed transaction more than once. A repeat is neither listed
    // nor logged again, but its result is still announced below.
    const bool isKnown =
        std::ranges::count(PendingProducts, product.transactionId, &PurchasedProductInfo::TransactionId) > 0;
    if (!isKnown) {
        PendingProducts.push_back(result.ProductInfo);
        // Has to come before LogPurchase, which may call onDone before it returns: erasing first
        // and inserting afterwards would leave the transaction marked as being logged.
        _beingLogged.insert(product.transactionId);
        LogPurchase(receipt.json.productId, receipt.json.packageName, receipt.json.purchaseToken,
                    product.type == ProductType::Subscription,
                    While(this, [this, id = product.transactionId] { _beingLogged.erase(id); }));
    }
    // Announced after the product is in PendingProducts, so that a listener can call
    // FinishPendingPurchase straight away.
    OnCompleted_PurchaseProcess(result);
}

void PurchasingService::OnError(const PurchaseEvent& event) {
    // A cast by reference throws std::bad_cast on any other type, where OnSuccess just returns.
    // Only UserCancelled becomes Canceled; a declined payment, for one, counts as Error.
    const auto& error = dynamic_cast<const OrvexErrorPurchase&>(event);
    OnCompleted_PurchaseProcess({.ProductInfo = {.Id = error.Product.id},
                                 .FailureReason = error.FailureReason == PurchaseFailureReason::UserCancelled
                                                      ? EFailureReason::Canceled
                                                      : EFailureReason::Error});
}

void PurchasingService::OnRestored(const PurchaseEvent& event) {
    const bool isComplete = dynamic_cast<const OrvexRestorePurchases&>(event).IsProcessComplete;
    OnCompleted_PurchaseProcess({.IsRestoredProcessCompleted = isComplete});
}

// Stores repeat what isn't confirmed: that the server knows it already is no failure.
void GamePurchasingService::LogPurchase(const std::string& productStoreSpecificId, const std::string& packageName,
                                        const std::string& purchaseToken, bool subscription, core::Action onDone) {
    // With no server to tell, the logging ends at once, still within the caller's call.
    if (!game::server::RequestController::Instance()) return onDone();
    game::server::BillingCallbackRequest::Send(purchaseToken, packageName, productStoreSpecificId, subscription)
        ->Tell(this, [onDone = std::move(onDone)](const auto&) { onDone(); });
}

void GamePurchasingService::LogPurchase(const StoreProduct& amazonProduct) {
    try {
        // Two texts are parsed here, the receipt and the payload inside it; either can throw
        // JsonError, so both stay within the try.
        const auto receipt = FromJson<AmazonReceipt>(amazonProduct.receipt).payload();
        LogPurchase(amazonProduct.storeId, "", receipt.receiptId, false, [] {});
    } catch (const JsonError&) {
        core::Debug::LogError("Could not parse receipt of {} bytes", amazonProduct.receipt.size());
    }
}

// ---- The run's own

static std::vector<BillingProduct> AllProducts() {
    std::vector<BillingProduct> products;
    for (auto& item : game::library::BankLibrary::Instance()->EnumerateItems())
        products.push_back(BillingProduct::Builder()
                               .WithId(item->identificator)
                               .WithClientId(item->id)
                               .SetPrice(static_cast<int>(item->price)));
    return products;
}

void InitPurchasing() {
    auto& service = Outside::Instance()->purchasing;
    // The old service goes with its pending list unless somebody else still holds it. Its
    // unconfirmed purchases aren't lost, as the store tells of them again after the new start.
    service = std::make_shared<GamePurchasingService>();
    // Set before Initialize, so that a first failure already goes by these values. Without a
    // control row the former ones stay.
    if (const auto control = game::library::ControlLibrary::Instance()->Client())
        OrvexInApp::SetReinitializationData(control->initIAPLimit, control->initIAPDelay);
    service->Initialize(AllProducts());
}

void InitPurchasingService() {
    InitPurchasing();
    // Unlike WakeStore this doesn't ask whether a start is under way: a network that comes back
    // begins a new one without waiting for the planned retry.
    Outside::Instance()->purchasingWaitsForNetwork = engine::OnlineStatus::Instance()->OnChanged.Add([](bool isOnline) {
        if (isOnline && !Outside::Instance()->purchasing->IsInitialized()) InitPurchasing();
    });
}

static std::string StoresPriceOf(const std::string& productId) {
    for (const StoreProduct& product : Outside::Instance()->store->Products())
        if (product.storeId == productId) return text::Replace(product.localizedPriceString, "\u00a0", " ");
    return {};
}

static bool IsStoreOpen() {
    const Outside* outside = Outside::Instance();
    return outside && outside->purchasing && outside->purchasing->IsInitialized();
}

void WakeStore() {
    const Outside* outside = Outside::Instance();
    // IsInitializing also stays true while a retry is planned, so asking for many prices doesn't
    // make a service each time. InApp() is null for anything but an OrvexInApp, so this line
    // relies on what InAppFactory creates.
    const bool isStarting = outside && outside->purchasing && outside->purchasing->InApp()->IsInitializing();
    if (outside && outside->store && !isStarting && !IsStoreOpen()) InitPurchasing();
}

std::string GetStoreLocalizedPrice(const std::string& productId) {
    // This doesn't wait: the store answers in a later frame, so the call that wakes it still
    // returns "unavailable".
    WakeStore();
    const std::string price = IsStoreOpen() ? StoresPriceOf(productId) : "";
    return price.empty() ? "unavailable" : price;
}

bool IsInStore(const std::string& productId) { return IsStoreOpen() && !StoresPriceOf(productId).empty(); }

}  // namespace services
