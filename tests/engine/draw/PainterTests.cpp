/*
 * Paints into small textures and a hidden window of 16 x 16 pixels and reads the pixels back.
 * Painting happens inside a function handed to Paint, which gives it a Painter; results are
 * checked once Paint has returned, or in one test while the window is still being painted.
 * Quarters makes a picture whose four corners can be told apart, and Letters turns a line of
 * pixels into a string, so a whole row is compared at once. Positions count from the bottom left,
 * while the rows of an Image begin at the top.
 */
#include "engine/draw/Painter.h"

#include <gtest/gtest.h>

#include "engine/draw/Window.h"

namespace {

using namespace engine;

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1}, White{1, 1, 1, 1}, Black{0, 0, 0, 1};

class Painting : public testing::Test {
protected:
    // One window serves the whole suite, made before the first test and destroyed after the last.
    static void SetUpTestSuite() { window = std::make_unique<Window>(WindowSettings{"", 16, 16, true}); }
    static void TearDownTestSuite() { window.reset(); }
    static inline std::unique_ptr<Window> window;

    // Red and green above, blue and white below; each four pixels wide and high.
    static Image Quarters() {
        Image image{8, 8, {}};
        for (int y = 0; y < 8; ++y)
            for (int x = 0; x < 8; ++x) {
                Color color = y < 4 ? (x < 4 ? Red : Green) : (x < 4 ? Blue : White);
                // The parts are 0 or 1, so they become exactly 0 or 255.
                for (float part : {color.r, color.g, color.b, 1.f}) image.pixels.push_back(uint8_t(part * 255));
            }
        return image;
    }
    // A row or a column of colours as letters.
    static std::string Letters(const Texture& texture, Vec2 from, Vec2 step, int count) {
        std::string letters;
        for (int i = 0; i < count; ++i, from = from + step) {
            Color c = texture.Pixel(int(from.x), int(from.y));
            // The order matters: white also has full red and green, so it is asked for before
            // them, and blue before black, whose test looks at red and green only. A "?" is a
            // mixture, such as a blurred edge or a half covered pixel.
            letters += c.a < 0.5f                 ? '.'
                       : c.r > 0.9f && c.g > 0.9f ? 'w'
                       : c.r > 0.9f               ? 'r'
                       : c.g > 0.9f               ? 'g'
                       : c.b > 0.9f               ? 'b'
                       : c.r < 0.1f && c.g < 0.1f ? 'k'
                                                  : '?';
        }
        return letters;
    }
};

TEST_F(Painting, PicturesStandUprightAndMirrorWithANegativeSize) {
    Texture target(16, 16);
    auto sprite = MakeSprite(std::make_shared<Texture>(Quarters()));
    // Without a rectangle one unit is one pixel. The third letter, at x = 10, lies beside the 8
    // pixels of the picture and stays clear.
    target.Paint([&](Painter& painter) { painter.Picture(*sprite, {0, 0, 8, 8}); });
    EXPECT_EQ(Letters(target, {2, 2}, {4, 0}, 3), "bw.");
    EXPECT_EQ(Letters(target, {2, 6}, {4, 0}, 3), "rg.");
    // Here 160 units span 16 pixels. The picture starts at 160 and runs 80 to the left, so it
    // fills pixels 8 to 15 of the upper half, with green on the left.
    target.Paint({0, 0, 160, 160}, [&](Painter& painter) {  // what was there stays
        painter.Picture(*sprite, {160, 80, -80, 80});
    });
    EXPECT_EQ(Letters(target, {2, 14}, {4, 0}, 4), "..gr");
    EXPECT_EQ(Letters(target, {2, 2}, {4, 0}, 3), "bw.");
}

// Boxes and pictures take turns: few calls, and what came later still covers what came before.
TEST_F(Painting, QuadsBesideEachOtherShareCalls) {
    auto picture = MakeSprite(std::make_shared<Texture>(Quarters()));
    window->Paint([](Painter&) {});  // from here on its calls are counted
    window->Paint([&](Painter& painter) {
        for (float x : {0.f, 4.f, 8.f, 12.f}) {
            painter.Box({x, 0, 3, 16}, Black);
            painter.Picture(*picture, {x + 1, 4, 1, 8});
        }
    });
    // Eight quads in two calls: no box touches the picture of an earlier one, so the boxes can go
    // together before the pictures.
    EXPECT_EQ(window->DrawCalls(), 2);
    auto boxesWait = [&](Painter& painter) {  // for the one that lies on the picture
        painter.Box({0, 0, 4, 16}, Green);
        painter.Picture(*picture, {8, 0, 8, 8});
        painter.Box({12, 0, 4, 16}, Green);
    };
    window->Paint(boxesWait);
    // The first box touches nothing, so it can be drawn late, together with the box that has to
    // cover the picture.
    EXPECT_EQ(window->DrawCalls(), 2);
    Texture target(16, 16);
    target.Paint(boxesWait);
    EXPECT_EQ(Letters(target, {0, 2}, {2, 0}, 8), "gg..bbgg");
    target.Paint([&](Painter& painter) {
        painter.Box({0, 0, 16, 16}, Black);
        painter.Picture(*picture, {0, 0, 8, 8});
        painter.Box({2, 0, 4, 16}, Green);
        painter.Picture(*picture, {4, 0, 8, 8});
        painter.Box({11, 0, 4, 16}, Green);
    });
    // Here the order can't be changed: green covers 2 to 5, the second picture takes back 4 and 5
    // and reaches to 11, the last box covers 11 to 14, and 15 stays black.
    EXPECT_EQ(Letters(target, {0, 2}, {1, 0}, 16), "bbggbbbbwwwggggk");
}

