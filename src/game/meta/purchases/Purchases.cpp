#include "game/meta/purchases/Purchases.h"

#include <fmt/core.h>

#include "core/Juggler.h"
#include "game/player/Player.h"
#include "game/player/resources/DropController.h"

namespace game::meta {

bool Purchases::IsReady() const { return true; }

std::string Purchases::PriceOf(const BankLibItem& item) const { return fmt::format("${:.2f}", item.usdPrice); }

player::Drops Purchases::RewardOf(const Sale& sale) const {
    if (!sale.reward.IsEmpty()) return sale.reward;
    const auto kind = _kinds.find(sale.item->type);
    return kind != _kinds.end() && kind->second.reward ? kind->second.reward(*sale.item)
                                                       : player::Drops(sale.item->drop);
}

void Purchases::Buy(const Sale& sale, std::function<void(SaleEnd, int)> onDone) {
    core::Juggler::Invoke(this, 0, [this, sale, onDone = std::move(onDone)] {
        const int transaction = player::Player::Instance()->Drop()->ApplyAnimatedDrop(RewardOf(sale));
        if (const auto kind = _kinds.find(sale.item->type); kind != _kinds.end() && kind->second.note)
            kind->second.note(*sale.item, false);
        onDone(SaleEnd::Bought, transaction);
    });
}

}  // namespace game::meta
