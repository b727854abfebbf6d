/*
 * Cuts, joins, searches and recodes UTF-8 text byte by byte, without asking the locale. Split,
 * Trim, NextName and Prefix return views into the caller's text, which must outlive them; the
 * functions that change text build a new string. Character borders are found from the bytes alone,
 * without checking that the text is valid.
 */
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
        // The last part is added before this test, so an empty text gives one empty part, and
        // "a,,b" gives three.
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::string Replace(std::string text, std::string_view what, std::string_view with) {
    // An empty text is found at every place, and the loop below would never end.
    if (what.empty()) return text;
    // The search goes on behind what was put in, so a replacement that contains `what` isn't
    // replaced again.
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

// The small letters lie behind the capital ones, and none of them changes its length.
static constexpr struct {
    int first, last, way;
} Capitals[] = {{'A', 'Z', 32}, {0xC0, 0xD6, 32}, {0xD8, 0xDE, 32}, {0x410, 0x42F, 32}, {0x401, 0x401, 80}};

static int Turn(int letter, bool toLower) {
    for (auto [first, last, way] : Capitals) {
        if (toLower && letter >= first && letter <= last) return letter + way;
        if (!toLower && letter >= first + way && letter <= last + way) return letter - way;
    }
    return letter;
}

static std::string TurnLetters(std::string_view utf8, bool toLower) {
    std::string turned(utf8);
    for (size_t i = 0; i < turned.size(); ++i) {
        const int byte = static_cast<unsigned char>(turned[i]);
        if (byte < 0x80) turned[i] = static_cast<char>(Turn(byte, toLower));
        if ((byte & 0xE0) != 0xC0 || i + 1 == turned.size()) continue;
        const int letter = Turn((byte & 0x1F) << 6 | (turned[i + 1] & 0x3F), toLower);
        // The first byte is written anew as well, since a turn may cross a block of 64: 0x420 is
        // D0 A0, and its small letter 0x440 is D1 80.
        turned[i] = static_cast<char>(0xC0 | letter >> 6);
        turned[++i] = static_cast<char>(0x80 | (letter & 0x3F));
    }
    return turned;
}

std::string Lower(std::string_view utf8) { return TurnLetters(utf8, true); }
std::string Upper(std::string_view utf8) { return TurnLetters(utf8, false); }

std::string_view NextName(std::string_view& names) {
    size_t end = names.find(',');
    std::string_view name = Trim(names.substr(0, end));
    // Without a comma the whole rest goes, so the last name leaves `names` empty. From "a, b" the
    // first call leaves " b", and Trim drops the blank on the next.
    names.remove_prefix(end == names.npos ? names.size() : end + 1);
    return name;
}

std::string PercentEncoded(std::string_view text, std::string_view kept) {
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string encoded;
    encoded.reserve(text.size() * 3);
    for (const char byte : text) {
        const bool isPlain =
            (byte >= 'a' && byte <= 'z') || (byte >= 'A' && byte <= 'Z') || (byte >= '0' && byte <= '9');
        // Unsigned, or a byte from 0x80 up could give a negative index where char is signed. 0xC3
        // becomes %C3.
        const auto code = static_cast<unsigned char>(byte);
        if (isPlain || kept.find(byte) != kept.npos)
            encoded += byte;
        else
            ((encoded += '%') += digits[code >> 4]) += digits[code & 15];
    }
    return encoded;
}

std::string TypeName(const std::type_info& type) {
    int status = 0;
    // The demangled name comes from malloc, hence free; on failure it is null, and the raw name
    // serves.
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    return name ? name.get() : type.name();
}

std::string ClassName(const std::type_info& type) {
    const std::string name = TypeName(type);
    return name.substr(name.rfind(':') + 1);
}

static bool StartsCharacter(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; }

size_t Length(std::string_view utf8) {
    size_t count = 0;
    for (char byte : utf8) count += StartsCharacter(byte);
    return count;
}

std::string_view Prefix(std::string_view utf8, size_t characters) {
    // The count falls only at first bytes. For one character of two-byte letters, the cut comes at
    // i = 2, where the second letter starts.
    for (size_t i = 0; i < utf8.size(); ++i)
        if (StartsCharacter(utf8[i]) && characters-- == 0) return utf8.substr(0, i);
    return utf8;
}

// Characters of four bytes.
std::string WithoutEmoji(std::string_view utf8) {
    std::string rest;
    bool isRare = false;
    for (const char byte : utf8) {
        // Only a first byte decides; the bytes that continue the character share its fate.
        if (StartsCharacter(byte)) isRare = static_cast<unsigned char>(byte) >= 0xF0;
        if (!isRare) rest += byte;
    }
    return rest;
}

}  // namespace text
