#include "ui/components/level/LifePanel.h"

#include "engine/scene/Fields.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"

namespace ui {

COMPONENT(LifePanel, Component, _brokenHeart, _infinityHeart, _infinityTimer)

static game::player::LiveController& PlayersLives() { return *game::player::Player::Instance()->Lives(); }

void LifePanel::Load() {
    const bool isInfinite = PlayersLives().IsInfinite();
    _brokenHeart->SetActive(!isInfinite);
    _infinityHeart->SetActive(isInfinite);
    ShowTime();
}

void LifePanel::Enabled() {
    _ticks = PlayersLives().OnTick.Add([this] { ShowTime(); });
}

void LifePanel::ShowTime() { _infinityTimer->SetText(PlayersLives().GetInfinityTime()); }

}  // namespace ui
