#include "base/TypedText.h"

#include <utility>

#include "base/Text.h"

namespace text {

static bool IsBlank(std::string_view character) {
    return character[0] == ' ' || (character[0] >= '\t' && character[0] <= '\r') || character == "\u2028" ||
           character == "\u2029";
}

static bool IsInvisible(std::string_view character) {
    const bool isControl = static_cast<unsigned char>(character[0]) < 0x20 || character[0] == 0x7F ||
                           (character >= "\u0080" && character <= "\u009F");
    return isControl || (character >= "\u200B" && character <= "\u200F") ||
           (character >= "\u202A" && character <= "\u202E") || (character >= "\u2060" && character <= "\u206F") ||
           character == "\uFEFF";
}

std::string OfPlayer(std::string_view utf8, size_t most) {
    const std::string known = WithoutEmoji(utf8);
    std::string plain;
    size_t length = 0;
    bool isApart = false;  // a blank comes only between words
    for (std::string_view rest = known; !rest.empty() && length < most;) {
        const std::string_view character = Prefix(rest, 1);
        rest.remove_prefix(character.size());
        if (IsBlank(character)) {
            isApart = !plain.empty();
        } else if (!IsInvisible(character)) {
            if (std::exchange(isApart, false) && ++length < most) plain += ' ';
            if (length++ < most) plain += character;
        }
    }
    return plain;
}

}  // namespace text
