/*
 * Sells a jar whose contents are kept in the player's document. Activation empties it, turns left
 * over fill it up to the maximum of its row in the table, and the drop adds what was collected to
 * what the row lists. Start, end and rest come from the base class.
 */
#include "game/meta/offers/PiggySpecialOfferController.h"

#include <algorithm>

#include "game/library/shop/CurrencyLibrary.h"
#include "game/player/Player.h"

namespace game::meta {

using player::Drops;

// There is one for everybody: the first in the table.
SpecialOfferController::Pack PiggySpecialOfferController::BankItem() {
    const auto& packs = library::BankLibrary::Instance()->EnumerateItems();
    const auto jar = std::ranges::find_if(packs, [](const Pack& pack) { return pack->type == TYPE; });
    return jar == packs.end() ? nullptr : *jar;
}

SpecialOfferController::Pack PiggySpecialOfferController::PrepareNextMainBankItemForActivation() {
    const Pack jar = BankItem();
    if (!jar || !Drops::AreKnown(jar->drop)) return nullptr;
    return player::Player::Instance()->CheckTargeting(jar->targeting) ? jar : nullptr;
}

bool PiggySpecialOfferController::TestDataIsConsistent(int64_t time) {
    const int id = Data().bankId;
    // For an id other than 0 the base check has already found a row of this type, so BankItem()
    // isn't null when its id is read.
    return SpecialOfferController::TestDataIsConsistent(time) && (id == 0 || id == BankItem()->id);
}

void PiggySpecialOfferController::ActivatePrepared(int64_t time) {
    SpecialOfferController::ActivatePrepared(time);
    // Both counts restart together, or the progress shown would begin at the level of the former
    // jar.
    Data().bowsInPiggy = Data().prevBowsInPiggy = 0;
}

// ---- What is in it

bool PiggySpecialOfferController::MinBowsCountCollected() const {
    const Pack jar = CurrentMainBankItem();
    return jar && CollectedBowCount() >= jar->minCurrency;
}
bool PiggySpecialOfferController::MaxBowsCountCollected() const {
    const Pack jar = CurrentMainBankItem();
    return jar && CollectedBowCount() >= jar->maxCurrency;
}

Drops PiggySpecialOfferController::GetDrop() const {
    const Pack jar = CurrentMainBankItem();
    Drops drops = jar ? Drops(jar->drop) : Drops();
    drops.money.push_back(player::MoneyDropItem(library::CurrencyLibrary::HARD_ID, CollectedBowCount()));
    return drops;
}

void PiggySpecialOfferController::AddCollectedBowsCount(int64_t addCount) {
    const Pack jar = BankItem();
    // A negative maximum counts as 0, because clamp needs its bounds in order. Without a row the
    // jar holds nothing.
    const int64_t most = jar ? std::max(0, jar->maxCurrency) : 0;
    Data().bowsInPiggy = static_cast<int>(std::clamp<int64_t>(CollectedBowCount() + addCount, 0, most));
}

int PiggySpecialOfferController::Fill(int turnsLeft) {
    if (turnsLeft <= 0 || !IsActive() || MaxBowsCountCollected()) return 0;
    const int before = CollectedBowCount();
    // The product is taken in 64 bits and cut off at the maximum, so the result may be less than
    // the turns are worth: with coef 2, a maximum of 100 and 95 in the jar, 5 turns give 10 but 5
    // are reported.
    AddCollectedBowsCount(int64_t{turnsLeft} * CurrentMainBankItem()->coef);
    SaveState();
    return CollectedBowCount() - before;
}

void PiggySpecialOfferController::OnProgressShowed() {
    SetPrevCollectedBowsCount(CollectedBowCount());
    SaveState();
}

// ---- A purchase

void PiggySpecialOfferController::OnBought() {
    // A payment may arrive when no jar has been current yet; the id gives RestsUntil a row to take
    // the rest from.
    if (const Pack jar = BankItem()) Data().bankId = jar->id;
    NoteBought();
}

Drops PiggySpecialOfferController::GetDropForPendingPurchase(const BankLibItem& bankItem) {
    if (bankItem.type != TYPE) return Drops(bankItem.drop);
    // The middle between the bounds, rounded down: 100 and 301 give 200. The sum is taken in 64
    // bits so that it can't overflow.
    return Drops::CreateMoneyDrop(static_cast<int>((int64_t{bankItem.minCurrency} + bankItem.maxCurrency) / 2));
}

}  // namespace game::meta
