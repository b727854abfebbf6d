/*
 * Turns points into a polyline along a smooth curve and finds places on it by distance, so that
 * equal parts cover equal lengths. Add must run in order, as each distance builds on the one
 * before.
 */
#include "engine/motion/Path.h"

#include <algorithm>

namespace engine {

// Catmull-Rom
static Vec2 OnCurve(Vec2 before, Vec2 from, Vec2 to, Vec2 after, float t) {
    return (from * 2 + (to - before) * t + (before * 2 - from * 5 + to * 4 - after) * (t * t) +
            (from * 3 - before - to * 3 + after) * (t * t * t)) *
           0.5f;
}

Path::Path(const std::vector<Vec2>& points) {
    constexpr int pieces = 10;  // for each pair of points
    const auto last = static_cast<int>(points.size()) - 1;
    // The curve needs a neighbour on both sides; past the ends, the end point itself serves.
    auto point = [&](int i) { return points[static_cast<size_t>(std::clamp(i, 0, last))]; };
    Add(points[0]);
    for (int i = 0; i < last; ++i)
        for (int piece = 1; piece <= pieces; ++piece)
            Add(OnCurve(point(i - 1), point(i), point(i + 1), point(i + 2), static_cast<float>(piece) / pieces));
}

void Path::Add(Vec2 point) {
    _ends.push_back({point, _ends.empty() ? 0 : _ends.back().distance + (point - _ends.back().point).Length()});
}

Vec2 Path::At(float part) const {
    if (_ends.size() == 1) return _ends[0].point;
    const float distance = part * _ends.back().distance;
    auto end = std::ranges::lower_bound(_ends, distance, {}, &End::distance);
    // Part 0 finds the first entry, which has no piece before it, so the second is taken.
    end = std::clamp(end, _ends.begin() + 1, _ends.end() - 1);
    const End& begin = *(end - 1);
    const float length = end->distance - begin.distance;
    return length > 0 ? Lerp(begin.point, end->point, (distance - begin.distance) / length) : end->point;
}

}  // namespace engine
