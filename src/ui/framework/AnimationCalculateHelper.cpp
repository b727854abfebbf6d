/*
 * Computes points for curved and straight ways from its arguments alone, without any state.
 */
#include "ui/framework/AnimationCalculateHelper.h"

#include <cmath>

namespace ui {

using engine::Vec3;

Vec3 AnimationCalculateHelper::CalculateBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2) {
    const float rest = 1 - t;
    return p0 * (rest * rest) + p1 * (2 * rest * t) + p2 * (t * t);
}

// With y pointing up, `top` picks the left side as seen from p0 towards p1, and false the right
// side.
Vec3 AnimationCalculateHelper::GetBezierSupportPoint(Vec3 p0, Vec3 p1, Vec3 pSupporting, float koef, bool top) {
    const float x = p1.x - p0.x, y = p0.y - p1.y, distance = koef * std::hypot(x, y);
    constexpr float Level = 0.0005f;  // what is rounded away
    // A level way would divide by a y near 0 below; square to it is simply straight up or down.
    if (std::abs(y) < Level) {
        const bool isAbove = top ? x > 0 : x < 0;
        return {pSupporting.x, p0.y + (isAbove ? distance : -distance), pSupporting.z};
    }
    // From (0, 0) to (3, 4) with koef 0.5 and `top`: distance 2.5, slope -0.75, step 2, so the
    // offset is (-2, 1.5).
    const float slope = x / y, step = distance / std::sqrt(slope * slope + 1);
    const bool isRight = top ? y > 0 : y < 0;
    const float way = isRight ? step : -step;
    return {pSupporting.x + way, pSupporting.y + slope * way, pSupporting.z};
}

Vec3 AnimationCalculateHelper::CalculatePointOnLine(Vec3 p0, Vec3 p1, float distance, bool belongsSegment) {
    const float x = p1.x - p0.x, y = p1.y - p0.y, length = std::hypot(x, y);
    // Points that coincide give no direction, and would divide by 0.
    if (length == 0) return p0;
    const float part = (belongsSegment ? distance : -distance) / length;
    return {p0.x + x * part, p0.y + y * part, p0.z};
}

}  // namespace ui
