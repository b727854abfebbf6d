/*
 * Passes purchase calls on to the store of the run and turns its answers into events. OrvexInApp
 * gives itself to the store as the listener in Initialize; the store later calls OnInitialized,
 * OnInitializeFailed, ProcessPurchase or OnPurchaseFailed, and each of them raises one event of
 * IAP::Events. Until OnInitialized has run, purchases, confirmations and restores stop at
 * _isInitialized. EditorInApp and SilentInApp do without a store.
 */
#include "services/purchases/InApp.h"

#include "core/Juggler.h"
#include "core/log/Debug.h"
#include "services/Outside.h"
#include "services/purchases/Events.h"

namespace services {

IAP::Events& IAP::Events::Instance() {
    static Events events;
    return events;
}

static Store* TheStore() { return Outside::Instance() ? Outside::Instance()->store.get() : nullptr; }

OrvexInApp::~OrvexInApp() {
    // The store holds on to its listener between calls, so it has to drop this one before the
    // object is gone.
    if (Store* store = TheStore()) store->Forget(*this);
}

void OrvexInApp::Initialize(const std::vector<BillingProduct>& products) {
    _products = products;
    _isInitializing = true;
    if (Store* store = TheStore()) return store->Initialize(*this, _products);
    // Without a store nobody will answer: a flag left up would make WakeStore take this for a
    // start still under way.
    _isInitializing = false;
}

void OrvexInApp::SetReinitializationData(int limit, float delay) {
    DEBUG_LOG("SetReinitializationData limit={} delay={}", limit, delay);
    if (limit >= 0) _reinitializationLimit = limit;
    if (delay > 0) _reinitializationDelay = delay;
}

void OrvexInApp::InitiatePurchase(const BillingProduct& product) {
    if (!_isInitialized) return core::Debug::LogError("IAP not initialized, store controller is null");
    TheStore()->InitiatePurchase(product.Id);
}

void OrvexInApp::ConfirmPendingPurchase(const std::string& transactionId) {
    if (!_isInitialized) return core::Debug::LogError("IAP not initialized, store controller is null");
    TheStore()->ConfirmPendingPurchase(transactionId);
}

void OrvexInApp::RestorePurchases() {
    if (!_isInitialized) return;
    TheStore()->RestoreTransactions(While(this, [](bool isComplete) {
        IAP::Events::Instance().OnRestored_Purchases(OrvexRestorePurchases(isComplete));
    }));
}

void OrvexInApp::OnInitialized() {
    _isInitialized = true;
    _isInitializing = false;
    IAP::Events::Instance().OnSuccess_Init(OrvexSuccessInit());
}

void OrvexInApp::OnInitializeFailed(InitializationFailureReason reason) {
    // The counter is static, so a new OrvexInApp goes on counting where the last one stopped. With
    // a limit of 5, failures one to five each plan another start, and the sixth plans none.
    const bool triesAgain = _reinitializationAttempt < _reinitializationLimit;
    // Set before the event, so that its handlers already see whether another try follows.
    _isInitializing = triesAgain;
    IAP::Events::Instance().OnError_Init(OrvexErrorInit(reason));
    if (!triesAgain) return;
    ++_reinitializationAttempt;
    core::Juggler::Invoke(this, _reinitializationDelay, [this] {
        DEBUG_LOG("OrvexInApp.RepeatInitialize, attempt = {}", _reinitializationAttempt);
        Initialize(std::vector(_products));
    });
}

void OrvexInApp::ProcessPurchase(const StoreProduct& product) {
    IAP::Events::Instance().OnSuccess_Purchase(OrvexSuccessPurchase(product));
}
void OrvexInApp::OnPurchaseFailed(const StoreProduct& product, PurchaseFailureReason reason) {
    IAP::Events::Instance().OnError_Purchase(OrvexErrorPurchase(product, reason));
}

void EditorInApp::InitiatePurchase(const BillingProduct& product) {
    IAP::Events::Instance().OnSuccess_Purchase(EditorSuccessPurchase(product.Id));
}

void SilentInApp::Initialize(const std::vector<BillingProduct>&) {
    Say("Initialize");
    _isInitialized = true;
}
void SilentInApp::Say(const char* what) const { DEBUG_LOG("{} is not implemented in {}", what, _platform); }

}  // namespace services
