#include "engine/draw/Font.h"

#include <ft2build.h>
#include <hb.h>

#include <cmath>
#include <functional>
#include <map>
#include <stdexcept>
#include <unordered_map>

#include "engine/draw/Graphics.h"
#include FT_FREETYPE_H

namespace engine {
namespace {

constexpr int LetterPixels = 48;  // height of the em square in the sheet
constexpr int LetterMargin = 8;   // how far outlines and shadows can reach beyond a letter, in the same pixels
// How far an accent is moved up or down at most, in parts of the size: as a second one on a letter needs. There all
// others stay, too, or a pile of them would stand over the rows beside its own.
constexpr float AccentReach = 0.22f;

// From a smooth black and white picture to the distance of each pixel from the edge: 128 on it, more inside. The edge
// is taken as a short line in each pixel that it crosses; its place there comes from how much of the pixel is covered.
std::vector<uint8_t> DistanceField(const FT_Bitmap& bitmap, int width, int height) {
    int columns = static_cast<int>(bitmap.width), rows = static_cast<int>(bitmap.rows);
    auto cover = [&](int x, int y) {
        return x < 0 || y < 0 || x >= columns || y >= rows ? 0 : bitmap.buffer[y * bitmap.pitch + x] / 255.f;
    };
    std::vector<float> squares(size_t(width) * size_t(height), LetterMargin * LetterMargin);
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x) {
            float here = cover(x, y);
            float left = cover(x - 1, y), right = cover(x + 1, y), up = cover(x, y - 1), down = cover(x, y + 1);
            if (here == 0 || (here == 1 && std::min({left, right, up, down}) > 0)) continue;
            Vec2 inwards{right - left, down - up};
            float length = inwards.Length();
            if (length == 0) continue;
            inwards = inwards * (1 / length);
            float off = (0.5f - here) * std::max(std::abs(inwards.x), std::abs(inwards.y));
            Vec2 middle{static_cast<float>(x + LetterMargin), static_cast<float>(y + LetterMargin)};
            Vec2 edge = middle + inwards * off;
            int lastX = std::min(width - 1, x + 2 * LetterMargin + 1);
            int lastY = std::min(height - 1, y + 2 * LetterMargin + 1);
            for (int fieldY = std::max(0, y - 1); fieldY <= lastY; ++fieldY)
                for (int fieldX = std::max(0, x - 1); fieldX <= lastX; ++fieldX) {
                    float dx = static_cast<float>(fieldX) - edge.x, dy = static_cast<float>(fieldY) - edge.y;
                    float across = dx * inwards.x + dy * inwards.y;
                    float along = std::max(0.f, std::abs(dy * inwards.x - dx * inwards.y) - 0.6f);
                    float& square = squares[size_t(fieldY) * size_t(width) + size_t(fieldX)];
                    square = std::min(square, along * along + across * across);
                }
        }
    std::vector<uint8_t> field(squares.size());
    for (int y = 0, i = 0; y < height; ++y)
        for (int x = 0; x < width; ++x, ++i) {
            float distance = std::sqrt(squares[size_t(i)]);
            if (cover(x - LetterMargin, y - LetterMargin) < 0.5f) distance = -distance;
            field[size_t(i)] = static_cast<uint8_t>(std::clamp(128 + distance * 128 / LetterMargin, 0.f, 255.f));
        }
    return field;
}

FT_Library FreeType() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0) throw std::runtime_error("no font library");
        return made;
    }();
    return library;
}

}  // namespace

struct Font::Face {
    using Letters = std::unordered_map<uint32_t, LetterPicture>;
    // The sheet forgets nothing: a font that comes again, as with each new start of the game, finds its letters there.
    static Letters& LettersOf(const std::string& file) {
        static std::map<std::pair<size_t, size_t>, Letters> all;
        return all[{file.size(), std::hash<std::string>()(file)}];
    }

    std::string file;
    FT_Face outlines = nullptr;
    hb_font_t* shaper = nullptr;
    hb_buffer_t* buffer = nullptr;
    float unit = 1;  // of the typeface, in parts of the em
    Letters* letters = nullptr;

