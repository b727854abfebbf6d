/*
 * Reports on the offers, buys their packs and fills the piggy bank. Buying looks for the id in the
 * bank table first and goes to the part for keys only if the table lacks it. Either way all
 * refusals come before the drop, and the offer is told last that something was sold. The step
 * "offers" uses the answer differently: its report travels in the string that otherwise holds a
 * refusal, so it isn't empty even when all went well.
 */
#include <fmt/format.h>

#include <algorithm>

#include "devtools/steps/OfferReport.h"
#include "devtools/steps/Step.h"
#include "game/meta/offers/PiggySpecialOfferController.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/meta/offers/WithImageSpecialOfferController.h"
#include "game/player/resources/DropController.h"
#include "game/player/resources/PriceController.h"

namespace devtools {

using game::library::BankLibrary;
using game::meta::PiggySpecialOfferController;
using game::meta::SpecialOffersController;
using game::meta::WithImageSpecialOfferController;
using game::player::Drops;
using game::player::Player;

// The part of the picture that is for keys.
static Refusal BuyForKeys(Player& player, int id) {
    using enum WithImageSpecialOfferController::OfferSubItemType;
    auto* offer = SpecialOffersController::Instance()->GetOffer<WithImageSpecialOfferController>();
    // The item stays null without a controller or an active offer, so both cases end in the same
    // failure as a wrong id.
    const auto item = offer && offer->IsActive() ? offer->CurrentMarketItem() : nullptr;
    if (!item || item->id != id) throw Failure(fmt::format("no offer has the pack {}", id));
    if (offer->TestSubItemBought(Market, id)) return "it's bought already";
    const game::player::Price price(item->price);
    if (!player.Price()->CheckCanPayPrice(price)) return "there are too few keys";
    // Paying relies on the check just before it. The item is marked as bought at the end, and from
    // then on the test above refuses a second purchase.
    player.Price()->PayInstantPrice(price);
    player.Drop()->ApplyInstantDrop(Drops(item->drop));
    offer->OnSubItemBought(Market, id);
    return {};
}

// The map offers it. The pack of turns is there for whoever runs out of them.
static bool IsOffered(const game::library::BankLibItem& pack) {
    // A type without a controller can't be checked and counts as offered. Otherwise the offer must
    // be active and hold the pack, as its leading one or among bankIds.
    const auto* offer = SpecialOffersController::Instance()->GetOffer(pack.type);
    if (!offer || pack.type == game::shared::BankType::TurnsAction) return true;
    const auto& data = offer->Data();
    return offer->IsActive() && (data.bankId == pack.id || std::ranges::count(data.bankIds, pack.id) > 0);
}

// As the game does it, but without a store.
static Refusal BuyPack(Player& player, const Numbers& numbers) {
    // An id that is in the table never reaches BuyForKeys, even if the picture's item for keys has
    // the same one.
    const auto pack = BankLibrary::Instance()->GetItem(numbers.at(0));
    if (!pack) return BuyForKeys(player, numbers.at(0));
    if (!IsOffered(*pack)) return "it isn't offered now";
    auto& offers = *SpecialOffersController::Instance();
    // Null for each pack that isn't a piggy bank, so jar also decides below which drop is given.
    const auto* jar =
        pack->type == PiggySpecialOfferController::TYPE ? offers.GetOffer<PiggySpecialOfferController>() : nullptr;
    if (jar && !jar->MinBowsCountCollected()) return "there isn't enough in it yet";
    // What a piggy bank gives depends on how full it is, so its drop comes from the controller and
    // not from the table.
    player.Drop()->ApplyInstantDrop(jar ? jar->GetDrop() : Drops(pack->drop));
    // The clock counts in seconds and the billing in milliseconds: 1700000000 is stored as
    // 1700000000000.
    player.AddBilling({.timestamp = player.Clock().GetTimeStamp() * 1000, .bankId = pack->id, .price = pack->usdPrice});
    offers.OnSold(*pack, false);
    return {};
}

// A missing, inactive or full piggy bank is refused before Fill, so a refusal adds nothing.
static Refusal SpareTurns(Player&, const Numbers& numbers) {
    auto* jar = SpecialOffersController::Instance()->GetOffer<PiggySpecialOfferController>();
    if (!jar || !jar->IsActive()) return "there is no piggy bank now";
    if (jar->MaxBowsCountCollected()) return "it's full";
    jar->Fill(numbers.at(0));
    return {};
}

static const Step offers{"offers", "", "says of each offer when it comes, or why it doesn't", ReportOffers},
    buy{"buy", ":ID", "buys a pack of the table bank, or the one for keys of the picture that is offered", BuyPack},
    spare{"spare", ":TURNS", "fills the piggy bank as a level does that is won with so many turns left", SpareTurns};

}  // namespace devtools
