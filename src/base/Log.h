#pragma once
#include <fmt/core.h>

#include <exception>
#include <string>

#include "base/Event.h"

// The one stream of messages. Nothing is written or even formatted unless somebody listens; listeners may log.
namespace logs {

enum class Kind { Info, Warning, Error, Exception, Assertion };

struct Entry {
    Kind kind;
    std::string text;
    std::string trace;  // where it came from, if known
};

Event<const Entry&>& OnEntry();
[[nodiscard]] Subscription ToConsole();  // standard error, one line an entry

void Write(Kind kind, std::string text, std::string trace = {});
void Exception(const std::exception& caught);  // with its type's name

template <class... Args>
void Format(Kind kind, fmt::format_string<Args...> format, Args&&... args) {
    if (OnEntry()) Write(kind, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Info(fmt::format_string<Args...> format, Args&&... args) {
    Format(Kind::Info, format, std::forward<Args>(args)...);
}
template <class... Args>
void Warning(fmt::format_string<Args...> format, Args&&... args) {
    Format(Kind::Warning, format, std::forward<Args>(args)...);
}
template <class... Args>
void Error(fmt::format_string<Args...> format, Args&&... args) {
    Format(Kind::Error, format, std::forward<Args>(args)...);
}

}  // namespace logs