TEST_F(Painting, AtlasListCountsFromTheTop) {
    Atlas atlas(Quarters(), R"({"sprites":[{"name":"green","x":4,"y":0,"w":4,"h":4,"border":[1,0,0,0]}]})");
    auto green = atlas.Find("green");
    ASSERT_TRUE(green);
    EXPECT_EQ(green->border.left, 1);
    // 4 pixels at 100 to a unit.
    EXPECT_EQ(green->Size(), (Vec2{0.04f, 0.04f}));
    EXPECT_FALSE(atlas.Find("blue"));
    Texture target(4, 4);
    target.Paint([&](Painter& painter) { painter.Picture(*green, {0, 0, 4, 4}); });
    EXPECT_EQ(Letters(target, {0, 0}, {1, 1}, 4), "gggg");
    // 5 + 4 = 9 reaches past the picture's 8 pixels, which is refused when the atlas is made.
    EXPECT_THROW(Atlas(Quarters(), R"({"sprites":[{"name":"x","x":5,"y":0,"w":4,"h":4}]})"), std::runtime_error);
}

TEST_F(Painting, NineSliceKeepsItsBordersAndStretchesTheMiddle) {
    Image row{8, 1, {}};
    for (Color color : {Red, Red, Green, Green, Green, Green, Blue, Blue})
        for (float part : {color.r, color.g, color.b, 1.f}) row.pixels.push_back(uint8_t(part * 255));
    Sprite sprite = *MakeSprite(std::make_shared<Texture>(row));
    // Two pixels at the left and right keep their size; the four green ones between them stretch.
    sprite.border = {2, 0, 2, 0};
    Texture target(16, 16);
    target.Paint([&](Painter& painter) {
        painter.Clear(Black);
        painter.Sliced(sprite, {1, 1, 14, 14}, 1);
    });
    // From 1 to 14: two red, ten for the middle, two blue. The "?" are where the stretched middle
    // blends into its borders.
    EXPECT_EQ(Letters(target, {0, 2}, {1, 0}, 16), "krr?gggggggg?bbk");
    // The negative width mirrors the picture, and the scale of 2 makes the borders 4 pixels wide.
    target.Paint([&](Painter& painter) { painter.Sliced(sprite, {16, 0, -16, 16}, 2); });
    EXPECT_EQ(Letters(target, {0, 1}, {1, 0}, 16), "bbb??gggggg??rrr");
    // The borders want 2 + 2 pixels and have 2, so they shrink to one each.
    target.Paint([&](Painter& painter) { painter.Sliced(sprite, {0, 0, 2, 16}, 1); });
    EXPECT_EQ(Letters(target, {0, 1}, {1, 0}, 2), "rb") << "smaller borders where there is no room for them";
    sprite = *MakeSprite(std::make_shared<Texture>(Quarters()));
    // 8 pixels at 0.75 make tiles of 6, so the colour changes every 3 pixels, which is the step of
    // the samples.
    target.Paint([&](Painter& painter) { painter.Tiled(sprite, {0, 0, 16, 16}, 0.75f); });
    EXPECT_EQ(Letters(target, {1, 1}, {3, 0}, 5), "bwbwb");
}

