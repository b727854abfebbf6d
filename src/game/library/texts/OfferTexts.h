/*
 * Holds the words for special offers, one record for each kind of offer.
 */
#pragma once
#include "game/library/texts/Texts.h"

namespace game::library {

// Texts of special offers.
struct OfferTexts {
    TEXTS(WithImageBankAction, withImageBankAction, title, marketTitle, sale);
    TEXTS(SingleSpecialOffer, singleSpecialOffer, closeBtn, timerDescription);
    // Two descriptions for one window, to be chosen by whether the piggy is complete.
    TEXTS(PiggySpecialOffer, piggy, completeDescription, notCompleteDescription);
    FIELDS(withImageBankAction, singleSpecialOffer, piggy)
};

}  // namespace game::library
