/*
 * Builds small scenes under the world's root, runs frames in a hidden window and compares single
 * pixels with pure colours. The fixture makes the camera "Eye" and a white sprite; Box adds a
 * coloured square, and Seen runs a frame without passing time and reads one pixel of it. A change
 * to the scene therefore shows in the next Seen. Other tests check the camera's conversions
 * between world and screen, particle counts over time, and objects made from a template.
 */
#include "engine/draw/Camera.h"

#include <gtest/gtest.h>

#include "LogLines.h"
#include "engine/Stage.h"
#include "engine/draw/Particles.h"
#include "engine/scene/Template.h"

namespace {

using namespace engine;

constexpr Color PureRed{1, 0, 0, 1}, PureGreen{0, 1, 0, 1}, PureBlue{0, 0, 1, 1};

// A screen of 40 x 40 pixels that shows 4 x 4 units of the world, (0, 0) in its middle.
class Viewing : public testing::Test {
protected:
    Viewing() {
        // The size is half the height of the view: 2 gives 4 units over 40 pixels, 10 pixels to a
        // unit.
        eye.Add<Camera>().SetSize(2);
        // The sprite's one pixel becomes one unit, so a box at (0, 0) covers about pixels 15 to 25
        // each way.
        white->pixelsPerUnit = 1;
    }
    SpriteRenderer& Box(Object& under, Color color, Vec3 position = {}) {
        Object& object = under.AddChild("Box");
        object.transform.SetPosition(position);
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.SetSprite(white);
        renderer.SetColor(color);
        return renderer;
    }
    Color Seen(int x, int y) {
        stage.Run(0);
        return stage.window.Screenshot().At(x, y);
    }

