#pragma once

namespace match3 {

// One strike on a cell or a tile.
struct Hit {
    enum class Type { Strong, Weak };

    Type type = Type::Strong;
    int colorId = 0;                     // the colour of the match that caused the hit; 0: no match did
    bool suppressNewHitEffects = false;  // whatever the hit reaches dies without blowing
};

// Blows of no colour, and those that kill without setting anything off.
inline constexpr Hit StrongHit{};
inline constexpr Hit SilencingHit{Hit::Type::Strong, 0, true};

}  // namespace match3
