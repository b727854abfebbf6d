#pragma once
#include <memory>

#include "base/Life.h"
#include "services/purchases/Store.h"

namespace services {

// A way to sell. What comes of it is told by IAP::Events.
class IInAppPurchasing {
public:
    virtual ~IInAppPurchasing() = default;
    virtual bool IsInitialized() const = 0;
    virtual void Initialize(const std::vector<BillingProduct>& products) = 0;
    virtual void InitiatePurchase(const BillingProduct& product) = 0;
    virtual void RestorePurchases() = 0;
    virtual void ConfirmPendingPurchase(const std::string& transactionId) = 0;
};

// The one in use, over the store that this run has. One that fails to start is tried again some times: all of a run
// together.
class OrvexInApp final : public IInAppPurchasing, StoreListener {
public:
    ~OrvexInApp() override;

    bool IsInitialized() const override { return _isInitialized; }
    bool IsInitializing() const { return _isInitializing; }
    void Initialize(const std::vector<BillingProduct>& products) override;
    void InitiatePurchase(const BillingProduct& product) override;
    void RestorePurchases() override;
    void ConfirmPendingPurchase(const std::string& transactionId) override;

    // How often and after how many seconds a failed start is tried again; below 0 tries, or 0 seconds, leave the old
    // value.
    static void SetReinitializationData(int limit, float delay);

    Life life;

private:
    void OnInitialized() override;
    void OnInitializeFailed(InitializationFailureReason reason) override;
    void ProcessPurchase(const StoreProduct& product) override;
    void OnPurchaseFailed(const StoreProduct& product, PurchaseFailureReason reason) override;

    std::vector<BillingProduct> _products;
    bool _isInitialized = false, _isInitializing = false;
    static inline int _reinitializationAttempt = 0, _reinitializationLimit = 5;
    static inline float _reinitializationDelay = 30;
};

// Sells all that it is asked for, without a store.
class EditorInApp final : public IInAppPurchasing {
public:
    bool IsInitialized() const override { return _isInitialized; }
    void Initialize(const std::vector<BillingProduct>&) override { _isInitialized = true; }
    void InitiatePurchase(const BillingProduct& product) override;
    void RestorePurchases() override {}
    void ConfirmPendingPurchase(const std::string&) override {}

private:
    bool _isInitialized = false;
};

// Platforms that don't sell yet: it says so in the log.
class SilentInApp : public IInAppPurchasing {
public:
    explicit SilentInApp(std::string platform) : _platform(std::move(platform)) {}
    bool IsInitialized() const override { return _isInitialized; }
    void Initialize(const std::vector<BillingProduct>&) override;
    void InitiatePurchase(const BillingProduct&) override { Say("InitiatePurchase"); }
    void RestorePurchases() override { Say("RestorePurchases"); }
    void ConfirmPendingPurchase(const std::string&) override { Say("ConfirmPendingPurchase"); }

private:
    void Say(const char* what) const;
    std::string _platform;
    bool _isInitialized = false;
};
struct FbGameroomInApp final : SilentInApp {
    FbGameroomInApp() : SilentInApp("the Facebook gameroom") {}
};
struct FbWebInApp final : SilentInApp {
    FbWebInApp() : SilentInApp("the FbWeb") {}
};
struct MacInApp final : SilentInApp {
    MacInApp() : SilentInApp("Mac") {}
};
struct VkWebInApp final : SilentInApp {
    VkWebInApp() : SilentInApp("the VkWeb") {}
};
struct WindowsInApp final : SilentInApp {
    WindowsInApp() : SilentInApp("Windows") {}
};

struct InAppFactory {
    static std::unique_ptr<IInAppPurchasing> Create() { return std::make_unique<OrvexInApp>(); }
};

}  // namespace services
