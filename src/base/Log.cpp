#include "base/Log.h"

#include <fcntl.h>

#include <cstdio>

#include "base/Secrets.h"
#include "base/Text.h"

namespace logs {

Event<const Entry&>& OnEntry() {
    static auto& event = *new Event<const Entry&>;  // outlives every static that logs at the end
    return event;
}

Subscription ToConsole() {
    // Else the connection to the screen gets the number of a closed one, and the log with it.
    for (const int output : {0, 1, 2})
        if (fcntl(output, F_GETFD) < 0) open("/dev/null", O_RDWR);
    return OnEntry().Add([](const Entry& entry) {
        constexpr const char* names[] = {"", "warning: ", "error: ", "exception: ", "assertion: "};
        const std::string line = fmt::format("{}{}\n", names[static_cast<int>(entry.kind)], entry.text);
        std::fwrite(line.data(), 1, line.size(), stderr);  // where that fails, as on a full disk, the game goes on
    });
}

void Write(Kind kind, std::string text, std::string trace) {
    OnEntry()({kind, WithoutSecrets(std::move(text)), WithoutSecrets(std::move(trace))});
}

void Exception(const std::exception& caught) {
    if (!OnEntry()) return;
    Write(Kind::Exception, fmt::format("{}: {}", text::TypeName(typeid(caught)), caught.what()));
}

}  // namespace logs
