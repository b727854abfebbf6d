#include "ui/windows/LivesBuyWindow.h"

#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"
#include "windows/Sample.h"

// With a life or none at all.
template <int count>
static void Open() {
    game::player::LiveController& lives = *game::player::Player::Instance()->Lives();
    lives.ChangeLiveDatas(count - lives.Count());
    ui::OpenLivesBuyWindow();
}

static const windows::Sample samples[] = {{"LivesBuyWindow", Open<0>}, {"LivesBuyWindow with a life", Open<1>}};
