// Special offers in each of their states.
#include "offers/Standing.h"
#include "ui/windows/offers/FirstPaySpecialOfferWindow.h"
#include "ui/windows/offers/PiggySpecialOfferWindow.h"
#include "ui/windows/offers/SingleSpecialOfferWindow.h"
#include "ui/windows/offers/WithImageBankActionWindow.h"
#include "windows/Sample.h"

namespace {

using game::player::SpecialOfferItem;
using game::shared::BankType;

// 42 is below 60, so an offer given LAST_MINUTE has less than a minute to run.
constexpr int WHOLE = 0, LAST_MINUTE = 42;  // seconds that are left

// Puts up this one offer and runs the stage until offers::AreReady holds, so that the window
// opened next finds the offer in place. It goes through Ground::Instance(), so a Ground must be
// alive.
void Offer(const offers::Standing& offer) {
    offers::Stand({offer});
    windows::Ground::Instance()->stage.RunUntil(offers::AreReady);
}

// ---- The jar of keys

template <int keys, int left = WHOLE>
void OpenJar() {
    // The lambda needs no capture, since keys is a template argument. It writes the count into the
    // offer's item, which is where the window's number comes from: OpenJar<265> gives bowsInPiggy
    // = 265.
    Offer({BankType::Piggy, left, 0, [](SpecialOfferItem& offer) { offer.bowsInPiggy = keys; }});
    ui::OpenPiggySpecialOfferWindow();
}

const windows::Sample jars[] = {{"Piggy empty", OpenJar<0>},
                                {"Piggy half full", OpenJar<265>},
                                {"Piggy full", OpenJar<400>},
                                {"Piggy in its last minute", OpenJar<60, LAST_MINUTE>}};

// ---- One pack

template <size_t pack, int left = WHOLE>
void OpenPack() {
    Offer({BankType::Single, left, pack});
    ui::OpenSingleSpecialOfferWindow();
}

const windows::Sample packs[] = {{"Single for newcomers", OpenPack<0>},
                                 {"Single with boosters", OpenPack<1>},
                                 {"Single in its last minute", OpenPack<2, LAST_MINUTE>}};

const windows::Sample firstPay{"FirstPay", [] {
                                   Offer({BankType::Conversion});
                                   ui::OpenFirstPaySpecialOfferWindow();
                               }};

// ---- A picture

void BuyTwoCards(SpecialOfferItem& offer) {
    using enum SpecialOfferItem::CounterType;
    // Counts one purchase among the market items and one among the bank items, which makes the two
    // cards. The offer must have at least one bank id, as bankIds[0] is read unchecked.
    SpecialOfferItem::ChangeItemBuyOrShowCount(offer.boughtMarketItems, offer.marketId, Buy, 1, true);
    SpecialOfferItem::ChangeItemBuyOrShowCount(offer.boughtBankItems, offer.bankIds[0], Buy, 1, true);
}

template <size_t picture, int left = WHOLE>
void OpenPicture() {
    // Pictures are numbered 0 and 1 here but lie two apart for the offer: OpenPicture<0> passes 0,
    // OpenPicture<1> passes 2. The other two openers count in the same way.
    Offer({BankType::WithImage, left, 2 * picture});
    ui::OpenWithImageBankActionWindowWindow();
}
template <size_t picture>
void OpenHalfPicture() {
    Offer({BankType::WithImage, WHOLE, 2 * picture, BuyTwoCards});
    ui::OpenWithImageBankActionWindowWindow();
}
template <size_t picture>
void OpenWholePicture() {
    // Starts from the half-bought window and then plays the end of the purchase on it, so the
    // offer itself still counts just the two cards of BuyTwoCards.
    OpenHalfPicture<picture>();
    // The window just opened must already be on top here. The cast is to a reference, so another
    // kind of window would throw std::bad_cast. Both the upright and the sideways twin are told,
    // so that the state is the same whichever way the screen is held.
    auto& root = dynamic_cast<ui::OrientableWindow&>(*ui::WindowManager::Instance()->TopWindow());
    for (ui::Window* twin : {&root.VerticalWindow(), &root.HorizontalWindow()})
        dynamic_cast<ui::WithImageBankActionWindow&>(*twin).BuyingFullContent(false);
}

const windows::Sample pictures[] = {
    {"WithImage fresh", OpenPicture<0>},           {"WithImage half bought", OpenHalfPicture<0>},
    {"WithImage whole", OpenWholePicture<0>},      {"WithImage dive half bought", OpenHalfPicture<1>},
    {"WithImage dive whole", OpenWholePicture<1>}, {"WithImage in its last minute", OpenPicture<1, LAST_MINUTE>}};

}  // namespace
