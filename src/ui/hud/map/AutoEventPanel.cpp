#include "ui/hud/map/AutoEventPanel.h"

#include "engine/scene/Fields.h"
#include "game/map/IMapGame.h"
#include "game/meta/events/EventsController.h"
#include "ui/windows/gifts/AutoEventTransitionWindow.h"

namespace ui {

COMPONENT(AutoEventPanel, SidePanel, _autoEventButton, _hint, _eventImage)

static game::meta::AutoEventController& Endless() { return game::meta::EventsController::Instance()->AutoEvent(); }

void AutoEventPanel::AttachListeners() {
    listeners += _autoEventButton->OnClick.Add(
        [](auto&) { OpenAutoEventTransitionWindow([] { game::map::IMapGame::Instance()->TryShowAutoEvent(); }); });
    listeners += Endless().OnUpdate.Add([this](int) { Refresh(); });
}

void AutoEventPanel::Show() {
    Refresh();
    SidePanel::Show();
}

void AutoEventPanel::Refresh() {
    const bool isReady = Endless().IsReadyToShow();
    if (isReady && !_eventImage->Sprite()) {
        _eventImage->SetSprite(Endless().Factory()->GetSprite("panel_ico", true));
        _hint->SetText(Endless().LibItem()->title);
    }
    SetWanted(isReady);
}

}  // namespace ui
