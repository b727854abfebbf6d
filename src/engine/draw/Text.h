#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"
#include "engine/draw/Font.h"

namespace engine {

class FieldList;
class Painter;

enum class Align : uint8_t { Left, Center, Right };
enum class VerticalAlign : uint8_t { Top, Middle, Bottom };

// All that decides where a text's letters stand. Sizes are in units of the space that it is drawn in.
struct TextFormat {
    std::shared_ptr<Font> font;  // the typeface; null: Font::main
    float size = 36;
    float minSize = 0;   // above 0: the largest size from here up to `size` at which the text fits into its box
    bool clock = false;  // that size also fits other digits, two where there is one: so it stays while time passes
    Align align = Align::Center;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    bool wrap = true;
    // Markup: <b>, <i>, <color=#rrggbb>, <size=24> or <size=80%>, <link=id>, each up to its </...>, and <br>. Off for
    // whatever players have typed.
    bool rich = true;
    bool bold = false, italic = false;
    // The distance of lines, as a part of the usual one; more room between letters, as a part of their size.
    float lineSpacing = 1, letterSpacing = 0;

    void Fields(FieldList& list);
    bool operator==(const TextFormat&) const = default;
};

// How the letters are drawn. Widths and offsets are in parts of the letters' size; an outline is up to 0.15 wide.
struct TextMaterial {
    std::string name;      // the material's name, by which code can change all texts of a kind
    float faceDilate = 0;  // makes the letters thicker, or thinner below 0
    float outlineThickness = 0;
    Color outlineColor{0, 0, 0, 1};
    Vec2 underlayOffset;  // how far the letters' shadow is moved
    float underlayDilate = 0, underlaySoftness = 0;
    Color underlayColor{0, 0, 0, 0};

    void Fields(FieldList& list);
    bool operator==(const TextMaterial&) const = default;
};

// A text laid out in a box whose lower left corner is (0, 0).
class Text {
public:
    // Cheap when nothing has changed since the last call.
    void Set(std::string_view text, const TextFormat& format, Vec2 box);
    void Draw(Painter& painter, Vec2 corner, Color color, const TextMaterial& material) const;

    Vec2 Size() const { return _size; }           // the size that the lines take
    float FontSize() const { return _fontSize; }  // the size of the letters, chosen between minSize and size
    int Lines() const { return static_cast<int>(_lines.size()); }

    std::string_view LinkAt(Vec2 point) const;  // the id of the link at that point; empty if there is none
    Rect Caret(size_t byte) const;              // where a letter typed at this byte would begin, of no width
    size_t ByteAt(Vec2 point) const;            // the place for the caret that is nearest to this point

    // The size that the text takes at that width; with 0 its lines are as long as they are.
    static Vec2 PreferredSize(std::string_view text, const TextFormat& format, float width = 0);

private:
    struct Style {
        Color color;
        float scale = 1;  // the letters' size, as a part of the text's size
        bool colored = false, bold = false, italic = false;
        int link = -1;
    };
    struct Letter {  // a letter, in the order of the text; its lengths are parts of its size
        Font* font;
        Font::Shape shape;
        Style style;
        enum { None, Space, Break } kind;  // Break: the line ends here
        bool mayBreak;                     // whether the line may end after this letter
    };
    struct Placed {  // a letter in its line
        float left, right;
        Rect picture, part;  // where the letter stands in the box, and its picture in the sheet of letters
    };
    struct Line {
        size_t begin = 0, end = 0;  // the positions of the line's first letter and of the one behind its last
        float left = 0, width = 0, top = 0, height = 0, base = 0;
    };
    void Shape();
    void Shape(size_t from, size_t to, const Style& style);
    Line LineFrom(size_t begin, float limit, bool& whole) const;
    bool Break(float size, float width);  // breaks the text into lines; false if a word had to be cut
    void LayOut();
    float Advance(const Letter& letter) const;

    std::string _text;
    TextFormat _format;
    std::shared_ptr<Font> _font;
    int _fontChanges = 0;
    Vec2 _box, _size;
    float _fontSize = 0;
    std::vector<Letter> _letters;
    std::vector<Placed> _places;
    std::vector<Line> _lines;
    std::vector<std::string> _links;
    std::vector<Font::Shape> _shapes;  // the letters of one stretch of text with the same font and style
};

}  // namespace engine
