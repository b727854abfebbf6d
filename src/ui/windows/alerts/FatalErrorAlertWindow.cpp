/*
 * Tells of a fatal error in a window, or in the overlay if opening the window throws. Load writes
 * the code after the subtitle and keeps the window from closing with a tap beside it or with its
 * scene.
 */
#include "ui/windows/alerts/FatalErrorAlertWindow.h"

#include "base/Log.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/AlertTexts.h"
#include "ui/windows/alerts/FatalErrorOverlay.h"

namespace ui {

COMPONENT(FatalErrorAlertWindow, Window, _title, _subtitle)

void FatalErrorAlertWindow::Load(const IWindowArgs& args) {
    const auto& texts = Texts<game::library::AlertTexts>().fatalErrorAlert;
    const int code = dynamic_cast<const FatalErrorAlertWindowArgs&>(args).ErrorCode;
    _title->SetText(texts.title);
    _subtitle->SetText(texts.subtitle + std::to_string(code));
    Root().SetClosedByHiderClick(false);
    Root().SetEndsWithScene(false);
}

void OpenFatalErrorAlertWindow(int errorCode, bool useQueue) {
    FatalErrorAlertWindow::FatalErrorAlertWindowArgs args;
    args.ErrorCode = errorCode;
    try {
        GameWindowManager::OpenWindow<FatalErrorAlertWindow>("FatalErrorAlertWindow", args, useQueue);
    } catch (const std::exception& failure) {
        // The failure goes to the log only. The overlay shows the code that was asked for, so the
        // player sees the first error and not the one that followed.
        logs::Exception(failure);
        FatalErrorOverlay::Instance().Show(errorCode);
    }
}

}  // namespace ui
