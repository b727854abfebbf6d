/*
 * Runs whole frames by hand and checks when components, routines, tweens and sequences act within
 * them, and how each of these ends. The clock is taken in hand, so the argument of Frame::Run
 * alone decides how much time passes. Callbacks add words to one string, and comparing it checks
 * both order and number. The ways of ending covered are completing, stopping, throwing,
 * destruction of the owner or target, and the end of the game.
 */
#include <gtest/gtest.h>

#include "LogLines.h"
#include "engine/motion/Frame.h"
#include "engine/scene/Probe.h"

namespace {

using namespace engine;

struct Motion : testing::Test {
    Motion() {
        Clock::Instance().TakeInHand();
        Probe::Heard();
    }
    ~Motion() override {
        // One of the tests stops scaled time, and the clock outlives the fixture.
        Clock::Instance().SetScale(1);
        Clock::Instance().FollowReal();
    }

    // The text is copied into the action, which may run long after this call. It also holds the
    // fixture, whose string it adds to.
    Tween::Action Say(const std::string& what) {
        return [this, what] { heard += what + " "; };
    }
    std::string Heard() { return std::exchange(heard, {}); }

    Frame frame;
    Object& object = World::Root().AddChild("o");
    std::string heard;
};

TEST_F(Motion, PhasesOfAFrame) {
    struct Hooks : Component {
        std::string* heard = nullptr;
        void Start() override { *heard += "Start "; }
        void Update() override { *heard += "Update "; }
        void UpdateMotion() override { *heard += "clips "; }
        void LateUpdate() override {
            *heard += "LateUpdate ";
            // The child is made late in the frame, yet its Start still comes before layout and
            // drawing. The pointer is set after Add, so Start must not run within Add.
            if (object.Children().empty()) object.AddChild("new").Add<Hooks>().heard = heard;
        }
    };
    struct Waiting {
        Life life;
        Routine Run(std::string& heard) {
            for (;;) {
                co_await NextFrame();
                heard += "routine ";
                co_await FrameEnd();
                heard += "end ";
            }
        }
    } waiting;
    object.Add<Hooks>().heard = &heard;
    Animate(10, [this](float) { heard += "tween "; });
    frame.routines.Start(&waiting, waiting.Run(heard));
    Subscriptions steps;
    steps += frame.onLayout.Add(Say("layout"));
    steps += frame.onDraw.Add(Say("draw"));
    steps += frame.onQuit.Add(Say("quit"));
    frame.input.Feed({InputEvent::Kind::Quit});
    frame.Run(0.1f);
    // One frame shows the whole order: input first, then starts and updates, tweens, routines,
    // clips, late updates, layout and drawing, and last the routines that wait for the frame's
    // end.
    EXPECT_EQ(Heard(), "quit Start Update tween routine clips LateUpdate Start layout draw end ");
    EXPECT_TRUE(frame.HasQuit());
}

// A phone says it twice: of the game, and of its window.
TEST_F(Motion, EachPauseIsToldOnce) {
    const Subscription pauses = frame.onPause.Add([this](bool begins) { heard += begins ? "pause " : "goes on "; });
    // Five events, of which the second and the fourth change nothing, leave three to be told.
    for (const bool on : {true, true, false, false, true})
        frame.input.Feed({.kind = InputEvent::Kind::Pause, .on = on});
    frame.Run(0.1f);
    EXPECT_EQ(Heard(), "pause goes on pause ");
}

TEST_F(Motion, RoutinesWaitForEachKindOfTime) {
    struct Host {
        Life life;
        std::string& heard;
        Routine Inner() {
            heard += "inner ";
            // Even a wait of no length lasts until the next frame, so "after" is not heard at the
            // start.
            co_await Seconds(0);
        }
        Routine Outer() {
            heard += "begin ";
            co_await Inner();
            heard += "after ";
            co_await Seconds(0.2f);
            heard += "seconds ";
            co_await FrameEnd();
            heard += "end1 ";
            co_await FrameEnd();
            heard += "end2 ";
            co_await RealSeconds(0.2f);
            heard += "real ";
        }
    } host{{}, heard};
    auto handle = frame.routines.Start(&host, host.Outer());
    EXPECT_EQ(Heard(), "begin inner ");
    // The wait of 0.2 takes two frames, and the end of that same frame follows at once. The second
    // wait for an end lasts a whole frame more, as one end does not serve two waits.
    const char* expected[] = {"after ", "", "seconds end1 ", "end2 ", "", "real ", ""};
    for (auto& step : expected) {
        // From the fifth frame on scaled time stands still, yet the real wait still passes in two
        // frames.
        if (&step == &expected[4]) frame.clock.SetScale(0);
        frame.Run(0.1f);
        EXPECT_EQ(Heard(), step);
    }
    EXPECT_FALSE(Routines::IsRunning(handle));
}

TEST_F(Motion, RoutinesEndByThemselvesWithTheirOwnerAndWhenTheyThrow) {
    struct Host {
        std::string& heard;
        Life life = {};
        Routines::Handle handle = {};
        Routine Loop(Tween::Action step) {
            for (;;) {
                co_await NextFrame();
                heard += "step ";
                step();
            }
        }
    };
    auto host = std::unique_ptr<Host>(new Host{heard});
    // Each ending happens while the routine is in the middle of its own step. Destroying the host
    // comes last, because the loop needs it to start the others.
    Tween::Action endings[] = {[&] { frame.routines.Stop(host->handle); }, [] { throw std::runtime_error("oh"); },
                               [&] { host.reset(); }};
    for (auto& ending : endings) {
        host->handle = frame.routines.Start(host.get(), host->Loop(ending));
        // Two frames, but only one "step": the second must no longer reach the routine.
        frame.Run(0.1f);
        frame.Run(0.1f);
        EXPECT_EQ(Heard(), "step ");
    }
}

TEST_F(Motion, TweenReadsItsStartWhenItFirstRuns) {
    Tween tween = MoveXTo(object, 20, 1).SetEase(Ease::Linear).SetDelay(0.5f).OnComplete(Say("done"));
    frame.Run(0.4f);
    // Moved during the delay, at 0.4 of 0.5. The way then begins at 10, so half a second later it
    // is at 15, and y keeps the 5 that was set here.
    object.transform.SetPosition({10, 5, 0});
    frame.Run(0.1f);
    frame.Run(0.5f);
    EXPECT_EQ(object.transform.Position(), Vec3(15, 5));
    tween.Pause();
    // Five seconds pass while paused, and none of them count: the tween still needs its second
    // half.
    frame.Run(5);
    tween.Play();
    EXPECT_FALSE(tween.IsCompleted());
    frame.Run(0.5f);
    EXPECT_EQ(object.transform.Position(), Vec3(20, 5));
    EXPECT_TRUE(tween.IsCompleted());
    EXPECT_EQ(Heard(), "done ");
}

TEST_F(Motion, CompletedSequenceRunsWhatIsLeftInTheOrderOfTime) {
    // The inner sequence is inserted at 0, so its calls keep their times of 0.3 and 1.3 and mix
    // with those of the outer one.
    Sequence inner;
    inner.AppendInterval(0.3f).AppendCall(Say("inner0.3")).AppendInterval(1).AppendCall(Say("inner1.3"));
    Sequence sequence;
    sequence.Append(MoveXTo(object, 10, 1).SetEase(Ease::Linear).OnComplete(Say("1")));
    sequence.Join(ScaleTo(object, 2, 0.4f).OnComplete(Say("0.4")));
    sequence.AppendCall(Say("1b"));
    // Tells where the object is at 0.5. Completing has to step through the times in between: a
    // jump to the end would give 10 instead of 5.
    sequence.InsertCall(0.5f,
                        [&] { heard += "x=" + std::to_string(static_cast<int>(object.transform.Position().x)) + " "; });
    sequence.Insert(0, inner);
    sequence.InsertCall(0.1f, Say("0.1"));
    // The second handler replaces the first, so "wrong" is never heard.
    sequence.OnComplete(Say("wrong")).OnComplete(Say("all"));
    frame.Run(0.1f);
    frame.Run(0.2f);
    EXPECT_EQ(Heard(), "0.1 ");
    sequence.Complete();
    // The move's own ending and the call appended after it both fall on 1, and they keep the order
    // in which they were added.
    EXPECT_EQ(Heard(), "inner0.3 0.4 x=5 1 1b inner1.3 all ");
    EXPECT_EQ(object.transform.Position().x, 10);
    // A sequence that is done ignores further calls.
    sequence.Complete();
    frame.Run(5);
    EXPECT_EQ(Heard(), "");
}

TEST_F(Motion, TweensMayEndThemselvesInTheirOwnCallbacks) {
    for (bool complete : {false, true}) {
        Sequence sequence;
        sequence.AppendCall([&] {
            heard += "first ";
            // Complete runs all the rest before it returns, so "second" and "done" come ahead of
            // "killed". Kill drops the rest without a word.
            complete ? sequence.Complete() : sequence.Kill();
            heard += "killed ";
        });
        sequence.AppendCall(Say("second")).AppendInterval(1).OnComplete([&] {
            heard += "done ";
            // A call made while the sequence ends waits for the next frame, even without a delay.
            DelayedCall(0, Say("again"));
        });
        frame.Run(0.1f);
        EXPECT_EQ(Heard(), complete ? "first second done killed " : "first killed ");
        frame.Run(0.1f);
        EXPECT_EQ(Heard(), complete ? "again " : "");
    }
}

TEST_F(Motion, TweensEndSilentlyWithTheirTargetAndLoudlyWhenTheyThrow) {
    LogLines logged;
    ScaleTo(object, 0, 1).OnComplete(Say("wrong"));
    // The starting value is read on the first run, so the exception comes in the first frame. It
    // costs one line in the log and only this tween, whose OnComplete stays unheard.
    Animate<float>([]() -> float { throw std::runtime_error("gone"); }, [](float) {}, 1, 1).OnComplete(Say("wrong"));
    frame.Run(0.1f);
    Destroy(&object);
    // Two more seconds, well past the length of both tweens. The one whose target is gone must log
    // nothing.
    for (int i = 0; i < 20; ++i) frame.Run(0.1f);
    EXPECT_EQ(logged.size(), 1u);
    EXPECT_EQ(Heard(), "");
}

TEST_F(Motion, BackAndForthEndsWhereItBegan) {
    // Two rounds of one second, the second one backwards: 5 and 10 on the way out, 5 and 0 on the
    // way back.
    MoveXTo(object, 10, 1).SetEase(Ease::Linear).SetLoops(2, true);
    frame.Run(0);
    for (float expected : {5.f, 10.f, 5.f, 0.f}) {
        frame.Run(0.5f);
        EXPECT_FLOAT_EQ(object.transform.Position().x, expected);
    }
}

TEST_F(Motion, PathGoesThroughItsPointsAtAnEvenSpeed) {
    MoveAlong(object, {{0, 3}, {4, 3}, {4, 0}}, 10).SetEase(Ease::Linear);
    frame.Run(0);
    float shortest = 9, longest = 0;
    bool corner = false;
    // A hundred frames of 0.1 cover the ten seconds. The longest and the shortest step may differ
    // by a tenth at most, corners included.
    for (int i = 0; i < 100; ++i) {
        const Vec2 before = object.transform.Position().xy();
        frame.Run(0.1f);
        const Vec2 now = object.transform.Position().xy();
        shortest = std::min(shortest, (now - before).Length());
        longest = std::max(longest, (now - before).Length());
        // Passing within 0.1 of the middle point shows that the corner is not cut.
        corner |= (now - Vec2{4, 3}).Length() < 0.1f;
    }
    EXPECT_EQ(object.transform.Position(), Vec3(4, 0));
    EXPECT_TRUE(corner);
    EXPECT_LT(longest, shortest * 1.1f);
}

// What it ends must still be there when the world goes.
TEST_F(Motion, AComponentMayEndItsRoutinesAndTweensWhenTheGameQuits) {
    struct Tidy final : Component {
        Routine Run() { co_await Seconds(100); }
        // Both last 100 seconds, so they are still waiting when the test ends after 0.1.
        void Created() override {
            routine = Frame::Instance().routines.Start(this, Run());
            tween = DelayedCall(100, [] {});
        }
        // Called while the world is taken down, and it still reaches for the frame and its
        // routines. The test has no expectation of its own: it passes if that works.
        void Disabled() override {
            Frame::Instance().routines.Stop(routine);
            tween.Kill();
        }
        Routines::Handle routine;
        Tween tween;
    };
    object.Add<Tidy>();
    frame.Run(0.1f);
}

TEST_F(Motion, TweensOfAnObjectEndByItsName) {
    Object& child = object.AddChild("child");
    MoveXTo(object, 10, 1).OnComplete(Say("object"));
    MoveXTo(World::Root().AddChild("other"), 10, 1).OnComplete(Say("other"));
    Sequence sequence;
    sequence.Append(ScaleTo(child, 2, 1).OnComplete(Say("child")));
    // Reaches the object's child too, even though its tween is part of a sequence. The other
    // object under the same root is left alone.
    Tweens::KillThoseOf(object);
    for (int i = 0; i < 15; ++i) frame.Run(0.1f);
    EXPECT_EQ(Heard(), "other ");
}

TEST_F(Motion, ATweenMayGoOnForEver) {
    float shown = 0;
    // A count of -1 repeats without end. After 25 frames of 0.1 it is halfway through its third
    // round.
    Tween tween = Animate(1, [&](float part) { shown = part; }).SetEase(Ease::Linear).SetLoops(-1, false);
    for (int i = 0; i < 25; ++i) frame.Run(0.1f);
    EXPECT_NEAR(shown, 0.5f, 0.01f);
    // There is no last round to go to, so completing ends the present one, at 1.
    tween.Complete();
    EXPECT_EQ(shown, 1);
    EXPECT_TRUE(tween.IsCompleted());
}

// Its memory is there until the frame's end.
TEST_F(Motion, WhatIsDestroyedHearsNothingMore) {
    struct Hearing final : Component {
        void Hear(Event<>& event, std::string& heard) {
            // The component holds the subscription, so its end is what stops the listening.
            listening += event.Add([&heard] { heard += "heard "; });
        }
    };
    Event<> event;
    object.Add<Hearing>().Hear(event, heard);
    event();
    // No frame runs between this and the second call, so Destroy itself has to end the
    // subscription.
    Destroy(&object);
    event();
    EXPECT_EQ(Heard(), "heard ");
}

}  // namespace
