#include "game/meta/offers/PackSpecialOfferControllers.h"

#include "game/player/Player.h"

namespace game::meta {

using player::Player;
using player::SpecialOfferItem;

SpecialOfferController::Pack PackSpecialOfferController::PrepareNextMainBankItemForActivation() {
    Player& player = *Player::Instance();
    for (const Pack& pack : library::BankLibrary::Instance()->EnumerateItems())
        if (pack->type == Type() && player.CheckTargeting(pack->targeting) &&
            player.CheckAndUpdateLevelShowRange(*pack) && CheckLimits(*pack))
            return pack;
    return nullptr;
}

void PackSpecialOfferController::OnBought(int bankItemId) {
    SpecialOfferItem& data = Data();
    data.bankId = bankItemId;
    const int count = SpecialOfferItem::ChangeItemBuyOrShowCount(data.boughtBankItems, bankItemId,
                                                                 SpecialOfferItem::CounterType::Buy, 1, true);
    SpecialOfferItem::ChangeItemFullBuyCount(data.boughtBankItems, bankItemId, count, false);
    NoteBought();
}

}  // namespace game::meta
