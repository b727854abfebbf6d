#pragma once
#include "game/meta/offers/SpecialOfferController.h"
#include "game/player/rewards/Drops.h"

namespace game::meta {

// The piggy bank: a jar into which turns left over at a level's end drop keys. Once there are enough of them it can be
// bought, with all that is in it. Each time it comes it is empty.
class PiggySpecialOfferController final : public SpecialOfferController {
public:
    static constexpr shared::BankType TYPE = shared::BankType::Piggy;
    PiggySpecialOfferController() : SpecialOfferController(TYPE) {}

    int CollectedBowCount() const { return Data().bowsInPiggy; }
    bool MinBowsCountCollected() const;  // whether the jar holds enough to be bought
    bool MaxBowsCountCollected() const;  // whether the jar is full
    player::Drops GetDrop() const;       // what the jar would bring now

    // How many keys the jar held when the player last looked.
    int PrevCollectedBowCount() const { return Data().prevBowsInPiggy; }
    void OnProgressShowed();
    void SetPrevCollectedBowsCount(int count) { Data().prevBowsInPiggy = count; }

    int Fill(int turnsLeft);  // puts keys into the jar for a won level, and says how many
    void AddCollectedBowsCount(int64_t addCount);
    void OnBought();

    // What a purchase brings that nobody waited for: who knows what was in the jar. Other kinds bring what is in the
    // table.
    static player::Drops GetDropForPendingPurchase(const BankLibItem& bankItem);

    bool SpecialWindowWasShownInCurrentSession() const override { return false; }
    void ActivatePrepared(int64_t time) override;
    void AutoBuyBankItemForPendingPurchase(const BankLibItem&) override { OnBought(); }

private:
    static Pack BankItem();
    Pack PrepareNextMainBankItemForActivation() override;
    bool TestDataIsConsistent(int64_t time) override;
    bool HasPictures() const override { return false; }
};

}  // namespace game::meta
