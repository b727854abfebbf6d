/*
 * Shows a message with one button and can hold the player at it. The opener packs the texts and
 * the closing rule into the arguments, and Load keeps the rule in a field for later taps. The
 * action of the opener isn't called here: it travels in the arguments as `CloseCallback`.
 */
#include "ui/windows/alerts/AlertWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/AlertTexts.h"

namespace ui {

COMPONENT(AlertWindow, Window, _title, _description, _okBtn)

void AlertWindow::Load(const IWindowArgs& args) {
    const auto& alert = dynamic_cast<const AlertWindowArgs&>(args);
    _title->SetText(alert.Title);
    _description->SetText(alert.Description);
    _okBtn->SetText(alert.OkButton);
    _canClose = alert.CanClose;
    // What follows is only for a window that has to stay: a tap beside it must not close it
    // either.
    if (_canClose) return;
    Root().SetClosedByHiderClick(false);
    WindowManager::Instance()->Hider().LockState();
}

void AlertWindow::AttachListeners() {
    listeners += _okBtn->OnClick.Add([this](auto&) { OnCloseClick(); });
}

void AlertWindow::OnCloseClick() {
    // The button comes through here too, so the rule holds for it as well.
    if (_canClose) Close();
}

AlertWindow& OpenAlertWindow(const std::string& title, const std::string& description, const std::string& button,
                             core::Action onClose, bool canClose, bool useQueue, engine::Object* opener) {
    AlertWindow::AlertWindowArgs args;
    args.Title = title;
    args.Description = description;
    args.OkButton = button;
    args.CanClose = canClose;
    args.CloseCallback = std::move(onClose);
    return GameWindowManager::OpenWindow<AlertWindow>("AlertWindow", args, useQueue, opener);
}

void TellNoAnswer(core::Action onClose) {
    const auto texts = game::library::Texts<game::library::AlertTexts>();
    OpenAlertWindow(texts->alert.title, texts->alert.internetDescription, texts->alert.btn, std::move(onClose), true,
                    false);
}

}  // namespace ui
