#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Math.h"

namespace devtools {

struct Color32 {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    bool operator==(const Color32&) const = default;
};

// Colours as texts.
struct ColorTW {
    static std::string ToHex(engine::Color color);  // a text such as "#FF8000", without the opacity
    // Reads 3, 4, 6, 7 or 8 digits, with or without "#"; one digit may stand for two. False, and no colour, if it is
    // anything else.
    static bool HexToColor(std::string_view hex, Color32& color);
};

}  // namespace devtools
