#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace engine {

// A typeface. Its letters are drawn from distance fields, so one small picture of each serves every size and outline.
class Font {
public:
    explicit Font(std::string file);  // the bytes of a TrueType or OpenType file; throws when they are neither
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    static inline std::shared_ptr<Font> main;  // the font of all texts that name none

    // Adds a font that is asked for the characters that this one lacks, after those added before.
    void AddFallback(std::shared_ptr<Font> font);
    void RemoveFallback(const std::shared_ptr<Font>& font);

private:
    friend class Text;
    // Lengths are in parts of the font's size.
    struct Shape {  // one letter at the place that the typeface gives it
        uint32_t letter;
        size_t byte;  // the letter's first byte in the text
        float advance;
        Vec2 offset;
    };
    struct LetterPicture {
        Rect part;   // the letter's picture in the sheet of all letters
        Rect place;  // where that picture goes, from the point at which the letter begins on its line
    };
    // The first font that has the character: this one or a fallback; this one if none has it.
    Font* For(uint32_t character);
    bool Has(uint32_t character) const;
    void Append(std::vector<Shape>& shapes, std::string_view text, size_t from, size_t to) const;
    const LetterPicture& Find(uint32_t letter);  // the letter's picture, which is drawn when it is first asked for
    float Ascent() const;
    float Descent() const;  // how far letters reach below the line, as a number below 0

    struct Face;
    std::unique_ptr<Face> _face;
    std::vector<std::shared_ptr<Font>> _fallbacks;
    // Counts the changes of all fonts' fallbacks: after each one texts are laid out anew.
    static inline int _changes = 0;
};

}  // namespace engine
