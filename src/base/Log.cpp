#include "base/Log.h"

#include <cstdio>

#include "base/Secrets.h"
#include "base/Text.h"

namespace logs {

Event<const Entry&>& OnEntry() {
    static auto& event = *new Event<const Entry&>;  // outlives every static that logs at the end
    return event;
}

Subscription ToConsole() {
    return OnEntry().Add([](const Entry& entry) {
        constexpr const char* names[] = {"", "warning: ", "error: ", "exception: ", "assertion: "};
        fmt::print(stderr, "{}{}\n", names[static_cast<int>(entry.kind)], entry.text);
    });
}

static std::vector<std::string>& Hidden() {
    static auto& secrets = *new std::vector<std::string>;
    return secrets;
}

// A short one could be any word: it would spoil the log, and nobody is let in by it.
void Hide(const std::string& secret) {
    constexpr size_t Shortest = 6;
    if (secret.size() >= Shortest && std::ranges::count(Hidden(), secret) == 0) Hidden().push_back(secret);
}

std::string WithoutSecrets(std::string text) {
    for (const std::string& secret : Hidden()) text = text::Replace(std::move(text), secret, "***");
    return text;
}

void Write(Kind kind, std::string text, std::string trace) {
    OnEntry()({kind, WithoutSecrets(std::move(text)), WithoutSecrets(std::move(trace))});
}

void Exception(const std::exception& caught) {
    if (!OnEntry()) return;
    Write(Kind::Exception, fmt::format("{}: {}", text::TypeName(typeid(caught)), caught.what()));
}

}  // namespace logs
