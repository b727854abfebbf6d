#include "game/library/shop/BoostLibrary.h"
#include "ui/windows/gifts/AdminDropWindow.h"
#include "windows/Sample.h"

static game::player::Drops SomeThings() {
    game::player::Drops drops = game::player::Drops::CreateMoneyDrop(100);
    drops.boosts = {game::player::BoostDropItem(game::library::BoostLibrary::ID_WHIP, 2),
                    game::player::BoostDropItem(game::library::BoostLibrary::ID_MAUL, 1)};
    drops.infiniteLives = game::player::InfiniteLivesDropItem(60);
    return drops;
}

static const windows::Sample gift{
    "AdminDropWindow", [] { ui::OpenAdminDropWindow("Sorry!", "The sea was rough today.", SomeThings(), {}, {}); },
    nullptr};
