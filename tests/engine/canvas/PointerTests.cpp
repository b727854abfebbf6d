/*
 * Checks how a point on the screen finds the object under it, and which events a press, a move and
 * a release bring to that object's handlers. The tests build small trees under a canvas, then ask
 * Pointers::Find through Hit or play whole gestures through Hand or raw input events. What
 * handlers hear gathers in one text shared by the Listeners, which Heard reads and empties, so a
 * test calls it between gestures it wants to tell apart. Other tests turn to colliders behind the
 * canvas, canvases seen by a camera, dragging and pinching.
 */
#include "engine/canvas/Pointers.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "NoAssets.h"
#include "engine/Hand.h"
#include "engine/Stage.h"
#include "engine/canvas/BoxCollider.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Picture.h"
#include "engine/canvas/ScrollView.h"
#include "engine/scene/Template.h"

namespace {

using namespace engine;

// Writes down what it hears.
class Listener : public Component,
                 public PointerEnterHandler,
                 public PointerExitHandler,
                 public PointerDownHandler,
                 public PointerUpHandler,
                 public PointerClickHandler {
public:
    // Hands over the text and leaves it empty, so each expectation covers only what came since the
    // last call.
    static std::string Heard() { return std::exchange(heard, {}); }
    void OnPointerEnter(const PointerEvent&) override { Tell("enter"); }
    void OnPointerExit(const PointerEvent&) override { Tell("exit"); }
    void OnPointerDown(const PointerEvent&) override { Tell("down"); }
    void OnPointerUp(const PointerEvent&) override { Tell("up"); }
    void OnPointerClick(const PointerEvent&) override { Tell("click"); }

private:
    void Tell(const char* what) { heard += object.name + "." + what + " "; }
    // Static, so it is shared by the Listeners of a test and outlives them.
    static inline std::string heard;
};

// A canvas of 1920 by 1080 units on a small screen.
struct Touching : testing::Test {
    // Drops what an earlier test left unread in the static text.
    Touching() { Listener::Heard(); }
    // Size and position are in canvas units, four to a pixel here (1920 / 480), measured from the
    // middle of the parent. The default 400 by 400 covers 100 by 100 pixels, so x from 190 to 290
    // on the screen.
    static Object& Add(Object& parent, const char* name, Vec2 size = {400, 400}, Vec2 position = {}) {
        Object& object = parent.AddChild(name);
        auto& picture = object.Add<Picture>();
        picture.rectangle.SetSizeDelta(size);
        picture.rectangle.SetAnchoredPosition(position);
        return object;
    }
    // The default point is the middle of the screen, where a picture added without a position
    // lies. An empty text means that nothing was hit.
    static std::string Hit(Vec2 point = {240, 135}) {
        Object* hit = Pointers::Find(point);
        return hit ? hit->name : "";
    }

