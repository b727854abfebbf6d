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

    static inline std::shared_ptr<Font> main;  // of all texts that name none

    // Asked for the characters that this one lacks, in the order in which they were added.
    void AddFallback(std::shared_ptr<Font> font);
    void RemoveFallback(const std::shared_ptr<Font>& font);

private:
    friend class Text;
    // Lengths are in parts of the font's size.
    struct Shape {  // one letter where the typeface wants it
        uint32_t letter;
        size_t byte;  // of the text
        float advance;
        Vec2 offset;
    };
    struct LetterPicture {
        Rect part;   // in the sheet of all letters
        Rect place;  // about the point where the letter begins on its line
    };
    Font* For(uint32_t character);  // this one, a fallback, or this one again if none has it
    bool Has(uint32_t character) const;
    void Append(std::vector<Shape>& shapes, std::string_view text, size_t from, size_t to) const;
    const LetterPicture& Find(uint32_t letter);  // draws it when it is asked for the first time
    float Ascent() const;
    float Descent() const;  // below 0

    struct Face;
    std::unique_ptr<Face> _face;
    std::vector<std::shared_ptr<Font>> _fallbacks;
    static inline int _changes = 0;  // of any font's fallbacks: texts are made anew then
};

}  // namespace engine
