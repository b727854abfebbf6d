/*
 * Formats, rounds and interpolates numbers, plays clips, looks up fields and filters characters.
 * Nothing is kept between calls. Linear interpolation is the nonlinear one with power 1, and the
 * field lookup lets the component list its fields to a collector.
 */
#include "core/util/TWExtension.h"

#include <cmath>
#include <limits>

namespace core::TWExtension {

std::string ToString(float input, int decimals, bool truncateZeroesAtEnd) {
    std::string text = fmt::format("{:.{}f}", input, decimals);
    // Without a point the zeros belong to the number: "100" must not become "1". With one, "2.50"
    // becomes "2.5", and "3.00" becomes "3." and then "3".
    if (!truncateZeroesAtEnd || text.find('.') == text.npos) return text;
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    return text;
}

engine::Vec3 Round(engine::Vec3 input) {
    return {std::nearbyint(input.x), std::nearbyint(input.y), std::nearbyint(input.z)};
}

// The larger ratio wins: 100 x 50 over 200 x 200 gives 2 and 4, so 4.
float ScaleDiff(engine::Vec2 input, engine::Vec2 bounds) { return std::max(bounds.x / input.x, bounds.y / input.y); }

float Pow(float input, float n) { return static_cast<float>(std::pow(double{input}, double{n})); }

float LinearInterp(float x1, float y1, float x2, float y2, float input) {
    return NonlinearInterp(x1, y1, x2, y2, 1, input);
}

float NonlinearInterp(float x1, float y1, float x2, float y2, float power, float input) {
    constexpr float Near = 0.001f;
    // Equal x values would divide by zero: the answer is y1 if the y values agree too, else NaN.
    if (std::abs(x1 - x2) <= Near) return std::abs(y1 - y2) <= Near ? y1 : std::numeric_limits<float>::quiet_NaN();
    // From (0, 10) to (10, 20), input 5 gives 15 with power 1 and 12.5 with power 2. Inputs
    // outside the range are extrapolated.
    return (y1 - y2) * (Pow(input, power) - Pow(x1, power)) / (Pow(x1, power) - Pow(x2, power)) + y1;
}

void PlaySFX(const engine::AudioSource& source, std::shared_ptr<const engine::AudioClip> clip, float volume) {
    source.PlayOver(std::move(clip), volume);
}

void PlayMusic(engine::AudioSource& source, std::shared_ptr<const engine::AudioClip> clip) {
    source.SetClip(std::move(clip));
    source.Play();
}

void* GetField(engine::Component& inObj, std::string_view fieldName, const engine::FieldKind* kind) {
    struct Search final : engine::FieldList {
        void Add(std::string_view name, void* value, const engine::FieldKind& kind, bool) override {
            if (name == fieldName) found = value, kindOfFound = &kind;
        }
        std::string_view fieldName;
        void* found = nullptr;
        const engine::FieldKind* kindOfFound = nullptr;
    } search;
    search.fieldName = fieldName;
    inObj.Fields(search);
    // Such a field reports the component itself as its address, so there is no value to point to.
    const bool isSetByCall = search.found == &inObj;
    return isSetByCall || (kind && kind != search.kindOfFound) ? nullptr : search.found;
}

char32_t TMPValidate(char32_t c) {
    bool latin = (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
    bool russian = (c >= 0x0410 && c <= 0x044F) || c == 0x0401 || c == 0x0451;
    return latin || russian || (c >= '0' && c <= '9') || c == ' ' ? c : 0;
}

}  // namespace core::TWExtension
