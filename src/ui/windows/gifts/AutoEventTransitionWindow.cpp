/*
 * Shows the title, text and picture of the event that AutoEvent gives, and runs the caller's
 * action when the button is tapped online.
 */
#include "ui/windows/gifts/AutoEventTransitionWindow.h"

#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/GiftTexts.h"
#include "game/meta/events/EventsController.h"
#include "ui/windows/alerts/InternetAlertWindow.h"

namespace ui {

COMPONENT(AutoEventTransitionWindow, Window, _title, _description, _goToEventBtn, _picture)

void AutoEventTransitionWindow::Load(const IWindowArgs& args) {
    const auto& event = game::meta::EventsController::Instance()->AutoEvent();
    _go = dynamic_cast<const AutoEventTransitionWindowArgs&>(args).Go;
    _title->SetText(event.LibItem()->title);
    _description->SetText(event.LibItem()->description);
    _goToEventBtn->SetText(Texts<game::library::GiftTexts>().autoEvent.btn);
    _picture->object.SetActive(event.IsReadyToShow());
    // The factory is asked for the picture only when the event is ready; otherwise the picture is
    // hidden.
    if (event.IsReadyToShow()) _picture->SetSprite(event.Factory()->GetSprite("windowPic", true));
}

void AutoEventTransitionWindow::AttachListeners() {
    listeners += _goToEventBtn->OnClick.Add([this](auto&) { GoToAutoEvent(); });
}

void AutoEventTransitionWindow::GoToAutoEvent() {
    // Offline the window stays open, so the button can be tapped again once there is a connection.
    if (!engine::OnlineStatus::Instance()->IsOnline()) return (void)OpenInternetAlertWindow();
    // Close may destroy the window and _go with it, so the action is copied first and called from
    // the local.
    const core::Action go = _go;
    Close();
    go();
}

void OpenAutoEventTransitionWindow(core::Action go) {
    AutoEventTransitionWindow::AutoEventTransitionWindowArgs args;
    args.Go = std::move(go);
    GameWindowManager::OpenWindow<AutoEventTransitionWindow>("AutoEventTransitionWindow", args, false);
    game::meta::EventsController::Instance()->AutoEvent().SaveOpenedWindowTime();
}

}  // namespace ui