    Stage stage{{.width = 480, .height = 270, .hidden = true}};
    // Hand is built on the stage, so it has to stay declared after it.
    Hand hand{stage};
    Object& top = World::Root().AddChild("Canvas").Add<Canvas>().object;
};

TEST_F(Touching, TheTopmostThatCountsIsHit) {
    Object &low = Add(top, "low"), &high = Add(top, "high"), &label = Add(high, "label", {100, 100});
    EXPECT_EQ(Hit(), "label");
    // The label reaches 12.5 pixels from the middle and its parent 50, so 40 to the right only the
    // parent is left.
    EXPECT_EQ(Hit({240 + 40, 135}), "high");
    EXPECT_EQ(Hit({1, 1}), "");
    label.Get<Picture>()->SetTouchable(false);
    EXPECT_EQ(Hit(), "high");
    // A fully transparent colour doesn't let the pointer through, unlike SetTouchable(false) on
    // the label above.
    high.Get<Picture>()->SetColor({1, 1, 1, 0});
    EXPECT_EQ(Hit(), "high");
    // The filter is asked with the point on the screen: 240 fails it and falls through to the
    // picture below, 239 passes.
    high.Get<Picture>()->SetFilter([](Vec2 pixel) { return pixel.x < 240; });
    EXPECT_EQ(Hit(), "low");
    EXPECT_EQ(Hit({239, 135}), "high");
    high.Get<Picture>()->SetFilter({});
    auto& group = high.Add<OpacityGroup>();
    // Opacity alone doesn't open the way to what lies below; only SetCatchesInput(false) does.
    group.SetOpacity(0);
    EXPECT_EQ(Hit(), "high");
    group.SetCatchesInput(false);
    EXPECT_EQ(Hit(), "low");
    group.SetCatchesInput(true);
    // Scaled to nothing, the picture has no area left to hit.
    high.transform.SetScale({0, 0, 1});
    EXPECT_EQ(Hit(), "low");
    high.transform.SetScale({1, 1, 1});
    // A sorted canvas of its own takes the picture out of the order of the tree: -1 puts it under
    // its sibling, 1 above it.
    low.Add<Canvas>().SetOrder(-1);
    low.Get<Canvas>()->SetSorted(true);
    EXPECT_EQ(Hit(), "high");
    low.Get<Canvas>()->SetOrder(1);
    EXPECT_EQ(Hit(), "low");
    // 300 units are 75 pixels, so this child spans 265 to 365 while its parent ends at 290. The
    // point at 300 hits the child alone, until the mask cuts it off at the parent's edge.
    Object& cut = Add(low, "cut", {400, 400}, {300, 0});
    EXPECT_EQ(Hit({240 + 60, 135}), "cut");
    low.Add<Mask>();
    EXPECT_EQ(Hit({240 + 60, 135}), "");
    cut.SetActive(false);
    low.SetActive(false);
    EXPECT_EQ(Hit(), "high");
}

// The label has no handlers, so its events go up to the button. What counts for a click is that
// the press and the release find the same handler, not the same picture.
TEST_F(Touching, AClickIsAPressAndAReleaseOverTheSameHandler) {
    Object& button = Add(top, "button");
    button.Add<Listener>();
    Add(button, "label", {100, 100});
    hand.Tap("label");
    EXPECT_EQ(Listener::Heard(), "button.enter button.down button.up button.click button.exit ");
    hand.Press("label");
    // The button ends at 290, so 285 is still on it, and no exit may come between down and up.
    hand.MoveTo({240 + 45, 135});  // still the button, beside its label
    hand.Release();
    EXPECT_EQ(Listener::Heard(), "button.enter button.down button.up button.click button.exit ");
    hand.Press("label");
    hand.MoveTo({1, 1});
    hand.Release();
    // Leaving before the release brings the exit first; the up still goes to the object that was
    // pressed, but no click follows.
    EXPECT_EQ(Listener::Heard(), "button.enter button.down button.exit button.up ");
    hand.Press("button");
    // An object switched off during the press hears neither up nor exit, even though it is active
    // again when the text is read.
    button.SetActive(false);
    hand.Release();
    button.SetActive(true);
    EXPECT_EQ(Listener::Heard(), "button.enter button.down ");
}

TEST_F(Touching, ADragTakenByAScrollViewCancelsTheClick) {
    Object& list = Add(top, "list");
    auto& scroll = list.Add<ScrollView>();
    Object& content = Add(list, "content", {400, 1000});
    Add(content, "row", {400, 100}).Add<Listener>();
    hand.Press("row");
    // One pixel each way stays below the threshold, so the row still gets its click.
    hand.MoveTo({241, 136});  // too little for a drag
    hand.Release();
    EXPECT_EQ(Listener::Heard(), "row.enter row.down row.up row.click row.exit ");
    const Vec2 before = scroll.Position();
    hand.Drag("row", {0, 10});
    // The row still hears its up, but the click is gone because the list above it took the drag.
    EXPECT_EQ(Listener::Heard(), "row.enter row.down row.up row.exit ");
    EXPECT_LT(scroll.Position().y, before.y);
}

TEST_F(Touching, InteractiveGatesControlsButNoOtherListeners) {
    Object& button = Add(top, "button");
    button.Add<Listener>();
    int clicks = 0;
    auto clicked = button.Add<Button>().OnClick.Add([&] { ++clicks; });
    hand.Tap("button");
    EXPECT_EQ(clicks, 1);
    auto& group = top.Add<OpacityGroup>();
    // Throws away the events of the first tap, so that the next check sees only the second.
    Listener::Heard();
    group.SetInteractive(false);
    hand.Tap("button");
    EXPECT_EQ(clicks, 1);
    // The group silences the Button but not the Listener on the same object.
    EXPECT_EQ(Listener::Heard(), "button.enter button.down button.up button.click button.exit ");
    group.SetInteractive(true);
    // The group allows input again, so this time it is the button's own switch that holds back the
    // click.
    button.Get<Button>()->SetInteractive(false);
    hand.Tap("button");
    EXPECT_EQ(clicks, 1);
}

TEST_F(Touching, AWindowMayGoInItsOwnClick) {
    Object& window = Add(top, "window");
    Object& button = Add(window, "button");
    int clicks = 0;
    // This handler is added before the Listener and destroys the tree in the middle of the click,
    // so the Listener hears neither the click nor an exit.
    auto clicked = button.Add<Button>().OnClick.Add([&] {
        ++clicks;
        Destroy(&window);
    });
    button.Add<Listener>();
    hand.Tap("button");
    // Presses the same place once more: the window is gone, so the count must stay at 1.
    hand.PressAt({240, 135});
    hand.Release();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(Listener::Heard(), "button.enter button.down button.up ");
}

TEST_F(Touching, CollidersLieBehindCanvases) {
    Object &eye = World::Root().AddChild("eye"), &place = World::Root().AddChild("place");
    // 270 pixels show 10 units, so a unit is 27 pixels. The box at x = 1 is 2 wide and covers 240
    // to 294: 293 hits it, 295 doesn't.
    eye.Add<Camera>();  // half the height of the screen is 5 units
    auto& raycaster = eye.Add<PointerRaycaster>();
    place.Add<BoxCollider>().SetSize({2, 2, 0.2f});
    place.Add<Listener>();
    place.transform.SetPosition({1, 0, 0});
    auto& fingers = stage.fingers;
    std::string heard;
    auto down = fingers.OnDown.Add([&](const Pointer& finger) { heard += finger.overInterface ? "over " : "free "; });
    auto tap = fingers.OnTap.Add([&](const Pointer&) { heard += "tap "; });
    hand.Tap("place");
    EXPECT_EQ(Listener::Heard(), "place.enter place.down place.up place.click place.exit ");
    EXPECT_EQ(std::exchange(heard, ""), "over tap ");
    EXPECT_EQ(Hit({240 + 53, 135}), "place");
    EXPECT_EQ(Hit({240 + 55, 135}), "");
    // A drag is a press without a tap, so it adds just "over ". The press at 267 then finds the
    // collider switched off and adds "free ".
    hand.Drag("place", {0, 50});
    place.Get<BoxCollider>()->SetEnabled(false);
    hand.PressAt({267, 135});
    EXPECT_EQ(std::exchange(heard, ""), "over free ");
    place.Get<BoxCollider>()->SetEnabled(true);
    // The picture covers 190 to 290 and so hides the collider at 267 until its canvas is switched
    // off.
    Add(top, "above");
    EXPECT_EQ(Hit({267, 135}), "above");
    top.SetActive(false);
    EXPECT_EQ(Hit({267, 135}), "place");
    // Without its raycaster the camera finds no colliders, though the box itself is still enabled.
    raycaster.SetEnabled(false);
    EXPECT_EQ(Hit({267, 135}), "");
}

// One unit of the world is 108 of the canvas there.
TEST_F(Touching, ACanvasMayCoverWhatACameraSees) {
    NoAssets none;
    const Template scene("Scene", R"(<object>
        <object name="Eye" position="100 0"><Camera size="5"/></object>
        <rect name="Canvas"><Canvas camera="../Eye"/><rect name="Corner" anchor="top right" position="-216 -108"><Picture/></rect></rect>
      </object>)",
                         "scene.xml", none);
    EXPECT_EQ(scene.Check(), std::vector<std::string>());
    const Object& corner = *scene.Instantiate(World::Root()).Find("Canvas/Corner");
    const Vec2 place = corner.transform.WorldPosition().xy();
    // Half the width seen is 5 * 480 / 270 = 80 / 9 units around the eye at 100. The offset of
    // -216 and -108 canvas units is -2 and -1 in the world, which gives x = 106.89 and y = 5 - 1 =
    // 4.
    EXPECT_NEAR(place.x, 100 + 80 / 9.f - 2, 1e-4);
    EXPECT_NEAR(place.y, 4, 1e-4);
    // The same offset in pixels, at 27 to the unit: 54 from the right and 27 from the top. The y
    // axis points up.
    EXPECT_EQ(Hit({480 - 54, 270 - 27}), "Corner");
    EXPECT_NEAR((Hand::PlaceOf(corner) - Vec2{480 - 54, 270 - 27}).Length(), 0, 1e-3);
}

