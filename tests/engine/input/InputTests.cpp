/*
 * Feeds made-up events to Input and checks what a frame sees of them. Feed only collects, and
 * Sample begins a frame with what was collected, so the answers stay the same until the next
 * Sample. Pointer 0 is the mouse, which is listed first even when nothing is touched, and fingers
 * follow it.
 */
#include "engine/input/Input.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;
using Kind = InputEvent::Kind;

InputEvent Touch(Kind kind, int pointer, Vec2 position) {
    InputEvent event{kind};
    event.pointer = pointer;
    event.position = position;
    return event;
}
InputEvent Press(Kind kind, Key key) {
    InputEvent event{kind};
    event.key = key;
    return event;
}

TEST(Input, EdgesLastOneFrameEvenWhenBothFallIntoIt) {
    Input input;
    input.Feed(Press(Kind::KeyDown, Key::Escape));
    input.Feed(Press(Kind::KeyUp, Key::Escape));
    input.Feed(Touch(Kind::Down, 1, {10, 20}));
    input.Feed(Touch(Kind::Up, 1, {10, 20}));
    EXPECT_FALSE(input.WentDown(Key::Escape));  // a frame has not begun
    input.Sample();
    // Down and up within one frame are both reported, though the key is no longer held. A quick
    // tap would be lost if only the final state counted.
    EXPECT_TRUE(input.WentDown(Key::Escape) && input.WentUp(Key::Escape) && !input.IsDown(Key::Escape));
    ASSERT_EQ(input.Pointers().size(), 2u);
    Pointer finger = input.Pointers()[1];
    EXPECT_TRUE(finger.pressed && finger.released && !finger.down);
    input.Sample();
    EXPECT_FALSE(input.WentDown(Key::Escape) || input.WentUp(Key::Escape));
    EXPECT_EQ(input.Pointers().size(), 1u);  // the mouse stays
}

TEST(Input, HeldKeysRepeatWithoutGoingDownAgain) {
    Input input;
    input.Feed(Press(Kind::KeyDown, Key('r')));
    input.Sample();
    input.Feed(Press(Kind::KeyDown, Key('r')));
    input.Sample();
    EXPECT_TRUE(input.IsDown(Key('r')));
    EXPECT_FALSE(input.WentDown(Key('r')));
    // Only the repetition is left here: the first press went with its own frame.
    EXPECT_EQ(input.Events().size(), 1u);  // a text field wants the repetitions
}

TEST(Input, FingersMoveIndependently) {
    Input input;
    input.Feed(Touch(Kind::Down, 1, {0, 0}));
    input.Feed(Touch(Kind::Down, 2, {100, 0}));
    input.Sample();
    input.Feed(Touch(Kind::Move, 2, {150, 0}));
    input.Feed(Touch(Kind::Up, 1, {0, 5}));
    input.Sample();
    // A lifted finger stays listed for the frame of its release, so the other one keeps its index
    // 2.
    EXPECT_TRUE(input.Pointers()[1].released);
    EXPECT_EQ(input.Pointers()[2].position - input.Pointers()[2].previous, (Vec2{50, 0}));
    // The place of the press stays while the finger moves on from it.
    EXPECT_EQ(input.Pointers()[2].pressedAt, (Vec2{100, 0}));
}

TEST(Input, AMouseStaysForAFrameWhereItsButtonWasLifted) {
    Input input;
    input.Feed(Touch(Kind::Down, 0, {10, 10}));
    input.Feed(Touch(Kind::Up, 0, {20, 10}));
    // This move comes after the release but in the same batch, so it is held back for the next
    // frame. Otherwise the click would seem to land at 90 instead of 20.
    input.Feed(Touch(Kind::Move, 0, {90, 10}));
    input.Sample();
    EXPECT_EQ(input.Pointers()[0].position, (Vec2{20, 10}));
    input.Sample();
    EXPECT_EQ(input.Pointers()[0].position, (Vec2{90, 10}));
}

}  // namespace