    // Stands first because members are built in this order and destroyed in reverse: the stage is
    // there before the objects and the texture below, and outlives the texture.
    Stage stage{{.width = 40, .height = 40, .hidden = true}};
    Object& root = World::Root();
    Object& eye = root.AddChild("Eye");
    // White, so the renderer's colour alone decides what is seen. It is copied into a Sprite of
    // its own so that pixelsPerUnit can be changed.
    std::shared_ptr<Sprite> white =
        std::make_shared<Sprite>(*MakeSprite(std::make_shared<Texture>(Image{1, 1, {255, 255, 255, 255}})));
};

TEST_F(Viewing, OnTopIsTheLayerThenTheDepthThenThePlaceInTheTree) {
    Object& lower = root.AddChild("Lower");
    Object& upper = root.AddChild("Upper");
    Box(lower, PureRed);
    Box(lower, PureGreen);
    EXPECT_EQ(Seen(20, 20), PureGreen);
    // A smaller z is nearer, which beats green's later place in the tree.
    lower.Children()[0]->transform.SetPosition({0, 0, -1});
    EXPECT_EQ(Seen(20, 20), PureRed);
    Box(upper, PureBlue, {0, 0, 5});
    EXPECT_EQ(Seen(20, 20), PureRed);
    // Layers set on the parents count for the boxes below them, and 2 beats 1 although blue lies
    // farthest away, at 5.
    lower.layer = 1;
    upper.layer = 2;
    EXPECT_EQ(Seen(20, 20), PureBlue);
    upper.Children()[0]->SetParent(lower);  // takes its new parent's layer, and the last place there
    upper.SetSiblingIndex(0);
    // Red and blue now lie at 5 and green at 0, in one layer, so depth decides for green.
    lower.Children()[0]->transform.SetPosition({0, 0, 5});
    EXPECT_EQ(Seen(20, 20), PureGreen);
    // With the three at depth 5 only the place is left to decide, and blue is last.
    lower.Children()[1]->transform.SetPosition({0, 0, 5});
    EXPECT_EQ(Seen(20, 20), PureBlue);
    lower.Children()[2]->transform.SetPosition({0, 0, -1000});  // out of every camera's sight
    EXPECT_EQ(Seen(20, 20), PureGreen);
    lower.SetActive(false);
    EXPECT_EQ(Seen(20, 20), (Color{0, 0, 0, 1}));
}

TEST_F(Viewing, CamerasDrawTheirLayersInTheirOrder) {
    Box(root, PureRed).object.layer = 3;
    // 100 units away, outside the 4 units that the first camera shows, so only the second camera
    // can bring blue to the screen.
    Box(root, PureBlue, {100, 0}).object.layer = 4;
    Object& second = root.AddChild("Second");
    second.transform.SetPosition({100, 0});
    auto& camera = second.Add<Camera>();
    camera.SetSize(2);
    camera.SetLayers({4});
    EXPECT_EQ(Seen(20, 20), PureBlue);
    // Now drawn before the first camera, whose red box covers the blue one.
    camera.SetOrder(-1);
    EXPECT_EQ(Seen(20, 20), PureRed);
    // The first camera still draws last but finds nothing in layer 5, and it does not wipe out
    // what the second has drawn.
    eye.Get<Camera>()->SetLayers({5});
    EXPECT_EQ(Seen(20, 20), PureBlue);
    camera.SetEnabled(false);
    EXPECT_EQ(Seen(20, 20), (Color{0, 0, 0, 1}));
}

TEST_F(Viewing, TextureOfACameraIsReadyInTheSameFrame) {
    Box(root, PureGreen, {100, 0}).object.layer = 3;
    Object& other = root.AddChild("Other");
    other.transform.SetPosition({100, 0});
    auto texture = std::make_shared<Texture>(20, 10);
    // Half a unit up and down makes 1 unit of height; the texture's 20 x 10 pixels make the width
    // 2, hence the view from 99 to 101.
    other.Add<Camera>().SetSize(0.5f);
    other.Get<Camera>()->SetTarget(texture);
    auto& copy = Box(root, {}, {});
    auto sprite = std::make_shared<Sprite>(*MakeSprite(texture));
    sprite->pixelsPerUnit = 10;  // two units wide
    copy.SetSprite(sprite);
    // The camera of the texture was added after the one that shows it, yet the picture is already
    // there in this first frame.
    EXPECT_EQ(Seen(20, 20), PureGreen);
    EXPECT_EQ(Seen(11, 20), (Color{0, 0, 0, 1}));  // beside the box
    EXPECT_EQ(other.Get<Camera>()->View(), (Rect{99, -0.5f, 2, 1}));
}

TEST_F(Viewing, PointsOfTheWorldAndTheScreen) {
    auto& camera = *eye.Get<Camera>();
    eye.transform.SetPosition({10, 20, -7});
    EXPECT_EQ(camera.WorldToScreen({10, 20}), (Vec2{20, 20}));
    // One unit left and one up are 10 pixels each: 20 - 10 and 20 + 10, so y grows upwards on the
    // screen as well.
    EXPECT_EQ(camera.WorldToScreen({9, 21}), (Vec2{10, 30}));
    EXPECT_EQ(camera.ScreenToWorld({10, 30}), (Vec2{9, 21}));
    stage.window.SetSize(80, 40);
    stage.Run(0);
    // The height still shows 4 units, and the doubled width now shows 8: 10 + 4 and 20 + 2.
    EXPECT_EQ(camera.ScreenToWorld({80, 40}), (Vec2{14, 22}));
    // A view without height has no scale to divide by; the point comes back unchanged.
    camera.SetSize(0);
    EXPECT_EQ(camera.ScreenToWorld({80, 40}), (Vec2{80, 40}));

    auto& box = Box(root, PureRed, {5, 5});
    box.object.transform.SetScale({3, 1, 0});
    // Three units wide about 5 gives 3.5 to 6.5. The quarter turn below swaps width and height
    // about the same middle.
    EXPECT_EQ(box.WorldBounds(), (Rect{3.5f, 4.5f, 3, 1}));
    box.object.transform.SetRotation(90);
    EXPECT_NEAR(box.WorldBounds().height, 3, 0.001f);
    EXPECT_NEAR(box.WorldBounds().x, 4.5f, 0.001f);
}

TEST_F(Viewing, WhatThrowsWhileItIsDrawnDoesNotHideTheRest) {
    struct Broken : SpriteRenderer {
        void Draw(Painter&) override { throw std::runtime_error("broken"); }
    };
    LogLines logged;
    // Added before the green box, so the exception comes while that box is still to be drawn.
    root.AddChild("Broken").Add<Broken>();
    Box(root, PureGreen);
    stage.Run(0);
    // Read after exactly one frame, before Seen runs another.
    EXPECT_EQ(logged.size(), 1u);
    EXPECT_EQ(Seen(20, 20), PureGreen);
}

TEST_F(Viewing, ParticlesBeginAnewWithTheirObject) {
    Object& object = root.AddChild("Sparks");
    auto& system = object.Add<ParticleSystem>();
    // After 0.5 seconds there are 5 + 10 * 0.5 = 10; the round ends at 1 second with 5 + 10 = 15.
    // A life of 10 seconds means that none dies during the test.
    system.settings = {.sprite = white, .burst = 5, .rate = 10, .duration = 1, .loop = false, .life = {10, 10}};
    stage.Run(0.5f);
    EXPECT_EQ(system.Count(), 10u);
    stage.Run(0.6f);
    stage.Run(1);
    EXPECT_EQ(system.Count(), 15u);  // its one round is over
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(system.Count(), 0u);
    // The burst comes again: 5 + 10 * 0.1 = 6. The long step after it is cut at the round's end
    // and gives 15 once more.
    stage.Run(0.1f);
    EXPECT_EQ(system.Count(), 6u);
    stage.Run(2);
    EXPECT_EQ(system.Count(), 15u);
}

TEST_F(Viewing, TemplatesDescribeWhatIsDrawn) {
    struct Named : Assets {
        std::shared_ptr<void> FindAny(const std::type_info& kind, std::string_view) override {
            // Any name finds the sprite, and other kinds find nothing. The cast is needed because
            // a pointer to const does not turn into a shared_ptr<void>.
            return kind == typeid(Sprite) ? std::const_pointer_cast<Sprite>(sprite) : nullptr;
        }
        SpritePtr sprite;
    } assets;
    assets.sprite = white;
    Template text("Sparks", R"(
        <object layer="3">
          <SpriteRenderer sprite="white" color="#00ff00" shade="Grey" amount="0.5"/>
          <ParticleSystem sprite="white" burst="3" life="2 5" colors="#ffffff, #ff000000" sizes="1, 0.5, 0"/>
          <object name="Eye"><Camera size="2" layers="3, 4" order="7"/></object>
        </object>)",
                  "sparks.xml", assets);
    EXPECT_EQ(text.Check(), std::vector<std::string>());
    Object& object = text.Instantiate(root);
    EXPECT_EQ(object.Get<SpriteRenderer>()->Material(), (Material{Shade::Grey, 0.5f}));
    EXPECT_EQ(object.Get<SpriteRenderer>()->Color(), PureGreen);
    auto& settings = object.Get<ParticleSystem>()->settings;
    EXPECT_EQ(settings.life, (Vec2{2, 5}));
    // The last two of eight digits are the opacity; six digits, as in the renderer's colour, mean
    // fully opaque.
    EXPECT_EQ(settings.colors.back(), (Color{1, 0, 0, 0}));
    EXPECT_EQ(settings.sizes, (std::vector<float>{1, 0.5f, 0}));
    EXPECT_EQ(object.Find("Eye")->Get<Camera>()->Order(), 7);
}

}  // namespace
