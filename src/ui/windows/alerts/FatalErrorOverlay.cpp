/*
 * Shows an error as plain text on a layer of the canvas, with no window to open.
 */
#include "ui/windows/alerts/FatalErrorOverlay.h"

#include <fmt/core.h>

#include "engine/scene/Fields.h"
#include "game/server/RequestError.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(FatalErrorOverlay, Component, _subtitle, _title)

FatalErrorOverlay& FatalErrorOverlay::Instance() {
    // The canvas has to exist and hold an object of just this name, since neither is checked.
    return *UiCanvas::Instance()->FatalErrorLayer().Find("FatalErrorOverlay")->Get<FatalErrorOverlay>();
}

void FatalErrorOverlay::Show(int errorCode) {
    // The words stand in the code, so no text library is needed. Code 12 gives "Fatal error code:
    // 12"; a failed connection adds a second line.
    Show("Error", fmt::format("Fatal error code: {}{}", errorCode,
                              errorCode == game::server::RequestErrorCode::INTERNET_CONNECTION_FAILED
                                  ? "\nNo internet connection"
                                  : ""));
}

void FatalErrorOverlay::Show(const std::string& title, const std::string& subtitle) {
    _title->SetText(title);
    _subtitle->SetText(subtitle);
    object.SetActive(true);
}

}  // namespace ui
