/*
 * Shows the session alert in a window that ignores clicks on the hider and is set not to end with
 * the scene, so that it stays up when another scene comes.
 */
#include "ui/windows/alerts/SessionAlertWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/AlertTexts.h"

namespace ui {

COMPONENT(SessionAlertWindow, Window, _title, _subtitle)

void SessionAlertWindow::Load(const IWindowArgs&) {
    const auto& texts = Texts<game::library::AlertTexts>().sessionAlert;
    _title->SetText(texts.title);
    _subtitle->SetText(texts.subtitle);
    Root().SetClosedByHiderClick(false);
    Root().SetEndsWithScene(false);
}

SessionAlertWindow& OpenSessionAlertWindow(bool useQueue) {
    return GameWindowManager::OpenWindow<SessionAlertWindow>("SessionAlertWindow", {}, useQueue);
}

}  // namespace ui
