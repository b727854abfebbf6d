/*
 * Converts colours to hexadecimal text and back. Reading checks the length and every digit first,
 * so the conversion of single parts needn't handle errors.
 */
#include "devtools/hud/ColorTW.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace devtools {

// Rounds to the nearest byte, so 0.5 becomes 128, or "80"; parts outside 0 to 1 are clamped and
// can't spill into a third digit.
static int ToByte(float part) { return static_cast<int>(std::lround(std::clamp(part, 0.f, 1.f) * 255)); }

std::string ColorTW::ToHex(engine::Color color) {
    return fmt::format("#{:02X}{:02X}{:02X}", ToByte(color.r), ToByte(color.g), ToByte(color.b));
}

static uint8_t Value(std::string_view digits) {
    uint8_t value = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
    return value;
}

bool ColorTW::HexToColor(std::string_view hex, Color32& color) {
    // Cleared first, so a refused text leaves all four parts at zero.
    color = {};
    if (hex.starts_with('#')) hex.remove_prefix(1);
    const size_t count = hex.size();
    if (count < 3 || count > 8 || count == 5 || hex.find_first_not_of("0123456789abcdefABCDEF") != hex.npos)
        return false;
    const bool hasPairs = count == 6 || count == 8;
    const auto part = [&](size_t place) {
        // Multiplying by 0x11 doubles a single digit: "8" becomes 0x88.
        return hasPairs ? Value(hex.substr(2 * place, 2)) : static_cast<uint8_t>(Value(hex.substr(place, 1)) * 0x11);
    };
    const bool hasOpacity = count == 4 || count == 8;
    color = {part(0), part(1), part(2), hasOpacity ? part(3) : uint8_t{255}};
    return true;
}

}  // namespace devtools
