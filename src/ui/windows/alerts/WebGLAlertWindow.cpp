/*
 * Shows a server error with a button that tries again. Load starts it with the alert icon; a click
 * locks the button, swaps in the loading icon and hands the request callback a function to report
 * to. Success closes the window, and failure brings back the icon and the button for another try.
 */
#include "ui/windows/alerts/WebGLAlertWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/AlertTexts.h"

namespace ui {

COMPONENT(WebGLAlertWindow, Window, _title, _subtitle, _alertIcon, _loadingIcon, _checkButton)

void WebGLAlertWindow::Load(const IWindowArgs& args) {
    _requestCallback = dynamic_cast<const WebGLAlertWindowArgs&>(args).RequestCallback;
    _title->SetText(Texts<game::library::AlertTexts>().internetAlert.title);
    _subtitle->SetText(Texts<game::library::AlertTexts>().alert.serverError);
    _checkButton->SetText(Texts<game::library::AlertTexts>().alert.serverErrorButton);
    ShowLoading(false);
    Root().SetClosedByHiderClick(false);
}

void WebGLAlertWindow::AttachListeners() {
    listeners += _checkButton->OnClick.Add([this](auto&) { OnCheckButtonClick(); });
}

void WebGLAlertWindow::ShowLoading(bool isLoading) {
    _alertIcon->SetActive(!isLoading);
    _loadingIcon->SetActive(isLoading);
}

void WebGLAlertWindow::OnCheckButtonClick() {
    // Locked until the answer comes, so that a second click can't start another request meanwhile.
    _checkButton->Lock();
    ShowLoading(true);
    if (_requestCallback)
        _requestCallback(While(this, [this](bool success) {
            ShowLoading(false);
            // Only a failure unlocks the button: after a success the window is on its way out.
            success ? Close() : _checkButton->Unlock();
        }));
}

WebGLAlertWindow* OpenWebGLAlertWindow(WebGLAlertWindow::RequestCallback requestCallback, core::Action onDone) {
    // Being static, it remembers the window between calls. While it still refers to one, a further
    // call returns null, and neither of the callbacks passed to it is kept or called.
    static engine::Ref<WebGLAlertWindow> there;
    if (there) return nullptr;
    WebGLAlertWindow::WebGLAlertWindowArgs args;
    args.RequestCallback = std::move(requestCallback);
    args.CloseCallback = std::move(onDone);
    there = &GameWindowManager::OpenWindow<WebGLAlertWindow>("WebGLAlertWindow", args);
    return there.Get();
}

}  // namespace ui
