/*
 * Opens the window that sells a booster, for the whip and as from inside a level.
 */
#include "ui/windows/shop/BoostBuyWindow.h"

#include "windows/Sample.h"

using game::library::BoostLibrary;

static const windows::Sample boostBuy{
    "BoostBuyWindow",
    [] { ui::OpenBoostBuyWindow(BoostLibrary::Instance()->GetItem(BoostLibrary::ID_WHIP), "inside_level"); }};
