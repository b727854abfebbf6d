/*
 * Puts the player's money, boosts and lives behind the Purse interface that the windows use. It
 * keeps no amounts of its own: each question goes to the player's controllers at that moment, and
 * their events are passed on as OnChanged so that whoever shows the amounts can ask again.
 */
#include "app/session/PlayersPurse.h"

#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/resources/PriceController.h"
#include "ui/windows/shop/BankWindow.h"
#include "ui/windows/shop/LivesBuyWindow.h"
#include "ui/windows/shop/LivesInfinityEnoughWindow.h"

namespace app {

static game::player::MoneyController& Money() { return *game::player::Player::Instance()->Money(); }
static game::player::BoostsController& Boosts() { return *game::player::Player::Instance()->Boosts(); }

PlayersPurse::PlayersPurse() {
    // Both handlers hold this, so the subscriptions are kept in a member and end with the purse.
    _changes += Money().OnFakeChanged.Add([this] { OnChanged(); });
    _changes += Boosts().OnCountChanged.Add([this](int) { OnChanged(); });
    _changes += game::player::Player::Instance()->Price()->OnBankWanted.Add([] { ui::OpenBankWindow({}, {}, false); });
}

int PlayersPurse::Keys() const { return Money().GetHardCount(); }
int PlayersPurse::ShownKeys() const { return Money().GetFakeHardCount(); }
// The price comes in as a positive number and goes out as a change: Pay(30) passes on -30.
void PlayersPurse::Pay(int keys) { Money().ChangeMoneyDatas(1, -keys); }
int PlayersPurse::BoostCount(int boostId) const { return Boosts().GetBoostCount(boostId); }
void PlayersPurse::AddBoosts(int boostId, int count) { Boosts().ChangeBoostData(boostId, count, true); }

ui::Purse::LivesState PlayersPurse::Lives() const {
    const game::player::LiveController& lives = *game::player::Player::Instance()->Lives();
    // Asked once, so that the flag and the choice of the time below can't disagree.
    const bool areInfinite = lives.IsInfinite();
    return {.count = lives.Count(),
            .areFull = lives.IsFull(),
            .areInfinite = areInfinite,
            .secondsLeft = areInfinite ? lives.InfiniteLivesTimeLeft() : lives.GetTimeToAutoIncrement()};
}

void PlayersPurse::OfferLives() {
    const game::player::LiveController& lives = *game::player::Player::Instance()->Lives();
    // Endless lives are asked about first, as they have a window of their own. With full lives
    // nothing opens.
    if (lives.IsInfinite())
        ui::OpenLivesInfinityEnoughWindow();
    else if (!lives.IsFull())
        ui::OpenLivesBuyWindow();
}

}  // namespace app
