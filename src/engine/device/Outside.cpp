#include "engine/device/Outside.h"

#include <SDL.h>
#include <fmt/core.h>

#include "base/Text.h"

namespace engine {

std::string StandIn::Call(const std::string& className, const std::string& method,
                          const std::vector<std::string>& texts) {
    // Class "A", method "b" and texts "x" and "y" are noted as "A.b(x, y)". The answer goes by the
    // method alone, whatever the class.
    calls.push_back(fmt::format("{}.{}({})", className, method, text::Join(texts, ", ")));
    const auto answer = answers.find(method);
    return answer == answers.end() ? "" : answer->second;
}
void StandIn::Copy(const std::string& text) {
    calls.push_back("Copy " + text);
    copied = text;
}

namespace {
struct DesktopClipboard final : Clipboard {
    void Copy(const std::string& text) override { SDL_SetClipboardText(text.c_str()); }
    std::string Text() override {
        const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
        return text ? text.get() : "";
    }
};
struct DesktopBrowser final : WebView {
    void Open(const std::string& url) override {
        // Other schemes are dropped here, since the system might open a file or start a program
        // for them.
        if (url.starts_with("https://") || url.starts_with("http://")) SDL_OpenURL(url.c_str());
    }
};
}  // namespace

Outside::Outside(std::shared_ptr<StandIn> standIn) : clipboard(standIn), webView(standIn), plugins(standIn) {}

void Outside::UseDesktop() {
    clipboard = std::make_shared<DesktopClipboard>();
    webView = std::make_shared<DesktopBrowser>();
}

void Outside::GetAdvertisingId(std::function<void(std::string, bool, std::string)> onDone) {
    // The id is copied now: a change before the later frame doesn't alter this answer.
    _later.Add([onDone = std::move(onDone), known = advertisingId] { onDone(known.id, known.tracking, known.error); });
}

}  // namespace engine
