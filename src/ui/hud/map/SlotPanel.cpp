/*
 * Shows a wheel button with its remaining time, and opens the wheel's window or, offline, the
 * internet alert. The wheel's events and Show lead to Refresh, which sets both the timer text and
 * whether the panel is wanted.
 */
#include "ui/hud/map/SlotPanel.h"

#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/TimeUtil.h"
#include "game/library/texts/HudTexts.h"
#include "game/meta/events/EventsController.h"
#include "game/meta/purchases/Purchases.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/gifts/SlotWindow.h"

namespace ui {

COMPONENT(SlotPanel, SidePanel, _slotBtn, _hint, _timerText)

static game::meta::RouletteEventController& Wheel() {
    return game::meta::EventsController::Instance()->RouletteEvent();
}

void SlotPanel::Load() { _hint->SetText(game::library::Texts<game::library::HudTexts>()->slot.hint); }

void SlotPanel::AttachListeners() {
    listeners += _slotBtn->OnClick.Add([](auto&) {
        if (engine::OnlineStatus::Instance()->IsOnline()) return OpenSlotWindow();
        OpenInternetAlertWindow();
    });
    listeners += Wheel().OnInternalDataChanged.Add([this] { Refresh(); });
    listeners += Wheel().OnUpdate.Add([this](int) { Refresh(); });
}

void SlotPanel::Show() {
    // Before the base shows the panel, so that it doesn't come up with an old time.
    Refresh();
    SidePanel::Show();
}

void SlotPanel::Refresh() {
    _timerText->SetText(game::library::TimeUtil::SecondsToTimeString(Wheel().GetLeftTime(), false));
    // Purchases must be ready too, not just the wheel, or the button isn't wanted.
    SetWanted(Wheel().IsReadyToShow() && game::meta::Purchases::Instance()->IsReady());
}

}  // namespace ui
