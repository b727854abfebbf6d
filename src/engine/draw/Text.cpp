/*
 * Lays out a text in a box and draws it from distance fields. Set does nothing when its input is
 * unchanged; a new text, format or font goes through Shape, which turns markup into styles and the
 * text between into letters. After that, or for a new box alone, LayOut picks a font size, has
 * Break fill _lines and places the letters. _places runs parallel to _letters, and lines hold
 * positions in both. Draw, LinkAt, Caret and ByteAt only read these, so they answer for the last
 * Set.
 */
#include "engine/draw/Text.h"

#include <hb.h>

#include <cmath>
#include <limits>
#include <optional>

#include "base/Text.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"

namespace engine {
namespace {

constexpr float DistancePerSize = 3;  // how much of a distance field one size of the letters spans
// Advance adds BoldDilate too, so that thicker letters get the room they take.
constexpr float BoldDilate = 0.03f, ItalicSlant = 0.2f;

// Decodes one UTF-8 character and moves `at` behind it. A stray continuation byte or a sequence
// cut short gives U+FFFD. The byte that breaks a sequence isn't consumed, so the next call starts
// with it. Places past the end read as 0, which is no continuation byte.
uint32_t NextCharacter(std::string_view utf8, size_t& at) {
    auto byte = [&](size_t i) { return i < utf8.size() ? static_cast<uint8_t>(utf8[i]) : 0u; };
    uint32_t first = byte(at++);
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
    if (more == 0) return first < 0x80 ? first : 0xFFFD;
    // The mask keeps the lead byte's share of the character: 0x1F, 0x0F or 0x07 when one, two or
    // three bytes follow. E2 80 94 goes from 2 over 0x80 to 0x2014.
    uint32_t character = first & (0x3Fu >> more);
    for (; more > 0; --more, ++at) {
        if ((byte(at) & 0xC0) != 0x80) return 0xFFFD;
        character = character << 6 | (byte(at) & 0x3F);
    }
    return character;
}

std::optional<Color> ColorNamed(std::string_view name) {
    constexpr std::pair<std::string_view, std::string_view> names[] = {
        {"black", "#000000"}, {"white", "#ffffff"}, {"red", "#ff0000"},    {"green", "#00ff00"},
        {"blue", "#0000ff"},  {"grey", "#808080"},  {"yellow", "#ffff00"}, {"orange", "#ff8000"},
    };
    for (auto& [known, color] : names)
        if (known == name) return ReadColor(color);
    return ReadColor(name);
}

// "<name=value>" at that place of a text; nothing if it is no known markup, and then it is read as it stands.
struct Tag {
    std::string_view name, value;
    bool closes = false;
    size_t length = 0;
};
// `at` must lie within the text. The views in the result point into that text, so they are good
// only while it stays unchanged; `length` counts both brackets.
std::optional<Tag> TagAt(std::string_view text, size_t at) {
    size_t end = text.find('>', at);
    if (text[at] != '<' || end == text.npos) return {};
    Tag tag;
    tag.name = text.substr(at + 1, end - at - 1);
    tag.length = end + 1 - at;
    tag.closes = tag.name.starts_with('/');
    if (tag.closes) tag.name.remove_prefix(1);
    if (size_t equals = tag.name.find('='); equals != tag.name.npos) {
        tag.value = tag.name.substr(equals + 1);
        tag.name = tag.name.substr(0, equals);
        if (tag.value.size() >= 2 && tag.value.front() == '"' && tag.value.back() == '"')
            tag.value = tag.value.substr(1, tag.value.size() - 2);
    }
    for (std::string_view known : {"b", "i", "color", "size", "link", "br"})
        if (tag.name == known) return tag;
    return {};
}

}  // namespace

void Text::Set(std::string_view text, const TextFormat& format, Vec2 box) {
    const auto& font = format.font ? format.font : Font::main;
    // Letters depend on the text, its format and the fonts, but not on the box. A new box alone
    // therefore skips the shaping and only lays the letters out again.
    bool sameLetters = text == _text && format == _format && font == _font && _fontChanges == Font::_changes;
    if (sameLetters && box == _box) return;
    _box = box;
    if (!sameLetters) {
        _text = text;
        _format = format;
        _font = font;
        _fontChanges = Font::_changes;
        Shape();
    }
    LayOut();
}

// Cuts _text at its line ends and, if the format is rich, at known tags. `run` is where the text
// not yet shaped begins: each cut first shapes what stands before it in the style in force there,
// and only then changes the style. The keys in `open` are views into _text, which must not change
// meanwhile.
void Text::Shape() {
    _letters.clear();
    _links.clear();
    if (!_font) return;
    Style plain;
    plain.bold = _format.bold;
    plain.italic = _format.italic;
    std::vector<std::pair<std::string_view, Style>> open;  // markup that has not ended, with the style that it began
    size_t run = 0, at = 0;
    auto style = [&]() -> const Style& { return open.empty() ? plain : open.back().second; };
    // The Break letter keeps the byte of its line feed or tag, so that Caret and ByteAt can find
    // the end of the line.
    auto lineEnd = [&](size_t byte) {
        _letters.push_back({_font.get(), {0, byte, 0, {}}, style(), Letter::Break, true});
    };
    while (at < _text.size()) {
        std::optional<Tag> tag;
        if (_format.rich && _text[at] == '<') tag = TagAt(_text, at);
        if (!tag && _text[at] != '\n') {
            ++at;
            continue;
        }
        Shape(run, at, style());
        if (!tag || tag->name == "br") {
            lineEnd(at);
        } else if (tag->closes) {
            // A closing tag ends the latest open one of its name and all that were opened inside
            // it: with b and then i open, closing b ends both. Without a partner it changes no
            // style, but is still left out of the letters. next() is needed since base() points
            // one behind the element of a reverse iterator.
            auto begun = std::find_if(open.rbegin(), open.rend(), [&](auto& o) { return o.first == tag->name; });
            if (begun != open.rend()) open.erase(std::next(begun).base(), open.end());
        } else {
            // Starts from the style in force, so that nested tags add up.
            Style next = style();
            if (tag->name == "b") next.bold = true;
            if (tag->name == "i") next.italic = true;
            if (tag->name == "link") {
                next.link = static_cast<int>(_links.size());
                _links.emplace_back(tag->value);
            }
            if (auto color = tag->name == "color" ? ColorNamed(tag->value) : std::nullopt) {
                next.color = *color;
                next.colored = true;
            }
            if (tag->name == "size") {
                bool relative = tag->value.ends_with('%');
                auto value = text::ToNumber<float>(tag->value.substr(0, tag->value.size() - relative));
                // 80% gives 0.8, and 24 in a text of size 36 gives 0.667. Both refer to the text's
                // size, not to an enclosing size tag, and they shrink along when LayOut picks a
                // smaller font size.
                if (value) next.scale = relative ? *value / 100 : *value / _format.size;
            }
            // A tag whose value can't be read is pushed as well, so that its closing tag finds it
            // and not an outer one of the same name.
            open.emplace_back(tag->name, next);
        }
        at = run = at + (tag ? tag->length : 1);
    }
    Shape(run, at, style());
}

// One stretch of one style. It is shaped in runs of one typeface and one alphabet.
void Text::Shape(size_t from, size_t to, const Style& style) {
    auto* unicode = hb_unicode_funcs_get_default();
    Font* font = nullptr;
    // COMMON means that the run has met no alphabet yet: leading digits, spaces or signs join
    // whichever one follows.
    hb_script_t script = HB_SCRIPT_COMMON;
    size_t run = from;
    auto finish = [&](size_t end) {
        // The first character closes an empty run while `font` is still null, so this return must
        // come before any use of it. An empty stretch ends here too.
        if (run == end) return;
        _shapes.clear();
        font->Append(_shapes, _text, run, end);
        for (auto& shape : _shapes) {
            char first = _text[shape.byte];
            bool space = first == ' ' || first == '\t';
            _letters.push_back({font, shape, style, space ? Letter::Space : Letter::None, space || first == '-'});
        }
        run = end;
    };
    for (size_t at = from; at < to;) {
        size_t begin = at;
        // The view ends at `to`, so a sequence cut short there can't take in bytes of the tag
        // behind it.
        uint32_t character = NextCharacter(std::string_view(_text).substr(0, to), at);
        hb_script_t ofCharacter = hb_unicode_script(unicode, character);
        bool joins = ofCharacter == HB_SCRIPT_COMMON || ofCharacter == HB_SCRIPT_INHERITED;
        // A combining mark stays with the font of the letter before it if that font has it. In a
        // run of its own it couldn't be shaped together with its letter.
        bool accent = font && ofCharacter == HB_SCRIPT_INHERITED && font->Has(character);
        Font* next = accent ? font : _font->For(character);
        // A new run begins where the font changes or a second alphabet starts. In a Latin word, a
        // space and a Cyrillic word, the space still goes with the Latin run if the font is the
        // same.
        if (next != font || (!joins && script != HB_SCRIPT_COMMON && ofCharacter != script)) {
            finish(begin);
            script = HB_SCRIPT_COMMON;
        }
        font = next;
        if (!joins) script = ofCharacter;
    }
    finish(to);
}

// The result is a part of the text's size, so the letters can be measured for any font size
// without new shaping. An advance of 0.5 with spacing 0.02, bold, at scale 0.8 gives (0.5 + 0.02 +
// 0.03) * 0.8 = 0.44.
float Text::Advance(const Letter& letter) const {
    if (letter.kind == Letter::Break) return 0;
    return (letter.shape.advance + _format.letterSpacing + (letter.style.bold ? BoldDilate : 0)) * letter.style.scale;
}

// Up to the end of a line that begins there; its width doesn't count the spaces at its end.
Text::Line Text::LineFrom(size_t begin, float limit, bool& whole) const {
    // `whole` is only ever set to false here, so the caller must start with true and can gather
    // the answer over many lines.
    Line line{begin, begin};
    size_t cut = begin;  // the last place where it may end, and how wide it is then
    float cutWidth = 0, used = 0;
    for (size_t i = begin; i < _letters.size() && _letters[i].kind != Letter::Break; ++i) {
        used += Advance(_letters[i]);
        // Spaces may hang over the limit without ending the line, so the line after a wrap begins
        // with a word.
        if (_letters[i].kind != Letter::Space) {
            // The first letter stays even if it is too wide; otherwise the line would be empty and
            // Break would never get on.
            if (used > limit && i > begin) {
                // There is no earlier place to break, so the word is cut before this letter;
                // `line` already ends there with the right width.
                if (cut == begin) return whole = false, line;
                line.end = cut;
                line.width = cutWidth;
                return line;
            }
            line.width = used;
        }
        line.end = i + 1;
        if (!_letters[i].mayBreak) continue;
        cut = line.end;
        cutWidth = line.width;
    }
    return line;
}

// How much a line suffers by its end behind this word, as far as its length might: it had better end with a sentence,
// and neither behind a word of one or two letters nor before a dash.
static float CostOfEnd(std::string_view word, std::string_view next, size_t letters) {
    // These costs are added to Balanced's squares of unevenness: 0.1 weighs as much as a line
    // about 32% longer or shorter than the mean.
    if (word.ends_with('.') || word.ends_with('!') || word.ends_with('?')) return -0.1f;
    if (word.ends_with(',') || word.ends_with(':')) return -0.04f;
    constexpr std::string_view Dash = "—";
    return next.starts_with(Dash) || (letters <= 2 && word != Dash) ? 0.1f : 0;
}

// Where a line may end, and the next one begin.
struct LineEnd {
    size_t letter;
    float before, behind;  // how far the paragraph reaches there, without the last spaces and with them
    float cost;
};

// Lists the places where a line of the paragraph may end, starting with the paragraph's beginning.
// Widths run on from there, so a line's length is a difference: a word of 2, a space of 0.5 and a
// word of 3 give (2, 2.5) and (5.5, 5.5), and the second line is 5.5 - 2.5 = 3 long. It is a
// template because a free function can't name Text's private Letter.
template <class Letters, class Width>
static std::vector<LineEnd> EndsIn(const Letters& letters, size_t begin, size_t end, std::string_view text,
                                   Width width) {
    std::vector<LineEnd> ends{{begin, 0, 0, 0}};
    float before = 0, behind = 0;
    size_t word = begin, wordEnd = begin;  // the last word
    for (size_t i = begin; i < end; ++i) {
        behind += width(letters[i]);
        if (letters[i].kind != letters[i].Space) {
            // A gap behind the last word's end means that a new word begins here; a hyphen leaves
            // none, so parts joined by it count as one word.
            if (wordEnd < i) word = i;
            wordEnd = i + 1;
            before = behind;
        }
        if (i + 1 == end) {
            // The paragraph's end is always listed, whatever its last letter is, as Balanced
            // traces its way back from there.
            ends.push_back({end, before, behind, 0});
        } else if (letters[i].mayBreak && letters[i + 1].kind != letters[i].Space) {
            // Of several spaces only the last gets here. wordEnd is at most i + 1, which is still
            // below `end`, so both letters exist.
            const size_t from = letters[word].shape.byte, to = letters[wordEnd].shape.byte;
            ends.push_back(
                {i + 1, before, behind,
                 CostOfEnd(text.substr(from, to - from), text.substr(letters[i + 1].shape.byte), wordEnd - word)});
        }
    }
    return ends;
}

// Which ends a paragraph of `count` lines had best have: they are about as long as each other, so that no word stands
// alone on the last one. None, if a line fits only just, and doesn't by this reckoning.
static std::vector<size_t> Balanced(const std::vector<LineEnd>& ends, size_t count, float limit) {
    struct Way {  // the best lines up to an end
        float cost = std::numeric_limits<float>::infinity();
        size_t before = 0;  // the end before the last of them
    };
    // ways[n][i] is the cheapest way to reach ends[i] with n lines. Each row builds on the one
    // before it, and n lines need at least n ends behind the first.
    std::vector ways(count + 1, std::vector<Way>(ends.size()));  // by the number of lines, then by their end
    ways[0][0].cost = 0;
    for (size_t lines = 1; lines <= count; ++lines)
        for (size_t i = lines; i < ends.size(); ++i)
            for (size_t before = i; before-- >= lines;) {
                const float length = ends[i].before - ends[before].behind;
                // `before` runs downwards, and an earlier beginning only makes the line longer, so
                // the rest can be skipped.
                if (length > limit) break;
                // Compares the line with the mean length. In a paragraph 30 long with 3 lines, a
                // line of 12 gives 12 * 3 / 30 - 1 = 0.2 and costs 0.04.
                const float uneven = length * static_cast<float>(count) / ends.back().before - 1;
                const float cost = ways[lines - 1][before].cost + uneven * uneven + ends[i].cost;
                if (cost < ways[lines][i].cost) ways[lines][i] = {cost, before};
            }
    // With an empty answer the caller keeps the lines that LineFrom found.
    if (std::isinf(ways[count].back().cost)) return {};
    // Holds count + 1 positions in `ends`: line n runs from best[n] to best[n + 1]. They are found
    // from the last line back to the first.
    std::vector<size_t> best(count + 1, ends.size() - 1);
    for (size_t lines = count; lines > 0; --lines) best[lines - 1] = ways[lines][best[lines]].before;
    return best;
}

// Fills _lines and _size anew for one font size, so LayOut can call it for each size it tries. The
// first line's top is at 0 and the others lie below it; LayOut raises them into the box
// afterwards.
bool Text::Break(float size, float width) {
    bool whole = true;
    // The limit is a part of the font size, as Advance is: a box 360 wide at size 36 holds 10. The
    // small surplus keeps rounding from breaking a text that fills its box exactly.
    const float limit = _format.wrap && width > 0 ? width / size * 1.0001f : std::numeric_limits<float>::infinity();
    const float ascent = _font->Ascent(), height = (ascent - _font->Descent()) * _format.lineSpacing;
    _lines.clear();
    _size = {};
    const auto add = [&](Line line) {
        // An empty line is as high as one of scale 1; any other takes the scale of its largest
        // letter.
        float scale = line.begin == line.end ? 1 : 0;
        for (size_t i = line.begin; i < line.end; ++i) scale = std::max(scale, _letters[i].style.scale);
        line.width *= size;
        line.top = -_size.y;
        line.height = height * scale * size;
        line.base = line.top - ascent * scale * size;
        _size = {std::max(_size.x, line.width), _size.y + line.height};
        _lines.push_back(line);
    };
    std::vector<Line> paragraph;
    // Each round handles one paragraph. `end` stops at a Break letter, which belongs to no line,
    // and ++end steps over it. The inner loop runs at least once, so an empty text, or a Break at
    // the very end, still gives an empty line.
    for (size_t end = 0;; ++end) {
        const size_t begin = end;
        paragraph.clear();
        do {
            paragraph.push_back(LineFrom(end, limit, whole));
            end = paragraph.back().end;
        } while (end < _letters.size() && _letters[end].kind != Letter::Break);
        const bool endsShort = paragraph.back().width < limit / 3;
        // Balancing moves the ends but keeps the number of lines. A cut word rules it out, since
        // EndsIn knows no ends inside words.
        if (whole && paragraph.size() > 1 && (endsShort || _format.align == Align::Center)) {
            const auto ends = EndsIn(_letters, begin, end, _text, [this](auto& letter) { return Advance(letter); });
            const std::vector<size_t> best = Balanced(ends, paragraph.size(), limit);
            for (size_t i = 0; i + 1 < best.size(); ++i) {
                const LineEnd &from = ends[best[i]], &to = ends[best[i + 1]];
                paragraph[i] = {.begin = from.letter, .end = to.letter, .width = to.before - from.behind};
            }
        }
        for (const Line& line : paragraph) add(line);
        if (end == _letters.size()) return whole;
    }
}

// "<b>00m</b> 00s" for "<b>29m</b> 9s", but "0:00:00" for "1:30:00": there are seldom ten hours.
static std::string WithAllDigits(std::string_view clock) {
    const auto isDigit = [&](size_t at) { return at < clock.size() && clock[at] >= '0' && clock[at] <= '9'; };
    std::string all;
    bool isMarkup = false;
    for (size_t i = 0; i < clock.size(); ++i) {
        // Tags are copied unchanged, or the digits of a size or colour in them would be zeroed.
        isMarkup = clock[i] == '<' || (isMarkup && clock[i] != '>');
        // A digit alone becomes two, so that 9s takes the room of 10s, unless a colon follows it.
        // At the last character substr starts just at the end, which gives an empty view and
        // doesn't throw.
        const bool isAlone = !isDigit(i + 1) && (i == 0 || !isDigit(i - 1)) && clock.substr(i + 1, 1) != ":";
        if (isMarkup || !isDigit(i))
            all += clock[i];
        else
            all += isAlone ? "00" : "0";
    }
    return all;
}

void Text::LayOut() {
    _places.clear();
    _lines.clear();
    _size = {};
    _fontSize = _format.size;
    if (!_font) return;
    auto fits = [&](float size) {
        return Break(size, _box.x) && _size.x <= _box.x * 1.0001f && _size.y <= _box.y * 1.0001f;
    };
    if (_format.clock) {
        TextFormat format = _format;
        // Without this, the inner Set would come back to this branch without end.
        format.clock = false;
        Text all;
        all.Set(WithAllDigits(_text), format, _box);
        // Only the font size is taken over; the lines below are broken for the real digits.
        _fontSize = all._fontSize;
    } else if (_format.minSize > 0 && !fits(_format.size)) {
        // Halves the range until it is within half a percent. `high` has never fitted; `low` has,
        // or is still the smallest size, which is used even if the text is too large for it. From
        // 18 to 36 the first try is 27.
        float low = std::min(_format.minSize, _format.size), high = _format.size;
        while (high - low > high / 200) {
            float middle = (low + high) / 2;
            (fits(middle) ? low : high) = middle;
        }
        _fontSize = low;
    }
    // The last size tried may have been refused, so _lines and _size have to be made again for the
    // chosen one.
    Break(_fontSize, _box.x);

    float free = _box.y - _size.y;
    // Moves the lines from below 0 into the box, where y grows upwards. With a box 100 high and
    // lines of 40, the first top comes to 100, 70 or 40. If the text is too high, `free` is
    // negative and a middle one sticks out equally at both ends.
    float raise = _format.verticalAlign == VerticalAlign::Top      ? _box.y
                  : _format.verticalAlign == VerticalAlign::Middle ? _box.y - free / 2
                                                                   : _size.y;
    _places.resize(_letters.size());
    for (auto& line : _lines) {
        line.top += raise;
        line.base += raise;
        float x = line.left = _format.align == Align::Left    ? 0
                              : _format.align == Align::Right ? _box.x - line.width
                                                              : (_box.x - line.width) / 2;
        for (size_t i = line.begin; i < line.end; ++i) {
            const Letter& letter = _letters[i];
            _places[i] = {x, x + Advance(letter) * _fontSize, {}};
            // Spaces keep an empty picture, which Draw skips, but their edges still serve carets
            // and links.
            if (letter.kind == Letter::None) {
                float size = _fontSize * letter.style.scale;
                const auto& [part, place] = letter.font->Find(letter.shape.letter);
                _places[i].part = part;
                _places[i].picture = {x + (letter.shape.offset.x + place.x) * size,
                                      line.base + (letter.shape.offset.y + place.y) * size, place.width * size,
                                      place.height * size};
            }
            x = _places[i].right;
        }
        // The Break gets a place of no width behind the line's last letter, where Caret puts the
        // cursor.
        if (line.end < _letters.size() && _letters[line.end].kind == Letter::Break) _places[line.end] = {x, x, {}};
    }
}

void Text::Draw(Painter& painter, Vec2 corner, Color color, const TextMaterial& material) const {
    // Each layer of the whole text goes below the next, or a letter's outline would cover its neighbour.
    auto layer = [&](Vec2 offset, float dilate, float softness, const Color* only) {
        for (size_t i = 0; i < _letters.size(); ++i) {
            const Rect& place = _places[i].picture;
            if (place.width == 0) continue;
            const Letter& letter = _letters[i];
            const Style& style = letter.style;
            // The shadow and the outline ignore colour tags but fade with the text's alpha; the
            // letters themselves follow the tags.
            Color own = only ? *only : color;
            if (only)
                own.a *= color.a;
            else if (style.colored)
                own = style.color.WithAlpha(style.color.a * color.a);
            float size = _fontSize * style.scale;
            // Widths add up in parts of the letter's size. Each part lowers the threshold of 0.5
            // by DistancePerSize: 0.05 gives 0.35, and 0.15 leaves only 0.05.
            float fat = dilate + material.faceDilate + (style.bold ? BoldDilate : 0);
            float slant = style.italic ? ItalicSlant * place.height : 0;
            painter.Draw({_places[i].part,
                          {corner.x + place.x + offset.x * size - slant / 4, corner.y + place.y + offset.y * size,
                           place.width, place.height},
                          slant,
                          0.5f - fat * DistancePerSize,
                          softness * DistancePerSize},
                         own);
        }
    };
    if (material.underlayColor.a > 0)
        layer(material.underlayOffset, material.underlayDilate, material.underlaySoftness, &material.underlayColor);
    if (material.outlineThickness > 0) layer({}, material.outlineThickness, 0, &material.outlineColor);
    layer({}, 0, 0, nullptr);
}

std::string_view Text::LinkAt(Vec2 point) const {
    // Each letter carries its link, so a link may run over several lines, and its spaces count as
    // well. The lower edge of a line is left out, so that it doesn't overlap the line below.
    for (auto& line : _lines)
        for (size_t i = line.begin; i < line.end; ++i)
            if (_letters[i].style.link >= 0 && point.y <= line.top && point.y > line.top - line.height &&
                point.x >= _places[i].left && point.x < _places[i].right)
                return _links[static_cast<size_t>(_letters[i].style.link)];
    return {};
}

Rect Text::Caret(size_t byte) const {
    auto at = [](const Line& line, float x) { return Rect{x, line.top - line.height, 0, line.height}; };
    for (auto& line : _lines)
        for (size_t i = line.begin; i <= line.end && i < _letters.size(); ++i)
            if (_letters[i].shape.byte >= byte && (i < line.end || _letters[i].kind == Letter::Break))
                return at(line, _places[i].left);
    if (_lines.empty()) return {};
    const Line& last = _lines.back();
    // No letter stands at or behind this byte, so the caret goes behind the last one, or to the
    // left edge of an empty last line.
    return at(last, last.begin == last.end ? last.left : _places[last.end - 1].right);
}

size_t Text::ByteAt(Vec2 point) const {
    for (auto& line : _lines) {
        // Points above the first line count as in it, and those below the last as in the last.
        if (point.y < line.top - line.height && &line != &_lines.back()) continue;
        // The middle of a letter decides whether the caret goes before or behind it.
        for (size_t i = line.begin; i < line.end; ++i)
            if (point.x < (_places[i].left + _places[i].right) / 2) return _letters[i].shape.byte;
        return line.end < _letters.size() ? _letters[line.end].shape.byte : _text.size();
    }
    return 0;
}

Vec2 Text::PreferredSize(std::string_view text, const TextFormat& format, float width) {
    // Being shared by all calls, it must not be used by two threads at once.
    static Text measured;  // asked for many similar texts in a row, it keeps its memory
    TextFormat whole = format;
    // The box is 0 high, so no size would fit and a search would always end at the smallest.
    whole.minSize = 0;
    whole.wrap = format.wrap && width > 0;
    measured.Set(text, whole, {width, 0});
    return measured.Size();
}

void TextFormat::Fields(FieldList& list) {
    // Names and values are matched by their order, so both lists have to change together.
    list.All("font, size, minSize, clock, align, verticalAlign, wrap, rich, bold, italic, lineSpacing, letterSpacing",
             Optional(font), size, minSize, clock, align, verticalAlign, wrap, rich, bold, italic, lineSpacing,
             letterSpacing);
}

void TextMaterial::Fields(FieldList& list) {
    list.All("material", name);
    list.All(
        "faceDilate, outlineThickness, outlineColor, underlayOffset, underlayDilate, underlaySoftness, underlayColor",
        faceDilate, outlineThickness, outlineColor, underlayOffset, underlayDilate, underlaySoftness, underlayColor);
}

}  // namespace engine
