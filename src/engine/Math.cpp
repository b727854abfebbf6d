/*
 * Reads colours written in hexadecimal and refuses any text that isn't wholly digits after the
 * sign.
 */
#include "engine/Math.h"

#include <charconv>

namespace engine {

std::optional<Color> ReadColor(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
    uint32_t rgba = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), rgba, 16);
    // The parser stops at the first character that is no digit, so "#12345g" is only caught by
    // comparing the end.
    if (error != std::errc() || end != text.data() + text.size()) return {};
    // Without alpha the colour is opaque: "#ff8000" becomes 0xff8000ff.
    if (text.size() == 7) rgba = rgba << 8 | 0xFF;
    auto part = [rgba](int shift) { return static_cast<float>(rgba >> shift & 0xFF) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

}  // namespace engine
