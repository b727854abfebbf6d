/*
 * Runs one button that has two directions. Show settles in _leadsBack whether the map is being
 * played, and the hint, the arrow and the click all follow that until the next Show. Updates of
 * the event only call Refresh.
 */
#include "ui/hud/map/AutoEventPanel.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/HudTexts.h"
#include "game/map/IMapGame.h"
#include "game/meta/events/EventsController.h"
#include "ui/windows/gifts/AutoEventTransitionWindow.h"

namespace ui {

using game::map::IMapGame;

COMPONENT(AutoEventPanel, SidePanel, _autoEventButton, _hint, _eventImage, _wayBack)

static game::meta::AutoEventController& Endless() { return game::meta::EventsController::Instance()->AutoEvent(); }

void AutoEventPanel::AttachListeners() {
    listeners += _autoEventButton->OnClick.Add([this](auto&) { OnClick(); });
    listeners += Endless().OnUpdate.Add([this](int) { Refresh(); });
}

void AutoEventPanel::Show() {
    _leadsBack = !IMapGame::Instance()->IsMapBeingPlayed();
    _wayBack->SetActive(_leadsBack);
    Refresh();
    SidePanel::Show();
}

void AutoEventPanel::Refresh() {
    const bool isReady = Endless().IsReadyToShow();
    // The icon is fetched once, when the event is first ready, and kept while the image has a
    // sprite.
    if (isReady && !_eventImage->Sprite()) _eventImage->SetSprite(Endless().Factory()->GetSprite("panel_ico", true));
    if (_leadsBack)
        _hint->SetText(game::library::Texts<game::library::HudTexts>()->gamePanel.navigatorHint);
    else if (isReady)
        _hint->SetText(Endless().LibItem()->title);
    // The way back stays open even if the event is no longer ready.
    SetWanted(isReady || _leadsBack);
}

void AutoEventPanel::OnClick() const {
    if (_leadsBack) return IMapGame::Instance()->OnChangeLocationManual();
    OpenAutoEventTransitionWindow([] { IMapGame::Instance()->TryShowAutoEvent(); });
}

}  // namespace ui
