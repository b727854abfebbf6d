/*
 * Wraps the standard math functions for the model: roots and angles are computed in double and
 * pass through one rounding helper, while the integer functions convert directly.
 */
#include "match3/core/M3Math.h"

#include <cmath>

namespace match3::M3Math {

// In double up to the nearest ten-thousandth, then in float.
static float TruncateFloat(double value) {
    // The root of 0.5, 0.70710678, becomes 7071.0678, then 7071, then 0.7071. The scaled value has
    // to fit an int, so results must stay within about 214748 either way.
    return static_cast<float>(static_cast<int>(std::nearbyint(value * 10000.0))) / 10000.0f;
}

int Round(float value) { return static_cast<int>(std::nearbyint(static_cast<double>(value))); }
int Ceil(float value) { return static_cast<int>(std::ceil(value)); }
int Floor(float value) { return static_cast<int>(std::floor(value)); }
// Rounding keeps a power that comes out a hair too low from losing 1 in the cast. A negative
// exponent gives a rounded fraction: 2 to the -2nd is 0.
int Pow(int x, int y) { return static_cast<int>(std::nearbyint(std::pow(x, y))); }
float Sqrt(float value) { return TruncateFloat(std::sqrt(static_cast<double>(value))); }
float Sin(float value) { return TruncateFloat(std::sin(static_cast<double>(value))); }
float Cos(float value) { return TruncateFloat(std::cos(static_cast<double>(value))); }
float Tan(float value) { return TruncateFloat(std::tan(static_cast<double>(value))); }
float Asin(float value) { return TruncateFloat(std::asin(static_cast<double>(value))); }
float Acos(float value) { return TruncateFloat(std::acos(static_cast<double>(value))); }
float Atan(float value) { return TruncateFloat(std::atan(static_cast<double>(value))); }
float Atan2(float dy, float dx) { return TruncateFloat(std::atan2(static_cast<double>(dy), static_cast<double>(dx))); }
float Dist(float d1, float d2) { return Sqrt(d2 * d2 + d1 * d1); }

}  // namespace match3::M3Math