    ~Face() {
        hb_buffer_destroy(buffer);
        hb_font_destroy(shaper);
        if (outlines) FT_Done_Face(outlines);
    }
};

Font::Font(std::string file) : _face(std::make_unique<Face>()) {
    Face& face = *_face;
    face.file = std::move(file);
    face.letters = &Face::LettersOf(face.file);
    if (FT_New_Memory_Face(FreeType(), reinterpret_cast<const FT_Byte*>(face.file.data()),
                           static_cast<FT_Long>(face.file.size()), 0, &face.outlines) != 0 ||
        !FT_IS_SCALABLE(face.outlines))
        throw std::runtime_error("not a font");
    FT_Set_Pixel_Sizes(face.outlines, 0, LetterPixels);
    face.unit = 1 / static_cast<float>(face.outlines->units_per_EM);
    hb_blob_t* blob = hb_blob_create(face.file.data(), static_cast<unsigned>(face.file.size()), HB_MEMORY_MODE_READONLY,
                                     nullptr, nullptr);
    hb_face_t* tables = hb_face_create(blob, 0);
    face.shaper = hb_font_create(tables);
    hb_face_destroy(tables);
    hb_blob_destroy(blob);
    face.buffer = hb_buffer_create();
}

Font::~Font() = default;

float Font::Ascent() const { return static_cast<float>(_face->outlines->ascender) * _face->unit; }
float Font::Descent() const { return static_cast<float>(_face->outlines->descender) * _face->unit; }

bool Font::Has(uint32_t character) const { return FT_Get_Char_Index(_face->outlines, character) != 0; }

void Font::AddFallback(std::shared_ptr<Font> font) {
    _fallbacks.push_back(std::move(font));
    ++_changes;
}

void Font::RemoveFallback(const std::shared_ptr<Font>& font) {
    std::erase(_fallbacks, font);
    ++_changes;
}

Font* Font::For(uint32_t character) {
    if (Has(character)) return this;
    for (auto& font : _fallbacks)
        if (font->Has(character)) return font.get();
    return this;
}

void Font::Append(std::vector<Shape>& shapes, std::string_view text, size_t from, size_t to) const {
    hb_buffer_t* buffer = _face->buffer;
    hb_buffer_reset(buffer);
    hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned>(from),
                       static_cast<int>(to - from));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_shape(_face->shaper, buffer, nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count; ++i) {
        auto length = [&](int units) { return static_cast<float>(units) * _face->unit; };
        const float raise = std::clamp(length(places[i].y_offset), -AccentReach, AccentReach);
        shapes.push_back(
            {infos[i].codepoint, infos[i].cluster, length(places[i].x_advance), {length(places[i].x_offset), raise}});
    }
}

const Font::LetterPicture& Font::Find(uint32_t letter) {
    auto [found, isNew] = _face->letters->try_emplace(letter);
    if (!isNew) return found->second;
    FT_GlyphSlot slot = _face->outlines->glyph;
    if (FT_Load_Glyph(_face->outlines, letter, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0 ||
        FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0 || slot->bitmap.rows == 0)
        return found->second;  // a space, or a letter without a picture
    int width = static_cast<int>(slot->bitmap.width) + 2 * LetterMargin;
    int height = static_cast<int>(slot->bitmap.rows) + 2 * LetterMargin;
    int x = 0, y = 0;
    if (!LetterSheet::Instance().Add(DistanceField(slot->bitmap, width, height), width, height, x, y))
        return found->second;
    auto part = [](int pixels) { return static_cast<float>(pixels) / LetterPixels; };
    // The sheet's rows run downwards, the text's upwards: the picture is turned over by its negative height.
    found->second = {
        {static_cast<float>(x), static_cast<float>(y + height), static_cast<float>(width), static_cast<float>(-height)},
        {part(slot->bitmap_left - LetterMargin), part(slot->bitmap_top + LetterMargin - height), part(width),
         part(height)}};
    return found->second;
}

}  // namespace engine
