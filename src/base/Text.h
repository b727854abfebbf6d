#pragma once
#include <fmt/core.h>

#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

// Small text helpers. None of them asks the locale; formatting is fmt's, which doesn't either.
namespace text {

std::vector<std::string_view> Split(std::string_view text, char separator);
std::string Replace(std::string text, std::string_view what, std::string_view with);
std::string_view Trim(std::string_view text);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
// Letters of western Europe, and Russian ones; all others stay as they are.
std::string Lower(std::string_view utf8);
std::string Upper(std::string_view utf8);

// Cuts the first name off "a, b, c": how the field macros give the names of their arguments.
std::string_view NextName(std::string_view& names);

size_t Length(std::string_view utf8);                               // in characters
std::string_view Prefix(std::string_view utf8, size_t characters);  // the first so many characters, none of them cut
std::string WithoutEmoji(std::string_view utf8);  // the text without emoji and other characters that fonts rarely have

// For addresses and file names: each byte that is no Latin letter, no digit and not among `kept` becomes %XX.
std::string PercentEncoded(std::string_view text, std::string_view kept);

std::string TypeName(const std::type_info& type);   // the type's name as the source has it, namespaces included
std::string ClassName(const std::type_info& type);  // the same without its namespaces

// The whole text as a number; nothing when there is anything else in it or it doesn't fit.
template <class T>
std::optional<T> ToNumber(std::string_view text) {
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size() || text.empty()) return {};
    return value;
}

}  // namespace text
