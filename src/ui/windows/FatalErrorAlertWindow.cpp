/*
 * Tells the player of a fatal error: the opener packs the code into the arguments, and Load writes
 * it after the localized subtitle.
 */
#include "ui/windows/FatalErrorAlertWindow.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(FatalErrorAlertWindow, Window, _title, _subtitle)

void FatalErrorAlertWindow::Load(const IWindowArgs& args) {
    const auto& texts = Locale().fatalErrorAlert;
    const int code = dynamic_cast<const FatalErrorAlertWindowArgs&>(args).ErrorCode;
    _title->SetText(texts.title);
    // Nothing is put between the two, so the text has to bring its own space or colon.
    _subtitle->SetText(texts.subtitle + std::to_string(code));
    Root().SetClosedByHiderClick(false);
}

FatalErrorAlertWindow& OpenFatalErrorAlertWindow(int errorCode, bool useQueue) {
    FatalErrorAlertWindow::FatalErrorAlertWindowArgs args;
    args.ErrorCode = errorCode;
    return GameWindowManager::OpenWindow<FatalErrorAlertWindow>("FatalErrorAlertWindow", args, useQueue);
}

}  // namespace ui
