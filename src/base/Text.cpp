#include "base/Text.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace text {

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    for (;;) {
        size_t end = text.find(separator);
        parts.push_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::string Replace(std::string text, std::string_view what, std::string_view with) {
    if (what.empty()) return text;
    for (size_t at = text.find(what); at != text.npos; at = text.find(what, at + with.size()))
        text.replace(at, what.size(), with);
    return text;
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view space = " \t\r\n";
    size_t begin = text.find_first_not_of(space);
    if (begin == text.npos) return {};
    return text.substr(begin, text.find_last_not_of(space) - begin + 1);
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string joined;
    for (auto& part : parts) {
        if (&part != &parts.front()) joined += separator;
        joined += part;
    }
    return joined;
}

std::string_view NextName(std::string_view& names) {
    size_t end = names.find(',');
    std::string_view name = Trim(names.substr(0, end));
    names.remove_prefix(end == names.npos ? names.size() : end + 1);
    return name;
}

std::string TypeName(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    return name ? name.get() : type.name();
}

static bool StartsCharacter(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; }

size_t Length(std::string_view utf8) {
    size_t count = 0;
    for (char byte : utf8) count += StartsCharacter(byte);
    return count;
}

std::string_view Prefix(std::string_view utf8, size_t characters) {
    for (size_t i = 0; i < utf8.size(); ++i)
        if (StartsCharacter(utf8[i]) && characters-- == 0) return utf8.substr(0, i);
    return utf8;
}

// Characters of four bytes.
std::string WithoutEmoji(std::string_view utf8) {
    std::string rest;
    bool isRare = false;
    for (const char byte : utf8) {
        if (StartsCharacter(byte)) isRare = static_cast<unsigned char>(byte) >= 0xF0;
        if (!isRare) rest += byte;
    }
    return rest;
}

}  // namespace text
