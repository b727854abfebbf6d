#pragma once

// The model's arithmetic. Roots and angles are rounded to four decimals, so that every machine has the same.
namespace match3::M3Math {

inline constexpr float SQRT_2 = 1.4142f;
inline constexpr float PI = 3.1416f;

template <class T>
T Abs(T value) {
    return value < 0 ? -value : value;
}
template <class T>
T Max(T a, T b) {
    return a < b ? b : a;
}
template <class T>
T Min(T a, T b) {
    return b < a ? b : a;
}
template <class T>
bool IsInRange(T value, T minValue, T maxValue) {  // true for both ends, too
    return minValue <= value && value <= maxValue;
}
template <class T>
T Clamp(T value, T minValue, T maxValue) {
    return value < minValue ? minValue : value > maxValue ? maxValue : value;
}

int Round(float value);  // halves go to the even neighbour
int Ceil(float value);
int Floor(float value);
int Pow(int x, int y);
float Sqrt(float value);
float Sin(float value);  // radians
float Cos(float value);
float Tan(float value);
float Asin(float value);
float Acos(float value);
float Atan(float value);
float Atan2(float dy, float dx);
float Dist(float d1, float d2);

}  // namespace match3::M3Math
