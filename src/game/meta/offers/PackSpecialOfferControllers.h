#pragma once
#include "game/meta/offers/SpecialOfferController.h"

namespace game::meta {

// Sells one pack at a time: the first in the table that this player may have.
class PackSpecialOfferController : public SpecialOfferController {
public:
    using SpecialOfferController::SpecialOfferController;

    void OnBought(int bankItemId);
    void AutoBuyBankItemForPendingPurchase(const BankLibItem& bankItem) override { OnBought(bankItem.id); }

private:
    Pack PrepareNextMainBankItemForActivation() override;
};

// The pack that comes whenever this one could, so that this one never does; null if there is none.
SpecialOfferController::Pack FindPackThatShutsOut(const library::BankLibItem& pack);

// On the map, with a picture of its own for each pack.
class SingleSpecialOfferController final : public PackSpecialOfferController {
public:
    static constexpr shared::BankType TYPE = shared::BankType::Single;
    SingleSpecialOfferController() : PackSpecialOfferController(TYPE) {}
};

// For players who have never paid. Nobody schedules it yet.
class FirstPaySpecialOfferController final : public PackSpecialOfferController {
public:
    static constexpr shared::BankType TYPE = shared::BankType::Conversion;
    FirstPaySpecialOfferController() : PackSpecialOfferController(TYPE) {}

private:
    bool HasPictures() const override { return false; }
};

// For players who run out of turns, see TryCheckOfferBuyTargeting. The map doesn't show it.
class TurnsSpecialOfferController final : public PackSpecialOfferController {
public:
    static constexpr shared::BankType TYPE = shared::BankType::TurnsAction;
    TurnsSpecialOfferController() : PackSpecialOfferController(TYPE) {}

private:
    bool HasPictures() const override { return false; }
};

}  // namespace game::meta
