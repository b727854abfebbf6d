/*
 * Builds small objects from XML, plays their Animator clips by running whole frames on a clock
 * held by hand, and reads the results from the child named Tail. The clips' events are gathered as
 * words in one string, so a single comparison checks which came and in what order. One test counts
 * the program's allocations through replaced global operators, and the last checks the messages
 * for faulty clips.
 */
#include "engine/motion/Animator.h"

#include <gtest/gtest.h>

#include "NoAssets.h"
#include "engine/motion/Frame.h"
#include "engine/scene/Template.h"

static long allocations = 0;  // of this whole test program, unless the address sanitizer has its own
#ifndef __SANITIZE_ADDRESS__
// Not inlined: the compiler would miss the other half of the pair, and complain.
[[gnu::noinline]] void* operator new(size_t size) {
    // Counted before the memory is asked for. The memory comes from malloc, so both forms of
    // delete below have to hand it to free.
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif

namespace {

using namespace engine;

// The clock is shared by the whole program: each test takes it in hand at normal speed and lets it
// follow real time again afterwards.
struct Clips : testing::Test {
    Clips() {
        Clock::Instance().TakeInHand();
        Clock::Instance().SetScale(1);
    }
    ~Clips() override { Clock::Instance().FollowReal(); }

    // Instantiates an object with the given clips and one child, Tail, then points the fixture's
    // listener and tail at them. The clips must pass Check first, so a typing error in a test
    // fails here with its message. The template may go at the end: the object lives on below the
    // world's root.
    Animator& Make(const std::string& clips) {
        const Template made("Cat",
                            "<object><Animator>" + clips + "</Animator><object name='Tail' position='0 0 7'/></object>",
                            "cat.xml", assets);
        EXPECT_EQ(made.Check(), std::vector<std::string>());
        auto& animator = *made.Instantiate(World::Root()).Get<Animator>();
        events = animator.OnEvent.Add([this](const std::string& event) { heard += event + " "; });
        tail = animator.object.Children()[0];
        return animator;
    }
    float Tail() const { return tail->transform.Position().x; }
    // Emptied by reading, so each check sees only what came since the last one.
    std::string Heard() { return std::exchange(heard, {}); }

    Frame frame;
    NoAssets assets;
    Object* tail = nullptr;
    std::string heard;
    Subscription events;
};

TEST_F(Clips, MoveFieldsAlongKeys) {
    Make(R"(<clip name="wag" events="0: begin, 0.5: half, 1: end">
              <keys path="Tail" position="0 Linear: 0 0, 0.5 Linear: 10 0, 1 OutQuad: 20 0" active="0: true, 0.6: false"/>
              <keys scale="2"/>
            </clip>)");
    frame.Run(0);
    // Steps of 0.25: halfway to 10 is 5, then 10 itself. At 0.75 OutQuad has done three quarters
    // of the way from 10 to 20, hence 17.5. The event at 0.5 is told in the step that goes past
    // it, while the one at the very end comes as the clip ends.
    const struct {
        float x;
        bool active;
        const char* events;
    } expected[] = {{5, true, "begin "}, {10, true, ""}, {17.5f, false, "half "}, {20, false, "end "}, {20, false, ""}};
    for (auto& step : expected) {
        frame.Run(0.25f);
        EXPECT_FLOAT_EQ(Tail(), step.x);
        EXPECT_EQ(tail->ActiveSelf(), step.active);
        EXPECT_EQ(Heard(), step.events);
    }
    // Keys with two numbers leave z alone, and a single number for the scale sets all its axes.
    EXPECT_EQ(tail->transform.Position().z, 7);
    EXPECT_EQ(tail->Parent()->transform.Scale().y, 2);
}

TEST_F(Clips, WhatATweenMakesIsDrawnInItsPose) {
    // The animator is made in the middle of a frame, by a tween. Clips move after tweens, so the
    // pose is already there when this frame ends.
    DelayedCall(0, [this] { Make(R"(<clip name="pose"><keys path="Tail" position="3 0"/></clip>)"); });
    frame.Run(0);
    EXPECT_EQ(Tail(), 3);
}

TEST_F(Clips, PlayAndEvaluateShowASingleFrameWhileSwitchedOff) {
    Animator& animator = Make(R"(<clip name="a"><keys path="Tail" position="0: 0 0, 2 Linear: 10 0"/></clip>
                                 <clip name="b"><keys path="Tail" position="0: 50 0, 1 Linear: 60 0"/></clip>)");
    animator.SetEnabled(false);
    // Halfway through b, from 50 to 60, is 55. Neither a needs to have played nor the animator to
    // be on: Evaluate applies the pose by itself, and running a frame then changes nothing.
    animator.Play("b", 0.5f);
    EXPECT_EQ(animator.Time(), 0.5f);
    animator.Evaluate();
    EXPECT_EQ(Tail(), 55);
    frame.Run(1);
    EXPECT_EQ(Tail(), 55);
}

TEST_F(Clips, EveryOneEndsButALoop) {
    Animator& animator = Make(R"(<clip name="pose"><keys path="Tail" position="3 0"/></clip>
                                 <clip name="loop" loop="true" events="0: round">
                                   <keys path="Tail" position="0: 0 0, 1 Linear: 10 0"/></clip>
                                 <clip name="first" length="1" next="pose"/>)");
    // A clip without length and a name that no clip has both count as ended at once, with time 1.
    for (const char* ended : {"pose", "missing"}) {
        animator.Play(ended);
        EXPECT_EQ(animator.Time(), 1) << ended;
        frame.Run(1);
        EXPECT_EQ(animator.Time(), 1) << ended;
    }
    EXPECT_EQ(Tail(), 3);  // the missing one left the pose
    animator.Play("loop");
    frame.Run(2.5f);
    // A loop's time goes on counting over its rounds: 2.5 is halfway through the third, so the
    // position is 5 and the event at 0 has come three times.
    EXPECT_EQ(animator.Time(), 2.5f);
    EXPECT_EQ(Tail(), 5);
    EXPECT_EQ(Heard(), "round round round ");
    animator.Play("first");
    frame.Run(1);
    // The following clip is named as soon as the first ends, and a frame of no length is enough to
    // show its pose.
    EXPECT_EQ(animator.Playing(), "pose");
    frame.Run(0);
    EXPECT_EQ(Tail(), 3);
}

TEST_F(Clips, CrossFadeBeginsAtThePresentPose) {
    Animator& animator = Make(R"(<clip name="a"><keys path="Tail" position="10 0"/></clip>
                                 <clip name="b" length="1"><keys path="Tail" position="20 0"/></clip>)");
    frame.Run(0);
    animator.CrossFade("b", 0.5f);
    EXPECT_EQ(animator.Time(), 0);
    frame.Run(0.25f);
    // Half of the fading time has passed, so the place is midway between the pose at 10 and the
    // clip's 20.
    EXPECT_EQ(Tail(), 15);
    // The clip still has keys for this object. The fixture's pointer must not be read from here
    // on.
    Destroy(tail);
    frame.Run(0.25f);  // what is gone is left out
    EXPECT_EQ(animator.Time(), 0.5f);
}

TEST_F(Clips, NothingIsAllocatedInAFrameThatMakesNothing) {
    struct Walker : Component {
        Routine Walk() {
            for (;;) {
                // The routine is resumed twice in each frame but made only once, so its waits are
                // what is measured.
                co_await NextFrame();
                object.transform.SetPosition(object.transform.Position() + Vec3(1, 0));
                co_await FrameEnd();
            }
        }
        void Start() override { Frame::Instance().routines.Start(this, Walk()); }
        // Switching on what is already on must cost nothing either.
        void Update() override { object.SetActive(true); }
    };
    Animator& animator =
        Make(R"(<clip loop="true" events="0.1: tick"><keys path="Tail" position="0: 0 0, 1: 9 0"/></clip>)");
    // Room for the words in advance, so the string's own growth is not counted.
    heard.reserve(1000);
    Object& walker = animator.object.AddChild("Walker");
    walker.Add<Walker>();
    Sequence sequence;
    // These last 100 seconds, so they are still running in each of the frames counted.
    sequence.Append(ScaleTo(walker, 2, 100)).Join(RotateTo(walker, 90, 100));
    Object& pool = World::Root().AddChild("Pool");
    pool.SetActive(false);
    auto run = [&] {
        // The pool is switched off, so the walker goes off and on again in each round, as objects
        // do that are used again.
        walker.SetParent(pool, true);
        walker.SetParent(World::Root());
        frame.Run(0.1f);
    };
    // The first rounds may allocate, while things start and lists grow to their size.
    for (int i = 0; i < 3; ++i) run();
    const long before = allocations;
    for (int i = 0; i < 20; ++i) run();
    EXPECT_EQ(allocations, before);
}

TEST_F(Clips, BadKeysAreToldWithTheirLine) {
    const Template made("Cat", R"(<object><Animator>
        <clip name="a"><keys path="Tail" position="0: 1 1"/></clip>
        <clip name="b"><keys wings="2"/></clip>
        <clip name="c"><keys scale="0: 1, 0.5 Soft: 2"/></clip>
        <clip name="d"><keys scale="0.5: 1, 0: 2"/></clip></Animator></object>)",
                        "cat.xml", assets);
    EXPECT_EQ(made.Check(), (std::vector<std::string>{
                                "cat.xml:2: no 'Tail' below 'Cat'",
                                "cat.xml:3: 'Cat' has no 'wings'",
                                "cat.xml:4: expected one of Linear, InQuad, OutQuad, InOutQuad, InSine, OutSine, "
                                "InOutSine, InBack, OutBack",
                                "cat.xml:5: expected keys in order, as in 0: 1, 0.3 OutBack: 2",
                            }));
}

}  // namespace
