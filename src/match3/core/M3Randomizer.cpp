/*
 * Implements a multiplicative generator whose whole state is one number; the integer draws scale a
 * single GetValue to their range.
 */
#include "match3/core/M3Randomizer.h"

#include "match3/core/M3Exception.h"

namespace match3 {

static constexpr int64_t Modulus = 2147483647;  // 2 to the 31st power minus 1

void M3Randomizer::SetSeed(int seed) {
    if (seed < 0) throw M3Exception("M3Randomizer", "seed can not be negative");
    _currentSeed = seed;
    _drawCount = 0;
}

float M3Randomizer::GetValue() {
    ++_drawCount;
    const int64_t product = _currentSeed * 16807;
    // 2 to the 31st leaves remainder 1, so the high bits can be added to the low ones. The sum
    // stays below twice the modulus, so one subtraction is enough.
    _currentSeed = (product & Modulus) + (product >> 31);  // the remainder, without a division
    if (_currentSeed >= Modulus) _currentSeed -= Modulus;
    const float value = static_cast<float>(_currentSeed) * 0x1p-31f;
    return value >= 1.0f ? 0.999999f : value;  // the largest states round up to 1
}

int M3Randomizer::GetInt(int variantCount) {
    const float value = GetValue();
    return static_cast<int>(value * static_cast<float>(variantCount));
}

int M3Randomizer::GetInt(int minValue, int maxValue) {
    const float value = GetValue();
    // From 3 to 5, a draw of 0.5 gives 3 + 1 = 4.
    return minValue + static_cast<int>(value * static_cast<float>(maxValue - minValue + 1));
}

}  // namespace match3
