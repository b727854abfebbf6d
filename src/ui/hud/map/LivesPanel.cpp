/*
 * Names two panels as the places where lives and keys of rewards land, and opens a window for a
 * tap beside the lives. Both register with the drop controller before the base class shows them.
 * The keys panel attaches no click of its own; MapHud does that for its copies.
 */
#include "ui/hud/map/LivesPanel.h"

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

COMPONENT(LivesPanel, Panel, HUDReciever, _addLivesButton, _hint)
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
        // Infinite lives are asked about first, so they get their own window whatever IsFull says.
        // With finite lives that are full, a tap does nothing.
        if (lives.IsInfinite())
            OpenLivesInfinityEnoughWindow();
        else if (!lives.IsFull())
            OpenLivesBuyWindow();
    });
}

// ---- Keys

void HardCurrencyPanel::Load() { _hint->SetText(Texts<HudTexts>()->hardCurrency.hint); }

void HardCurrencyPanel::Show() {
    GameHudDropController::Instance()->RegisterMoneyReceiver(game::shared::HardCurrency, *HUDReciever);
    Panel::Show();
}

}  // namespace ui
