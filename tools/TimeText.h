#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "base/Text.h"

// The seconds of a time such as 90s, 20m, 5h or 3d; nothing if the text isn't one.
inline std::optional<int64_t> SecondsOf(std::string_view text) {
    const auto count = text::ToNumber<int>(text.substr(0, text.size() - !text.empty()));
    if (!count || *count < 0) return {};
    switch (text.back()) {
        case 's': return *count;
        case 'm': return int64_t{*count} * 60;
        case 'h': return int64_t{*count} * 3600;
        case 'd': return int64_t{*count} * 86'400;
        default: return {};
    }
}
