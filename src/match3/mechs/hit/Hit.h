#pragma once

namespace match3 {

// One strike, shared by all the cells that one blow strikes. Whoever takes a hit releases it after the last strike.
class Hit {
public:
    enum class Type { Strong, Weak };

    static Hit* Get(Type type, int colorId, bool suppressNewHitEffects);
    void Release();

    Type type = Type::Strong;
    int colorId = 0;                     // of the match that caused it; 0: none
    bool suppressNewHitEffects = false;  // what it reaches dies without blowing
};

// Blows of no colour, and those that kill without setting anything off.
inline constexpr Hit StrongHit{};
inline constexpr Hit SilencingHit{Hit::Type::Strong, 0, true};

}  // namespace match3
