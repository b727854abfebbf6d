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
    std::string trace;  // the calls that led to the entry, if known
};

Event<const Entry&>& OnEntry();
[[nodiscard]] Subscription ToConsole();  // to standard error, a line for each entry

void Write(Kind kind, std::string text, std::string trace = {});
void Exception(const std::exception& caught);  // logs the exception with its type's name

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
