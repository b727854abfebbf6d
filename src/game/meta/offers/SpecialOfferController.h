#pragma once
#include "game/meta/offers/OfferPictures.h"
#include "game/player/document/OfferData.h"

namespace game::library {
struct MarketLibItem;
}

namespace game::meta {

// An offer that stands for a while, and then rests: after a purchase, or without one. Each kind sells one of its packs
// at a time, those of the table of products with that type, and says itself which is next.
//
// What has happened to it stands in the player's document, and is looked up there each time: another document may take
// that place. Times are Unix seconds by the player's clock.
class SpecialOfferController {
public:
    using BankLibItem = library::BankLibItem;
    using Pack = library::Row<BankLibItem>;
    static constexpr int64_t NOW = -1;

    explicit SpecialOfferController(shared::BankType type) : _type(type) {}
    virtual ~SpecialOfferController() = default;
    SpecialOfferController(const SpecialOfferController&) = delete;

    shared::BankType Type() const { return _type; }
    // The row with the rules for this kind; null: such offers never come.
    library::Row<library::BankTypeLibItem> TypeItem() const;
    player::SpecialOfferItem& Data() const;

    // ---- For whoever shows it

    Pack CurrentMainBankItem() const;  // the pack that is sold now, or was sold last; null before the first one
    bool IsActive(int64_t time = NOW) const;
    bool IsReadyToShow(int64_t time = NOW) const;  // whether the offer stands and its pictures are there
    int GetLeftTime(int64_t time = NOW) const;     // seconds until the offer ends
    assets::AssetFactoryPtr Factory() const;       // the pack's pictures; null until all of them are there

    bool IsBought() const;  // whether the offer was bought since it last began
    int TimePassedFromBeginning() const;
    bool IsShowedEver() const { return Data().windowShowed; }
    void OnShowSpecialWindow() { _specialWindowWasShown = true; }
    void OnSpecialOfferWindowClosed();

    // Whether its window may open by itself, or in a row of reminders.
    virtual bool SpecialWindowWasShownInCurrentSession() const { return _specialWindowWasShown; }
    bool IsWantsToShowSpecialWindow(bool checkingForRemindSequence) const;
    bool ShowedInRemindSequence = false, IsGoingToShowInRemindSequence = false;
    void TrySetShowedInRemindSequence();

    // ---- For whoever lets it come and go

    void Init(int64_t time);  // looks through what is stored of the offer, and forgets what can't be right
    int64_t RestsUntil() const;
    bool TryPrepareForActivation(int64_t time);
    bool IsReadyForActivation() const { return _preparedMainBankItem != nullptr; }
    virtual void ActivatePrepared(int64_t time);
    void ForceDeactivation(int64_t time);  // ends the offer without a rest: it may come again at once
    void CheckMissedOffer();
    void StartCurrentBundlePreloading();
    // What would come next. Asking brings the counters of its ranges of levels to the range that the player is in.
    Pack GetCurrentMainBankItemIfInactive() { return PrepareNextMainBankItemForActivation(); }
    // Makes the pack that would come next the current one, whether the offer stands or not.
    bool TryCheckOfferBuyTargeting();

    // One of its packs was paid.
    virtual void AutoBuyBankItemForPendingPurchase(const BankLibItem& bankItem) = 0;

    static bool CompareByActiveOrder(const SpecialOfferController* a, const SpecialOfferController* b);
    static bool CompareByActivationReadiness(const SpecialOfferController* a, const SpecialOfferController* b);

protected:
    using CounterType = player::SpecialOfferItem::CounterType;

    static int64_t At(int64_t time);
    static void SaveState();
    bool TestBankItemIdIsValidForThisOffer(int bankItemId) const;
    bool CheckLimits(const BankLibItem& bankItem) const;
    bool CheckLimits(const library::MarketLibItem& marketItem, const BankLibItem& bankItem) const;
    void NoteBought();  // notes that the offer was bought; counts as one more frame towards the scheduler's next look

    virtual Pack PrepareNextMainBankItemForActivation() = 0;
    virtual bool TestDataIsConsistent(int64_t time);
    virtual void ResetDataConsistency();
    virtual void AddShowCount();
    virtual void ReturnToFullBuyCount() {}
    // Whether the offer has pictures of its own, without which it isn't shown.
    virtual bool HasPictures() const { return true; }

private:
    const shared::BankType _type;
    Pack _preparedMainBankItem;
    OfferPictures _pictures;
    bool _specialWindowWasShown = false;
};

}  // namespace game::meta
