/*
 * Hands a reward to the money, lives and boosts controllers as real values, then raises the shown
 * values to match. An instant drop does both in one call; an animated one opens a transaction, and
 * each part raises the shown value as it lands through ApplyDropPart with the transaction's
 * number. When the last part is in, Player is told.
 */
#include "game/player/resources/DropController.h"

#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"

namespace game::player {

static std::vector<DropItem> AllItems(const Drops& drops) {
    std::vector<DropItem> items = drops.money;
    items.push_back(drops.lives);
    items.push_back(drops.infiniteLives);
    items.insert(items.end(), drops.boosts.begin(), drops.boosts.end());
    return items;
}

void DropController::ApplyInstantDrop(const Drops& drops) {
    ApplyRealDrops(drops);
    for (auto& item : drops.money) ApplyDropItem(item);
    ApplyDropItem(drops.lives);
}

void DropController::ApplyRealDrops(const Drops& drops) {
    Player& player = *Player::Instance();
    for (auto& item : drops.money) player.Money()->ChangeRealMoneyData(item.id, item.value);
    player.Lives()->ChangeRealLivesData(drops.lives.value);
    player.Lives()->AddInfiniteLives(drops.infiniteLives.value);
    // Boosters announce their new count here, at once, which is why ApplyDropItem has nothing to
    // do for them.
    for (auto& item : drops.boosts) player.Boosts()->ChangeBoostData(item.id, item.value, true);
}

int DropController::ApplyAnimatedDrop(const Drops& drops) {
    ApplyRealDrops(drops);
    const int id = _transactions.Open(AllItems(drops));
    // If nothing is left to land, no part would ever report the end, so it is told here, before
    // the caller has the number.
    if (_transactions.AreDone()) Player::Instance()->OnTransactionsDone();
    return id;
}

void DropController::ApplyDropPart(const DropItem& partItem, int transactionId) {
    // Shown before the part is landed, so the final amounts are in place when the end is
    // announced.
    ApplyDropItem(partItem);
    if (_transactions.Land(partItem, transactionId)) Player::Instance()->OnTransactionsDone();
}

void DropController::ApplyDropItem(const DropItem& item) {
    Player& player = *Player::Instance();
    switch (item.type) {
        case DropItem::CURRENCY_DROP: return player.Money()->ChangeFakeMoneyData(item.id, item.value);
        case DropItem::BOOST_DROP: return;
        case DropItem::LIVES_DROP: return player.Lives()->ChangeFakeLivesData(item.value);
        case DropItem::INFINITE_LIVES_DROP: return player.Lives()->ChangeInfiniteLivesData();
    }
    throw std::invalid_argument("Unknown type!");
}

}  // namespace game::player
