/*
 * Turns the case of UTF-8 text in place. TurnLetters decodes letters of one or two bytes, Turn
 * looks each up in one table for both directions, and the result goes back into the same bytes.
 */
#include "base/Letters.h"

#include "base/Text.h"

namespace text {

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
        // Longer characters pass through whole, since neither their first nor their later bytes
        // match this mask. A first byte at the very end has no partner to decode and stays too.
        if ((byte & 0xE0) != 0xC0 || i + 1 == turned.size()) continue;
        const int letter = Turn((byte & 0x1F) << 6 | (turned[i + 1] & 0x3F), toLower);
        turned[i] = static_cast<char>(0xC0 | letter >> 6);
        turned[++i] = static_cast<char>(0x80 | (letter & 0x3F));
    }
    return turned;
}

std::string Lower(std::string_view utf8) { return TurnLetters(utf8, true); }
std::string Upper(std::string_view utf8) { return TurnLetters(utf8, false); }

}  // namespace text