TEST_F(Touching, FingersDragAndPinchTheWorld) {
    auto& camera = World::Root().AddChild("eye").Add<Camera>();
    Input& input = stage.frame.input;
    using Kind = InputEvent::Kind;
    auto feed = [&](Kind kind, int pointer, Vec2 position) { input.Feed({kind, pointer, position}); };
    feed(Kind::Down, 1, {100, 100});
    stage.Run(0.02f);
    feed(Kind::Move, 1, {127, 100});
    stage.Run(0.02f);
    auto& fingers = stage.fingers;
    // The finger moved 27 pixels in the last frame, which is one unit of the world for this
    // camera.
    EXPECT_EQ(Fingers::Drag(fingers.Touching(false), camera), (Vec2{1, 0}));
    feed(Kind::Down, 2, {227, 100});
    stage.Run(0.02f);
    feed(Kind::Move, 2, {327, 100});
    stage.Run(0.02f);
    // The fingers were 100 pixels apart and are now 200; the result is the old distance over the
    // new one.
    EXPECT_FLOAT_EQ(fingers.Pinch(fingers.Touching(false)), 0.5f);
    stage.Run(0.02f);
    // Pinch tells only the change of the last frame, so fingers at rest give 1.
    EXPECT_EQ(fingers.Pinch(fingers.Touching(false)), 1);
    input.Feed({.kind = Kind::Wheel, .wheel = 2});
    stage.Run(0.02f);
    // Without fingers the wheel counts: two steps of 0.1 taken from 1.
    EXPECT_FLOAT_EQ(fingers.Pinch({}, 0.1f), 0.8f);
}

