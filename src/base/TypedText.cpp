#include "base/TypedText.h"

#include <algorithm>
#include <span>
#include <utility>

#include "base/Text.h"

namespace text {

struct Range {
    std::string_view first, last;
};

// Each looks like a space, whatever alphabet it belongs to.
static constexpr Range Blanks[] = {
    {"\t", "\r"},         {" ", " "},           {"\u00A0", "\u00A0"}, {"\u115F", "\u1160"}, {"\u1680", "\u1680"},
    {"\u2000", "\u200A"}, {"\u2028", "\u2029"}, {"\u202F", "\u202F"}, {"\u205F", "\u205F"}, {"\u2800", "\u2800"},
    {"\u3000", "\u3000"}, {"\u3164", "\u3164"}, {"\uFFA0", "\uFFA0"}};
static constexpr Range Invisible[] = {
    {{"\0", 1}, "\x1F"},  {"\x7F", "\u009F"},   {"\u00AD", "\u00AD"}, {"\u034F", "\u034F"}, {"\u061C", "\u061C"},
    {"\u17B4", "\u17B5"}, {"\u180B", "\u180F"}, {"\u200B", "\u200F"}, {"\u202A", "\u202E"}, {"\u2060", "\u206F"},
    {"\uFE00", "\uFE0F"}, {"\uFEFF", "\uFEFF"}, {"\uFFF0", "\uFFFB"}};
// Suns, hearts, stars and keys are as old as the first fonts, and go with the other emoji.
static constexpr Range OldEmoji[] = {{"\u20E3", "\u20E3"}, {"\u2600", "\u27BF"}, {"\u2B00", "\u2BFF"}};

static bool IsIn(std::span<const Range> ranges, std::string_view character) {
    return std::ranges::any_of(ranges,
                               [&](const Range& range) { return range.first <= character && character <= range.last; });
}

std::string OfPlayer(std::string_view utf8, size_t most) {
    const std::string known = WithoutEmoji(utf8);
    std::string plain;
    size_t length = 0;
    bool isApart = false;  // a blank comes only between words
    for (std::string_view rest = known; !rest.empty() && length < most;) {
        const std::string_view whole = Prefix(rest, 1), character = whole.substr(0, 3);  // a broken one may have no end
        rest.remove_prefix(whole.size());
        if (IsIn(Blanks, character)) {
            isApart = !plain.empty();
        } else if (!IsIn(Invisible, character) && !IsIn(OldEmoji, character)) {
            if (std::exchange(isApart, false) && ++length < most) plain += ' ';
            if (length++ < most) plain += character;
        }
    }
    return plain;
}

}  // namespace text
