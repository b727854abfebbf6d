/*
 * Chooses what to sell by walking the table of products in order, so the place of a row is its
 * priority. The same order shows when a pack can never come: an earlier one without limits is
 * targeted at least as widely. A purchase is first counted for its pack in the player's document,
 * and then ends the offer.
 */
#include "game/meta/offers/PackSpecialOfferControllers.h"

#include "game/player/Player.h"
#include "game/player/Targeting.h"
#include "game/player/rewards/Drops.h"

namespace game::meta {

using player::Drops;
using player::Player;
using player::SpecialOfferItem;

SpecialOfferController::Pack PackSpecialOfferController::PrepareNextMainBankItemForActivation() {
    Player& player = *Player::Instance();
    // CheckLimits reads the counter of shows that CheckAndUpdateLevelShowRange may just have
    // renewed, so it has to come after it.
    for (const Pack& pack : library::BankLibrary::Instance()->EnumerateItems())
        if (pack->type == Type() && Drops::AreKnown(pack->drop) && player.CheckTargeting(pack->targeting) &&
            player.CheckAndUpdateLevelShowRange(*pack) && CheckLimits(*pack))
            return pack;
    return nullptr;
}

SpecialOfferController::Pack FindPackThatShutsOut(const library::BankLibItem& pack) {
    using enum shared::BankType;
    if (pack.type != Single && pack.type != TurnsAction && pack.type != Conversion) return nullptr;
    for (const auto& other : library::BankLibrary::Instance()->GetItemsByType(pack.type)) {
        if (other->id == pack.id) break;
        // A limit or a range of levels would at some time make the earlier pack step aside and let
        // this one through.
        if (other->limitShow <= 0 && other->limitShop <= 0 && other->showRanges.empty() &&
            Drops::AreKnown(other->drop) && player::IsTargetingAsWide(other->targeting, pack.targeting))
            return other;
    }
    return nullptr;
}

// One that was paid late leaves the one alone that has taken its place.
void PackSpecialOfferController::OnBought(int bankItemId) {
    SpecialOfferItem& data = Data();
    const int count = SpecialOfferItem::ChangeItemBuyOrShowCount(data.boughtBankItems, bankItemId,
                                                                 SpecialOfferItem::CounterType::Buy, 1, true);
    SpecialOfferItem::ChangeItemFullBuyCount(data.boughtBankItems, bankItemId, count, false);
    if (data.bankId != bankItemId && IsActive()) return SaveState();
    data.bankId = bankItemId;
    NoteBought();
}

}  // namespace game::meta
