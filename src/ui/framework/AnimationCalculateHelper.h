#pragma once
#include "engine/Math.h"

namespace ui {

// Points of curved ways, in the plane of the screen.
struct AnimationCalculateHelper {
    using Vec3 = engine::Vec3;

    static Vec3 CalculateBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2);  // p1 bends the way from p0 to p2
    // What bends a way from p0 to p1: a point beside `pSupporting`, square to the way, `koef` times its length away.
    static Vec3 GetBezierSupportPoint(Vec3 p0, Vec3 p1, Vec3 pSupporting, float koef, bool top);
    // A point on the line through p0 and p1, so far from p0: towards p1, or away from it.
    static Vec3 CalculatePointOnLine(Vec3 p0, Vec3 p1, float distance, bool belongsSegment);
};

}  // namespace ui