// Some systems take its arrow to the finger, and tell of it as if the mouse had moved.
TEST_F(Touching, WithAFingerTheMouseGoesUntilItMoves) {
    // Sends one event, runs a frame and tells whether the button is under the pointer. A frame in
    // which nothing was heard leaves the last answer standing, which is why the lambda keeps
    // isOver between calls.
    auto isOverButton = [this, isOver = false](SDL_Event event) mutable {
        SDL_PushEvent(&event);
        stage.Run(0.02f);
        const std::string heard = Listener::Heard();
        return isOver = heard.empty() ? isOver : heard.ends_with("enter ");
    };
    SDL_Event moved{.motion = {.type = SDL_MOUSEMOTION, .x = 8, .y = 8}};  // of 16
    Add(top, "button").Add<Listener>();
    EXPECT_TRUE(isOverButton(moved));
    EXPECT_FALSE(isOverButton({.tfinger = {.type = SDL_FINGERDOWN, .x = 0.1f, .y = 0.1f}}));
    EXPECT_FALSE(isOverButton({.tfinger = {.type = SDL_FINGERUP, .x = 0.1f, .y = 0.1f}}));
    EXPECT_FALSE(isOverButton(moved));
    // Pushing an event leaves SDL's own mouse position as it was. Only this warp really moves the
    // mouse, and after it the very same event counts again.
    SDL_WarpMouseInWindow(SDL_GL_GetCurrentWindow(), 8, 8);
    EXPECT_TRUE(isOverButton(moved));
}

TEST_F(Touching, APressOnWhatGoesWithItIsNotFree) {
    struct Shy final : Component, PointerDownHandler {
        void OnPointerDown(const PointerEvent&) override { Destroy(&object); }
    };
    Add(top, "shy").Add<Shy>();
    hand.PressAt({240, 135});
    // The object destroyed itself in its handler, yet the press has to stay marked as taken by the
    // interface.
    EXPECT_TRUE(stage.frame.input.Pointers().back().overInterface);
}

TEST_F(Touching, AFilterThatThrowsEndsNothingElse) {
    Add(top, "below");
    Add(top, "broken").Get<Picture>()->SetFilter([](Vec2) -> bool { throw std::runtime_error("broken"); });
    // The exception must not leave Find, and the picture counts as hit, as if it had no filter.
    EXPECT_EQ(Hit(), "broken");
}

TEST_F(Touching, AnObjectHasOneOpacityGroupWhichCanBeSwitchedOff) {
    Add(top, "picture");
    auto& group = top.Add<OpacityGroup>();
    // A second Add hands back the group that is there already.
    EXPECT_EQ(&top.Add<OpacityGroup>(), &group);
    group.SetCatchesInput(false);
    EXPECT_EQ(Hit(), "");
    group.SetEnabled(false);
    EXPECT_EQ(Hit(), "picture");
}

TEST_F(Touching, SizesAreNewInTheFrameInWhichTheScreenTurns) {
    struct Reader final : Component {
        void Update() override { size = Rectangle::Of(object)->Size(); }
        Vec2 size;
    };
    auto& reader = top.Add<Reader>();
    hand.Wait();
    const Vec2 lying = reader.size;
    stage.window.SetSize(270, 480);
    // One wait has to be enough: Update must read the turned size, not that of the frame before.
    hand.Wait();
    EXPECT_GT(lying.x, lying.y);
    EXPECT_LT(reader.size.x, reader.size.y);
}

}  // namespace