TEST_F(Painting, MasksHoldTogetherAndEndWhenThePaintingThrows) {
    auto half = MakeSprite(std::make_shared<Texture>(Image{1, 1, {255, 255, 255, 128}}));
    Texture target(16, 16);
    auto paint = [&](Painter& painter) {
        painter.Clear(Black);
        painter.PushMask({0, 0, 8, 16});
        // Inside the first mask only their common part is left, x from 4 to 7 and y from 4 to 7,
        // though this one reaches to 16.
        painter.PushMask({4, 4, 12, 4});
        painter.Box({0, 0, 16, 16}, Red);
        painter.PopMask();
        // Sends (x, y) to (16 - y, x), so the next mask lands on x from 0 to 8 and y from 12 to
        // 16. It stays there when the transform is reset before the white box.
        painter.SetTransform({0, 1, -1, 0, 16, 0});  // a quarter turn
        painter.PushMask(Rect{12, 8, 4, 8});
        painter.SetTransform({});
        // A picture as a mask lets through as much as its opacity, here 128 / 255, so white on
        // black turns half grey.
        painter.PushMask(*half, {0, 0, 16, 16});
        painter.Box({0, 0, 16, 16}, White);
        // Three masks are still in force here. What was painted so far stays in the target, and
        // the next Paint has to start without them.
        throw std::runtime_error("in the middle");
    };
    EXPECT_THROW(target.Paint(paint), std::runtime_error);
    EXPECT_EQ(Letters(target, {0, 5}, {1, 0}, 16), "kkkkrrrrkkkkkkkk");
    EXPECT_EQ(Letters(target, {0, 13}, {1, 0}, 10), "????????kk");
    EXPECT_NEAR(target.Pixel(3, 13).r, 0.5f, 0.01f);
    target.Paint([&](Painter& painter) { painter.Box({0, 0, 16, 16}, Green); });
    EXPECT_EQ(Letters(target, {0, 0}, {5, 5}, 4), "gggg");
}

TEST_F(Painting, ColoursOfEachMaterial) {
    auto picture = std::make_shared<Texture>(Image{2, 1, {255, 0, 0, 255, 0, 0, 0, 255}});  // red, black
    Sprite red{.texture = picture, .part = {0, 0, 1, 1}}, black{.texture = picture, .part = {1, 0, 1, 1}};
    // Painted over blue. Half opaque red gives half of each; Grey turns red into 0.3, and half of
    // it gives 0.5 + 0.15 = 0.65. Glow adds its red and leaves the blue whole. Light leaves the
    // blue alone where the mask is lit and, where it is black, dims it by the colour's opacity: 1
    // - 0.6 = 0.4.
    struct Case {
        const char* name;
        const Sprite& sprite;
        Material material;
        Color color, expected;
    } cases[] = {
        {"plain", red, {}, {1, 1, 1, 0.5f}, {0.5f, 0, 0.5f, 1}},
        {"grey", red, {Shade::Grey, 1}, White, {0.3f, 0.3f, 0.3f, 1}},
        {"half grey", red, {Shade::Grey, 0.5f}, White, {0.65f, 0.15f, 0.15f, 1}},
        {"glow", red, {.glow = true}, {1, 1, 1, 0.5f}, {0.5f, 0, 1, 1}},
        {"light is clear where the mask is lit", red, {Shade::Light}, Green, Blue},
        {"and dims where it is black", black, {Shade::Light}, {0, 0, 0, 0.6f}, {0, 0, 0.4f, 1}},
    };
    Texture target(1, 1);
    for (auto& [name, sprite, material, color, expected] : cases) {
        // The names from the structured binding are passed on as new references, since not every
        // compiler lets a lambda capture them directly.
        target.Paint([&, &sprite = sprite, &color = color, &material = material](Painter& painter) {
            painter.Clear(Blue);
            painter.Picture(sprite, {0, 0, 1, 1}, color, material);
        });
        Color seen = target.Pixel(0, 0);
        EXPECT_NEAR(seen.r, expected.r, 0.01f) << name;
        EXPECT_NEAR(seen.g, expected.g, 0.01f) << name;
        EXPECT_NEAR(seen.b, expected.b, 0.01f) << name;
        EXPECT_NEAR(seen.a, 1, 0.01f) << name;
    }
}

TEST_F(Painting, TextureIsPaintedAndReadWhileTheWindowIs) {
    Texture mask(4, 4);
    window->Paint([&](Painter& painter) {
        painter.Clear(Blue);
        painter.SetOpacity(0.5f);
        painter.Box({0, 0, 8, 16}, White);
        // The inner painter has a state of its own: its red is fully opaque despite the window's
        // opacity of 0.5. The texture can be read at once, while the window is unfinished.
        mask.Paint([](Painter& inner) { inner.Box({0, 0, 2, 4}, Red); });
        EXPECT_EQ(mask.Pixel(1, 1), Red);
        EXPECT_EQ(mask.Pixel(2, 1).a, 0);
        // Half of the blue shows through, so the window's opacity and target have outlasted the
        // painting of the texture.
        painter.Box({8, 0, 8, 16}, Black);
    });
    Image seen = Image::Read(window->Screenshot().Png());
    EXPECT_NEAR(seen.At(2, 2).r, 0.5f, 0.01f);
    EXPECT_NEAR(seen.At(12, 2).b, 0.5f, 0.01f);
    window->SetSize(20, 10);
    EXPECT_EQ(window->Size(), (Vec2{20, 10}));
    // The window is shared by the suite, so it gets its size back.
    window->SetSize(16, 16);
}

}  // namespace
