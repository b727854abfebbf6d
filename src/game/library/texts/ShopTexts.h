/*
 * Holds the words for what the player can buy or get for an advert, with a record for each window.
 * The strings are plain data; which way to pay is offered is decided by the windows.
 */
#pragma once
#include "game/library/texts/Texts.h"

namespace game::library {

// Texts of what is sold, for keys, money or an advert.
struct ShopTexts {
    TEXTS(Bank, bank, title, moreOffers, moreOffersBtn, discount, free, ribbonText, closed, closedDescription);
    // Two ways to get lives in one window: an advert and a purchase, each with its own description
    // and button.
    TEXTS(RestoreLives, restoreLives, title, byDescription, adsDescription, adsBtn, buyBtn);
    TEXTS(LivesInfinityEnoughWindow, livesInfinityEnoughWindow, title, exitButton, description);
    TEXTS(TurnsBankAction, turnsBankAction, title, additionalTurns, bankBtn);
    TEXTS(BoostBankBuy, boostBankBuy, title, bankBtn);
    TEXTS(Adv, adv, title, btnText, description, timeDescription);
    TEXTS(AdsAlert, adsAlert, title, description, btn);
    TEXTS(PendingPurchases, pendingPurchases, title, description);
    FIELDS(bank, restoreLives, livesInfinityEnoughWindow, turnsBankAction, boostBankBuy, adv, adsAlert,
           pendingPurchases)
};

}  // namespace game::library
