/*
 * Keeps the label in step with the key count while the component is enabled.
 */
#include "ui/components/KeysCounter.h"

#include "engine/scene/Fields.h"
#include "game/player/Player.h"
#include "game/player/resources/MoneyController.h"

namespace ui {

COMPONENT(KeysCounter, Component, _count)

void KeysCounter::Enabled() {
    auto& money = *game::player::Player::Instance()->Money();
    auto show = [this, &money] { _count->SetText(std::to_string(money.GetFakeHardCount())); };
    _changes = money.OnFakeChanged.Add(show);
    // The event tells only of changes, so the first value is written here.
    show();
}

}  // namespace ui
