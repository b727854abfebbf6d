// Of games in a browser, and of the platform's store.
#include "game/library/texts/AlertTexts.h"
#include "ui/windows/alerts/InAppResultWindow.h"
#include "ui/windows/alerts/WebGLAlertWindow.h"
#include "ui/windows/alerts/WebGLWaitForResponseWindow.h"
#include "windows/Sample.h"

namespace {

void Wait() {
    // Read at each opening, so the words are those of the language loaded by then.
    const auto& texts = game::library::Texts<game::library::AlertTexts>()->webGLSaveData;
    ui::OpenWebGLWaitForResponseWindow(texts.title, texts.subtitle);
}

// WebGLAlertWindow gets an action that reports success at once, so it never waits for a browser.
// The waiting window has no button and ends by code.
const windows::Sample webGLWindows[] = {
    {"InAppResultWindow", [] { ui::OpenInAppResultWindow(); }, "Ok"},
    {"WebGLAlertWindow", [] { ui::OpenWebGLAlertWindow([](auto onDone) { onDone(true); }); }, "Ok"},
    {"WebGLWaitForResponseWindow", Wait, nullptr},
};

}  // namespace
