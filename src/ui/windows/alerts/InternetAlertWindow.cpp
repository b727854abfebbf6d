/*
 * Shows the usual internet alert, with a subtitle of the caller's if there is one. The openers
 * pack their parameters into the window's arguments, and Load reads them back; the caller's action
 * travels as the CloseCallback.
 */
#include "ui/windows/alerts/InternetAlertWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/AlertTexts.h"

namespace ui {

COMPONENT(InternetAlertWindow, Window, _title, _subtitle)

void InternetAlertWindow::Load(const IWindowArgs& args) {
    const auto& alert = dynamic_cast<const InternetAlertWindowArgs&>(args);
    const auto& usual = Texts<game::library::AlertTexts>().internetAlert;
    _title->SetText(usual.title);
    _subtitle->SetText(alert.Subtitle.empty() ? usual.subtitle : alert.Subtitle);
    // The rest takes away the ways out: the close button, a click on the hider, and changes to the
    // hider's state. A window that can be closed keeps them.
    if (alert.CanClose) return;
    _closeBtn->object.SetActive(false);
    Root().SetClosedByHiderClick(false);
    WindowManager::Instance()->Hider().LockState();
}

InternetAlertWindow& OpenInternetAlertWindow(core::Action onDone, bool canClose, const std::string& subtitle,
                                             bool useQueue, engine::Object* opener) {
    InternetAlertWindow::InternetAlertWindowArgs args;
    args.Subtitle = subtitle;
    args.CanClose = canClose;
    args.CloseCallback = std::move(onDone);
    return GameWindowManager::OpenWindow<InternetAlertWindow>("InternetAlertWindow", args, useQueue, opener);
}

void TellNoInternet(core::Action onClosed) { OpenInternetAlertWindow(std::move(onClosed), true, {}, false); }

}  // namespace ui
