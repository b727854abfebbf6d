/*
 * Shows an error and runs an action when the player presses the button. A session error has one
 * window at a time, however many requests report it.
 */
#include "ui/windows/alerts/ErrorWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/AlertTexts.h"

namespace ui {

COMPONENT(ErrorWindow, Window, _description, _okBtn)

void ErrorWindow::Load(const IWindowArgs& args) {
    const auto& error = dynamic_cast<const ErrorWindowArgs&>(args);
    _description->SetText(error.Description);
    _onOkClick = error.OnOkClick;
    Root().SetClosedByHiderClick(false);
    // The window has to outlast a change of scene, as its action is still to come.
    Root().SetEndsWithScene(false);
}

void ErrorWindow::AttachListeners() {
    listeners += _okBtn->OnClick.Add([this](auto&) {
        Close();
        if (_onOkClick) _onOkClick();
    });
}

ErrorWindow& OpenSessionErrorWindow(core::Action okClick, bool useQueue) {
    static engine::Ref<ErrorWindow> shown;  // each further request has that error, too
    // As long as `shown` refers to a window, a further `okClick` is dropped: the first one stays
    // in force.
    if (shown) return *shown;
    ErrorWindow::ErrorWindowArgs args;
    args.Description = game::library::Texts<game::library::AlertTexts>()->sessionAlert.subtitle;
    args.OnOkClick = std::move(okClick);
    shown = &GameWindowManager::OpenWindow<ErrorWindow>("SessionErrorWindow", args, useQueue);
    return *shown;
}

}  // namespace ui
