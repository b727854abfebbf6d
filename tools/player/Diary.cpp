/*
 * Keeps a text of offers that come and go, each line with the game's time. The constructor notes
 * the offers already active without a line and subscribes to later ones; Look compares what was
 * noted with the present state and drops what has gone.
 */
#include "player/Diary.h"

#include <fmt/format.h>

#include "devtools/steps/OfferReport.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/player/Player.h"

using devtools::MomentText;
using game::meta::SpecialOfferController;
using game::meta::SpecialOffersController;

void Diary::Write(const std::string& line) {
    _text += fmt::format("{}  {}\n", MomentText(game::player::Player::Instance()->Clock().GetTimeStamp()), line);
}

Diary::Diary() {
    for (auto* offer : SpecialOffersController::Instance()->ActiveOffers()) _standing[offer->Type()] = offer->Data();
    // Look comes first, so that an earlier run of the same type gets its line before its entry is
    // overwritten. The handler holds this, so the diary must stay in place while subscribed.
    _begins = SpecialOffersController::Instance()->OfferReactivatedEvent.Add([this](SpecialOfferController& offer) {
        Look();
        _standing[offer.Type()] = offer.Data();
        const auto pack = offer.CurrentMainBankItem();
        Write(fmt::format("{} comes until {}", devtools::NameOf(*pack),
                          MomentText(int64_t{offer.Data().beginShowTime} + pack->duration)));
    });
}

void Diary::Look() {
    std::erase_if(_standing, [this](const auto& entry) {
        const auto& [type, was] = entry;
        const SpecialOfferController& offer = *SpecialOffersController::Instance()->GetOffer(type);
        // The same type with another beginShowTime is a new run, so the noted one has gone even
        // though the offer is active.
        if (offer.IsActive() && offer.Data().beginShowTime == was.beginShowTime) return false;
        const bool isSold = was.beginBuyTime >= was.beginShowTime || offer.IsBought();
        Write(fmt::format("{} goes, {}", devtools::NameOf(*game::library::BankLibrary::Instance()->GetItem(was.bankId)),
                          isSold ? "sold" : "unsold"));
        return true;
    });
}
