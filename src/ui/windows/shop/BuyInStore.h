#pragma once
#include "core/Action.h"
#include "game/meta/purchases/Purchases.h"

namespace ui {

// Sells something for real money, with all that belongs to it: the alert without a network, the sound, and the reward
// on its way to the counters. Then comes the answer.
void BuyInStore(game::meta::Sale sale, std::function<void(bool bought)> onDone);

// The store may still be on its way, or not have answered.
void TellShopIsClosed(core::Action onClosed = {}, bool useQueue = false);

}  // namespace ui
