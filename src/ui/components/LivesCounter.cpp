#include "ui/components/LivesCounter.h"

#include "engine/scene/Fields.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"

namespace ui {

COMPONENT(LivesCounter, Component, _count, _livesIcon, _infinityIcon)

void LivesCounter::Enabled() {
    auto& lives = *game::player::Player::Instance()->Lives();
    for (Event<>* event : {&lives.OnTick, &lives.OnFakeChanged}) _changes += event->Add([this] { Show(); });
    Show();
}

void LivesCounter::Show() {
    const auto& lives = *game::player::Player::Instance()->Lives();
    _livesIcon->SetActive(!lives.IsInfinite());
    _infinityIcon->SetActive(lives.IsInfinite());
    _count->SetText(lives.IsInfinite() ? lives.GetInfinityTime() : std::to_string(lives.FakeCount()));
}

}  // namespace ui
