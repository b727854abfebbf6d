#include "ui/hud/map/LivesPanel.h"

#include <fmt/format.h>

#include "engine/scene/Fields.h"
#include "game/library/texts/HudTexts.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"
#include "ui/components/rewards/GameHudDropController.h"
#include "ui/windows/shop/LivesBuyWindow.h"
#include "ui/windows/shop/LivesInfinityEnoughWindow.h"

namespace ui {

using game::library::HudTexts;
using game::library::Texts;
using game::player::DropItem;

COMPONENT(LivesPanel, Panel, HUDReciever, _fullLivesCountText, _livesCountText, _addLivesButton, _hint, _livesIcon,
          _infinityIcon, _plusIcon)
COMPONENT(HardCurrencyPanel, Panel, HUDReciever, _addCurrencyButton, _hint)

// ---- Lives

void LivesPanel::Load() { _hint->SetText(Texts<HudTexts>()->lives.hint); }

void LivesPanel::Show() {
    GameHudDropController::Instance()->RegisterReceiver(DropItem::LIVES_DROP, *HUDReciever);
    Panel::Show();
}

void LivesPanel::AttachListeners() {
    listeners += _addLivesButton->OnClick.Add([](auto&) {
        const auto& lives = *game::player::Player::Instance()->Lives();
        if (lives.IsInfinite())
            OpenLivesInfinityEnoughWindow();
        else if (!lives.IsFull())
            OpenLivesBuyWindow();
    });
}

LivesPanel::State LivesPanel::Current() {
    const auto& lives = *game::player::Player::Instance()->Lives();
    const bool areInfinite = lives.IsInfinite();
    return {.count = lives.Count(),
            .areFull = lives.IsFull(),
            .areInfinite = areInfinite,
            .secondsLeft = areInfinite ? lives.InfiniteLivesTimeLeft() : lives.GetTimeToAutoIncrement()};
}

void LivesPanel::LateUpdate() {
    if (const State lives = Current(); lives != _shown) UpdateLives(lives);
}

static std::string TimeText(int seconds) {
    const int hours = seconds / 3600, minutes = seconds / 60 % 60;
    return hours ? fmt::format("{}:{:02}:{:02}", hours, minutes, seconds % 60)
                 : fmt::format("{}:{:02}", minutes, seconds % 60);
}

void LivesPanel::UpdateLives(const State& lives) {
    _shown = lives;
    _livesIcon->SetActive(!lives.areInfinite);
    _infinityIcon->SetActive(lives.areInfinite);
    _plusIcon->SetActive(!lives.areFull || lives.areInfinite);
    _fullLivesCountText->SetText(std::to_string(lives.count));
    const bool isTimed = lives.areInfinite || !lives.areFull;
    _livesCountText->SetText(isTimed ? TimeText(lives.secondsLeft) : Texts<HudTexts>()->lives.all);
}

// ---- Keys

void HardCurrencyPanel::Load() { _hint->SetText(Texts<HudTexts>()->hardCurrency.hint); }

void HardCurrencyPanel::Show() {
    GameHudDropController::Instance()->RegisterMoneyReceiver(game::shared::HardCurrency, *HUDReciever);
    Panel::Show();
}

}  // namespace ui
