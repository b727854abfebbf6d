/*
 * Registers one sample, which opens the admin gift window with a drop that is built afresh at each
 * opening.
 */
#include "game/library/shop/BoostLibrary.h"
#include "ui/windows/gifts/AdminDropWindow.h"
#include "windows/Sample.h"

// As many as there are in the first purchase, the largest that may come late.
static game::player::Drops SevenKinds() {
    using game::library::BoostLibrary;
    // The money, five boosters and endless lives make 1 + 5 + 1 = 7 kinds.
    game::player::Drops drops = game::player::Drops::CreateMoneyDrop(12000);
    for (const int id : {BoostLibrary::ID_WHIP, BoostLibrary::ID_MAUL, BoostLibrary::ID_CAT_BOMB, BoostLibrary::ID_COIN,
                         BoostLibrary::ID_COLOR_BOMB})
        drops.boosts.push_back(game::player::BoostDropItem(id, 12));
    drops.infiniteLives = game::player::InfiniteLivesDropItem(120);
    return drops;
}

// Null in last place: no button leaves this window.
static const windows::Sample gift{
    "AdminDropWindow", [] { ui::OpenAdminDropWindow("Sorry!", "The sea was rough today.", SevenKinds(), {}, {}); },
    nullptr};
