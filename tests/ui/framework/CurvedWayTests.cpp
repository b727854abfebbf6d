/*
 * Checks the geometry of curved and straight ways against points worked out by hand: the support
 * point that bends a curve, a point on the curve itself, and a point along a line.
 */
#include <gtest/gtest.h>

#include "ui/framework/AnimationCalculateHelper.h"

namespace {

using engine::Vec3;
using ui::AnimationCalculateHelper;

void ExpectNear(Vec3 point, Vec3 wanted) {
    EXPECT_NEAR(point.x, wanted.x, 1e-4f);
    EXPECT_NEAR(point.y, wanted.y, 1e-4f);
    EXPECT_EQ(point.z, wanted.z);
}

TEST(CurvedWays, BendToTheSideThatIsAskedFor) {
    const struct {
        Vec3 from, to, top, other;
    } cases[] = {
        {{0, 0}, {4, 0}, {2, 4, 7}, {2, -4, 7}},  // level ways have no slope
        {{4, 0}, {0, 0}, {2, -4, 7}, {2, 4, 7}},
        {{0, 4}, {0, 0}, {6, 2, 7}, {-2, 2, 7}},
        {{0, 0}, {3, 4}, {-2, 5, 7}, {6, -1, 7}},
    };
    for (const auto& way : cases) {
        SCOPED_TRACE(testing::Message() << way.from.x << ' ' << way.from.y << " to " << way.to.x << ' ' << way.to.y);
        // The support point lies as far from the middle as the way is long, square to its
        // direction. From 0 0 to 3 4 the length is 5, so true adds -4 3, the left of the way, to 2
        // 2 and gives -2 5. The 7 shows that z is taken from the middle.
        const Vec3 middle{2, way.from.y == way.to.y ? 0.f : 2.f, 7};
        ExpectNear(AnimationCalculateHelper::GetBezierSupportPoint(way.from, way.to, middle, 1, true), way.top);
        ExpectNear(AnimationCalculateHelper::GetBezierSupportPoint(way.from, way.to, middle, 1, false), way.other);
    }
}

TEST(CurvedWays, PointsLieOnThem) {
    // Halfway along, the ends weigh a quarter each and the support point a half: x is 1 + 1 and y
    // is 2.
    ExpectNear(AnimationCalculateHelper::CalculateBezierPoint(0.5f, {0, 0}, {2, 4}, {4, 0}), {2, 2});
    // One unit towards 4 5 is 0.6 0.8, so ten add 6 8 to the start. False, in the next case, goes
    // backwards from it.
    ExpectNear(AnimationCalculateHelper::CalculatePointOnLine({1, 1, 7}, {4, 5}, 10, true), {7, 9, 7});
    ExpectNear(AnimationCalculateHelper::CalculatePointOnLine({1, 1, 7}, {1, 5}, 3, false), {1, -2, 7});
}

}  // namespace
