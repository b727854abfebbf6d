/*
 * Starts guarded tweens on objects of a canvas, runs frames by hand and compares where the values
 * end, and checks what is logged when a target is gone or a callback throws. The text given to a
 * tween names its origin and comes back in the error line. A frame lasts 0.1 seconds unless told
 * otherwise, so twelve frames carry a tween of one second past its end.
 */
#include <gtest/gtest.h>

#include "Hub.h"
#include "LogLines.h"
#include "core/tween/GuardedTweens.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Picture.h"
#include "engine/motion/Path.h"

namespace {

using namespace core;

struct GuardedTween : testing::Test {
    Hub hub;
    LogLines log;
    engine::Object& object = engine::World::Root().AddChild("canvas").Add<engine::Canvas>().object.AddChild("panel");
};

TEST_F(GuardedTween, NamesItsOriginWhenItsTargetIsGone) {
    auto& group = object.Add<engine::OpacityGroup>();
    DOFadeDbg(&group, "Panel::Hide (1)", 0, 1);
    hub.Run(3);
    engine::Destroy(&object);
    hub.Run(3);
    const std::string error = "X: std::runtime_error: DOFade tween target fail! info: Panel::Hide (1)";
    // Three frames have run since the target went, yet the error is told once, not in each frame.
    EXPECT_EQ(std::count(log.begin(), log.end(), error), 1);
    log.clear();
    DOScaleDbg(static_cast<engine::Object*>(nullptr), "late", 1, 1);
    EXPECT_TRUE(log.empty()) << "the first update tells it";
    hub.Run(1);
    EXPECT_EQ(log.Last(), "X: std::runtime_error: DOScale tween target fail! info: late");
}

TEST_F(GuardedTween, FollowsAPathOfItsParentOrOfTheWorld) {
    // The parent stands away from the origin, so a mix-up of local and world places would show:
    // both paths end at (20, 0), one read in the parent's space, the other in the world's.
    object.Parent()->transform.SetPosition({100, 0});
    engine::Object& other = object.Parent()->AddChild("other");
    DOLocalPathDbg(&object, "", {{10, 10}, {20, 0}}, 1);
    DOPathDbg(&other, "", engine::Path({{0, 0}, {10, 10}, {20, 0}}), 1);
    engine::Object& third = object.Parent()->AddChild("third");
    DOPathDbg(&third, "", std::vector<Vec2>(), 1);  // stays
    int calls = 0;
    DOVirtualDbg::DelayedCall2("", 1, [&] { ++calls; });
    hub.Run(12);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(object.transform.Position().xy(), (Vec2{20, 0}));
    EXPECT_EQ(other.transform.WorldPosition().xy(), (Vec2{20, 0}));
    EXPECT_EQ(third.transform.WorldPosition().xy(), (Vec2{100, 0}));
}

TEST_F(GuardedTween, ChangesWhatItsNameSays) {
    auto& picture = object.Add<engine::Picture>();
    picture.SetColor({0.5f, 0.5f, 0.5f, 1});
    object.transform.SetScale({1, 2, 3});
    // The last argument rounds to whole units: 10.4 ends at 10. This tween and the next share one
    // position, so each must leave the other's axis alone.
    DOAnchorPosXDbg(&picture.rectangle, "", 10.4f, 1, true);
    DOAnchorPosYDbg(&picture.rectangle, "", 20, 1);
    DOSizeDeltaDbg(&picture.rectangle, "", {30, 40}, 1);
    DOScaleYDbg(&object, "", 5, 1);
    DOFadeDbg(&picture, "", 0.25f, 1);
    hub.Run(12);
    EXPECT_EQ(picture.rectangle.AnchoredPosition(), (engine::Vec2{10, 20}));
    EXPECT_EQ(picture.rectangle.SizeDelta(), (engine::Vec2{30, 40}));
    EXPECT_EQ(object.transform.Scale(), engine::Vec3(1, 5, 3));
    EXPECT_EQ(picture.Color(), (engine::Color{0.5f, 0.5f, 0.5f, 0.25f}));
}

TEST_F(GuardedTween, JumpsAtLeastOnce) {
    auto& rectangle = object.Add<engine::Rectangle>();
    // Zero jumps count as one. Five frames are half of the second: half of the way, x = 50, and
    // the top of the jump, y = 30.
    DOJumpAnchorPosDbg(&rectangle, "", {100, 0}, 30, 0, 1);
    hub.Run(5);
    EXPECT_NEAR(rectangle.AnchoredPosition().x, 50, 0.1f);
    EXPECT_NEAR(rectangle.AnchoredPosition().y, 30, 0.1f);
    hub.Run(6);
    EXPECT_EQ(rectangle.AnchoredPosition(), (engine::Vec2{100, 0}));

    DOJumpAnchorPosDbg(&rectangle, "", {0, 0}, 30, 1, 1);
    // The tween was started on the rectangle but is found through its object, and it dies before
    // it has moved anything.
    engine::Tweens::KillThoseOf(object);
    hub.Run(3);
    EXPECT_EQ(rectangle.AnchoredPosition(), (engine::Vec2{100, 0}));
}

TEST_F(GuardedTween, DelayedCallAddsItsOriginToErrors) {
    DOVirtualDbg::DelayedCall(
        "Ads::Reset", 0.5f, [] { throw std::runtime_error("no ads"); }, true);
    DOVirtualDbg::DelayedCall("empty", 0.5f, {});
    // Game time stands still, but the first call was told to ignore that, so it runs within the
    // 0.7 seconds of these frames.
    engine::Clock::Instance().SetScale(0);
    hub.Run(7);
    // Set back before the checks, since a failed ASSERT leaves the test at once and the clock is
    // shared.
    engine::Clock::Instance().SetScale(1);
    ASSERT_EQ(log.size(), 1u);
    EXPECT_EQ(log.Last(),
              "X: std::runtime_error: DelayedCall callback fail! info:Ads::Reset, msg=no ads, stack= stackEnd");
}

}  // namespace
