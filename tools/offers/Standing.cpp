/*
 * Replaces the player's special offers by a chosen set. Stand empties the stored offers, has Put
 * fill in one for each wanted entry, and only then lets the controller set itself up from their
 * kinds. `standing` keeps these kinds for AreReady, which asks the controller about each.
 */
#include "offers/Standing.h"

#include <algorithm>

#include "game/library/shop/MarketLibrary.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"

namespace offers {

using game::meta::SpecialOffersController;
using game::shared::BankType;

static std::vector<BankType> standing;

static void Put(const Standing& wanted) {
    game::player::Player& player = *game::player::Player::Instance();
    game::player::SpecialOfferItem& offer = player.GetData().specialOfferData.GetOffer(wanted.kind);
    const auto packs = game::library::BankLibrary::Instance()->GetItemsByType(wanted.kind);
    const auto& pack = packs.at(wanted.first);
    offer.bankId = pack->id;
    // This kind sells two packs side by side, so `first` can't be the last of them: at() would
    // throw.
    if (wanted.kind == BankType::WithImage) {
        offer.bankIds = {pack->id, packs.at(wanted.first + 1)->id};
        offer.marketId = game::library::MarketLibrary::Instance()->GetItemByBundle(pack->Bundle().get())->id;
    }
    offer.beginShowTime = static_cast<int>(player.Clock().GetTimeStamp()) - 1;
    // With a duration of 3600 and 60 left, the offer began 3541 seconds ago.
    if (wanted.left > 0) offer.beginShowTime += wanted.left - pack->duration;
    // Comes last, so that it can override whatever was set above.
    if (wanted.change) wanted.change(offer);
}

void Stand(const std::vector<Standing>& all) {
    game::player::Player::Instance()->GetData().specialOfferData.offers.clear();
    standing.clear();
    for (const Standing& wanted : all) {
        Put(wanted);
        standing.push_back(wanted.kind);
    }
    SpecialOffersController::Instance()->SetUpAgain(standing);
}

bool AreReady() {
    return std::ranges::all_of(standing, [](BankType kind) {
        const auto* offer = SpecialOffersController::Instance()->GetOffer(kind);
        return offer && offer->IsReadyToShow();
    });
}

}  // namespace offers
