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
    library::Row<library::BankTypeLibItem> TypeItem() const;  // null: such offers never come
    player::SpecialOfferItem& Data() const;

    // ---- For whoever shows it

    Pack CurrentMainBankItem() const;  // null before the first one; it stays after the end
    bool IsActive(int64_t time = NOW) const;
    bool IsReadyToShow(int64_t time = NOW) const;  // and its pictures are there
    int GetLeftTime(int64_t time = NOW) const;     // seconds
    assets::AssetFactoryPtr Factory() const;       // with the pack's pictures; null until all of them are there

    bool IsBought() const;  // since it began the last time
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

    void Init(int64_t time);  // what can't be right is forgotten
    int64_t RestsUntil() const;
    bool TryPrepareForActivation(int64_t time);
    bool IsReadyForActivation() const { return _preparedMainBankItem != nullptr; }
    virtual void ActivatePrepared(int64_t time);
    void ForceDeactivation(int64_t time);  // without a rest
    void CheckMissedOffer();
    void StartCurrentBundlePreloading();
    // What would come next. Asking brings the counters of its ranges of levels to the range that the player is in.
    Pack GetCurrentMainBankItemIfInactive() { return PrepareNextMainBankItemForActivation(); }
    bool TryCheckOfferBuyTargeting();  // makes that one the current pack, whether the offer stands or not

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
    void NoteBought();  // and a frame of the scheduler passes

    virtual Pack PrepareNextMainBankItemForActivation() = 0;
    virtual bool TestDataIsConsistent(int64_t time);
    virtual void ResetDataConsistency();
    virtual void AddShowCount();
    virtual void ReturnToFullBuyCount() {}
    virtual bool HasPictures() const { return true; }  // of its own, without which it isn't shown

private:
    const shared::BankType _type;
    Pack _preparedMainBankItem;
    OfferPictures _pictures;
    bool _specialWindowWasShown = false;
};

}  // namespace game::meta
