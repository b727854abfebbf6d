/*
 * Shows whether a life is at stake, and the time of endless lives. Load picks the heart once; the
 * time is refreshed by ticks only between Enabled and Disabled.
 */
#include "ui/components/level/LifePanel.h"

#include "engine/scene/Fields.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"

namespace ui {

COMPONENT(LifePanel, Component, _brokenHeart, _infinityHeart, Optional(_endless), _infinityTimer)

static game::player::LiveController& PlayersLives() { return *game::player::Player::Instance()->Lives(); }

void LifePanel::Load() {
    const bool isAtStake = PlayersLives().IsLifeAtStake();
    _brokenHeart->SetActive(isAtStake);
    _infinityHeart->SetActive(!isAtStake);
    ShowTime();
}

void LifePanel::Enabled() {
    _ticks = PlayersLives().OnTick.Add([this] { ShowTime(); });
    // The time may be stale after a pause, so don't wait for the next tick.
    ShowTime();
}

void LifePanel::ShowTime() {
    if (_endless) _endless->SetActive(PlayersLives().IsInfinite());
    _infinityTimer->SetText(PlayersLives().GetInfinityTime());
}

}  // namespace ui
