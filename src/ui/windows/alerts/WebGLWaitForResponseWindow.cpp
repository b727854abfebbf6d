/*
 * Shows a title and a subtitle given by the caller, and ignores clicks on the hider. It listens to
 * no button of its own; the opener gets a reference to the window back, and its action goes along
 * as the CloseCallback.
 */
#include "ui/windows/alerts/WebGLWaitForResponseWindow.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(WebGLWaitForResponseWindow, Window, _title, _subtitle)

void WebGLWaitForResponseWindow::Load(const IWindowArgs& args) {
    const auto& wait = dynamic_cast<const WebGLWaitForResponseWindowArgs&>(args);
    _title->SetText(wait.Title);
    _subtitle->SetText(wait.Subtitle);
    Root().SetClosedByHiderClick(false);
}

WebGLWaitForResponseWindow& OpenWebGLWaitForResponseWindow(const std::string& title, const std::string& subtitle,
                                                           core::Action onDone) {
    WebGLWaitForResponseWindow::WebGLWaitForResponseWindowArgs args;
    args.Title = title;
    args.Subtitle = subtitle;
    args.CloseCallback = std::move(onDone);
    return GameWindowManager::OpenWindow<WebGLWaitForResponseWindow>("WebGLWaitForResponseWindow", args);
}

}  // namespace ui
