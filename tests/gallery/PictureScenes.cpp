/*
 * Draws the gallery's pictures of sprites, masks, cameras, particles and a game level. The scenes
 * come in two kinds: sprites and masks get a Painter and draw step by step, while cameras,
 * particles and board get the top Object, hang children under it and leave the drawing to the
 * engine. Panel makes the sprite for slicing and tiling, Place the objects that carry a sprite.
 * Transforms and masks stay in force until they are set back, so the order of the painter's calls
 * matters. The layout counts on a page 540 wide and 960 high, with y growing upwards.
 */
#include "Places.h"
#include "base/File.h"
#include "engine/content/Bundle.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Particles.h"
#include "gallery/Gallery.h"

namespace gallery {
namespace {

using namespace engine;

constexpr Color Paper{0.93f, 0.9f, 0.83f, 1}, Red{0.95f, 0.3f, 0.25f, 1}, Green{0.35f, 0.75f, 0.3f, 1},
    Blue{0.25f, 0.5f, 0.95f, 1}, Gold{1, 0.75f, 0.2f, 1};

// Rounded, with a pattern that shows which way it is stretched.
SpritePtr Panel() {
    // Half the size is 24, so the square core reaches 24 - 16 = 8 from the middle. The corners are
    // arcs of radius 16 around the core's own corners.
    constexpr int size = 48, corner = 16;
    Image image{size, size, {}};
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // How far the pixel's centre lies outside the core, 0 within it. At the middle of an
            // edge one of the two is 23.5 - 8 = 15.5 and the other 0, so inside is 0.5. In the
            // outermost corner both are 15.5, the distance is about 21.9 and inside about -5.9.
            float dx = std::max(0.f, std::abs(float(x) + 0.5f - 24) - (24 - corner));
            float dy = std::max(0.f, std::abs(float(y) + 0.5f - 24) - (24 - corner));
            float inside = corner - std::hypot(dx, dy);
            // A brown rim of 4 pixels, then squares of 4 by 4 in two yellows, whose shape betrays
            // any stretching.
            Color color = inside < 4            ? Color{0.5f, 0.3f, 0.15f, 1}
                          : (x / 4 + y / 4) % 2 ? Gold
                                                : Color{1, 0.85f, 0.4f, 1};
            // The distance to the rim serves as alpha too: below 0 the pixel is clear, above 1
            // opaque, and 0.5 gives the byte 127, which smooths the edge. Bytes go in as red,
            // green, blue, alpha, row by row, so the loops must keep y outside and x inside.
            for (float part : {color.r, color.g, color.b, std::clamp(inside, 0.f, 1.f)})
                image.pixels.push_back(uint8_t(part * 255));
        }
    // A copy of its own, since the border is still to be set.
    auto sprite = std::make_shared<Sprite>(*MakeSprite(std::make_shared<Texture>(image)));
    // The border equals the corner's radius. A smaller one would leave part of the curve in the
    // stretched strips.
    sprite->border = {corner, corner, corner, corner};
    return sprite;
}

// Adds a child with a sprite and returns its renderer, so that a caller can go on to set a
// material or, through its object, a rotation.
SpriteRenderer& Place(Object& under, const SpritePtr& sprite, Vec3 position, float scale = 100, int layer = -1) {
    Object& object = under.AddChild("Picture");
    // With -1 the object goes by the layer of the one above it. The pieces of the board in the
    // scene "cameras" count as layer 5 that way.
    object.layer = layer;
    object.transform.SetPosition(position);
    object.transform.SetScale({scale, scale, 1});
    auto& renderer = object.Add<SpriteRenderer>();
    renderer.SetSprite(sprite);
    return renderer;
}

const Scene sprites{
    "sprites", [](Painter& painter) {
        painter.Clear(Paper);
        auto panel = Panel();
        auto ball = Ball(Red);
        // Takes the lower edge of the row above and writes beneath it: row(820) fills 780 to 810,
        // under pictures that stand on 820.
        auto row = [&](float y, const char* name) { Write(painter, name, {0, y - 40, 540, 30}); };
        row(960, "as it is, mirrored, turned, in a colour, half opaque");
        painter.Picture(*ball, {20, 820, 90, 90});
        // A negative width mirrors and runs to the left: from 210 back to 120, beside the first
        // ball, which ends at 110.
        painter.Picture(*ball, {210, 820, -90, 90});
        // The right factor works first: it brings the centre of the 90 by 90 picture to the
        // origin. The left one turns it by 45 degrees and moves that centre to 265, 865. In the
        // other order the ball would swing around its corner.
        painter.SetTransform(Affine{0.7f, 0.7f, -0.7f, 0.7f, 265, 865} * Affine{1, 0, 0, 1, -45, -45});
        painter.Picture(*ball, {0, 0, 90, 90});
        // Back to the page's own coordinates, on which all later calls of this scene count.
        painter.SetTransform({});
        painter.Picture(*ball, {320, 820, 90, 90}, {0.5f, 0.6f, 1, 1});
        painter.Picture(*ball, {430, 820, 90, 90}, {1, 1, 1, 0.5f});
        row(820, "grey: 0, 0.5, 1; glow; nothing lost at small sizes");
        // The amounts are 0, 0.5 and 1, at x = 20, 120 and 220.
        for (int i = 0; i < 3; ++i)
            painter.Picture(*ball, {20 + 100.f * float(i), 680, 90, 90}, {}, {Shade::Grey, float(i) / 2});
        painter.Picture(*ball, {320, 680, 90, 90}, {1, 1, 1, 0.5f}, {.glow = true});
        // The step adds the old size to x before halving it. Balls of 48, 24, 12 and 6 stand at
        // 420, 472, 500 and 516; 3 ends the loop.
        for (float size = 48, x = 420; size > 5; x += size + 4, size /= 2) painter.Picture(*ball, {x, 700, size, size});
        row(680, "nine-slice: corners keep their size");
        painter.Sliced(*panel, {20, 530, 300, 100}, 1);
        // As wide as the sprite itself, 48, so this one is drawn out in height alone.
        painter.Sliced(*panel, {330, 530, 48, 100}, 1);
        painter.Sliced(*panel, {400, 530, 120, 100}, 2);
        row(530, "tiled");
        painter.Tiled(*panel, {20, 390, 500, 100}, 1);
        row(390, "filled: from each side");
        float x = 20;
        for (FillFrom from : {FillFrom::Left, FillFrom::Right, FillFrom::Bottom, FillFrom::Top}) {
            // A faint shadow of the whole ball comes first, so that the 40 percent left unfilled
            // can be told from empty paper.
            painter.Picture(*ball, {x, 250, 100, 100}, {0, 0, 0, 0.2f});
            painter.Filled(*ball, {x, 250, 100, 100}, from, 0.6f);
            x += 130;
        }
    }};

const Scene masks{"masks", [](Painter& painter) {
                      painter.Clear(Paper);
                      auto ball = Ball(Blue);
                      // Bars 10 wide with gaps of 10, red in the left half and green in the right,
                      // so the colours tell which part a mask lets through. A width of 300 gives 8
                      // red ones, from 0 to 140, and 7 green ones.
                      auto stripes = [&](Rect place) {
                          for (float x = 0; x < place.width; x += 20)
                              painter.Box({place.x + x, place.y, 10, place.height}, x < place.width / 2 ? Red : Green);
                      };
                      Write(painter, "a rectangle; one in another", {0, 920, 540, 30});
                      painter.PushMask({30, 750, 200, 150});
                      stripes({0, 700, 300, 300});
                      painter.PopMask();
                      painter.PushMask({300, 750, 150, 150});
                      // Pushed on top of the first mask, so only the overlap is left: 350 to 450
                      // across and 750 to 850 up. It takes one PopMask for each to get rid of
                      // both.
                      painter.PushMask({350, 700, 190, 150});
                      stripes({260, 700, 300, 300});
                      painter.PopMask();
                      painter.PopMask();
                      Write(painter, "turned; the alpha of a picture, soft at its edge", {0, 690, 540, 30});
                      // The transform matters for the mask alone. It is reset before the stripes
                      // are drawn, so upright stripes show through a turned rectangle.
                      painter.SetTransform({0.9f, 0.3f, -0.3f, 0.9f, 90, 490});
                      painter.PushMask(Rect{0, 0, 160, 150});
                      painter.SetTransform({});
                      stripes({0, 450, 300, 240});
                      painter.PopMask();
                      painter.PushMask(*ball, {310, 480, 190, 190});
                      stripes({260, 400, 300, 300});
                      // A half clear box under the same mask, which shows that blending works
                      // inside it as well.
                      painter.Box({330, 560, 150, 40}, {1, 1, 1, 0.7f});
                      painter.PopMask();
                      Write(painter, "a dimmer with holes, stamped into a texture", {0, 420, 540, 30});
                      stripes({0, 0, 540, 400});
                      // Kept between calls of the scene, but painted anew in each of them.
                      static Texture dimmer(256, 256);  // whatever the screen's size
                      // The area of 540 by 400 is squeezed into the 256 by 256 texture. Drawing
                      // the texture over the same area below stretches it back, so the holes land
                      // at the coordinates used here.
                      dimmer.Paint({0, 0, 540, 400}, [&](Painter& inner) {
                          inner.Clear({0, 0, 0, 1});
                          auto hole = Ball({1, 1, 1, 1});
                          // The factor 9 drives the ball's shades to full white: 0.2 would come to
                          // 1.8. Without it a shaded hole would stay partly dim.
                          inner.Picture(*hole, {40, 120, 160, 160}, {9, 9, 9, 1});
                          inner.Sliced(*hole, {260, 60, 240, 260}, 1, {9, 9, 9, 1});
                      });
                      // Here the brightness of the texture counts: where it is black the dark blue
                      // lies at 0.75, where it is white the stripes stay clear.
                      painter.Picture(dimmer, {0, 0, 256, 256}, {0, 0, 540, 400}, {0, 0, 0.1f, 0.75f}, {Shade::Light});
                  }};

const Scene cameras{
    "cameras", [](Object& top) {
        top.layer = 0;
        auto red = Ball(Red), green = Ball(Green), blue = Ball(Blue);
        // The same place; what is on top comes from the layer, then the depth, then the order in the tree.
        Place(top, red, {150, 760}, 180, 2);
        // On the left the layers decide first: red is on top although it was added first. Green
        // and blue share layer 1, so depth decides, and green at 0 is nearer than blue at 5.
        Place(top, green, {200, 760}, 180, 1);
        Place(top, blue, {250, 760, 5}, 180, 1);
        // On the right all share one layer. Red is nearest with -1; green and blue have the same
        // depth too, which leaves the order in the tree.
        Place(top, red, {350, 760, -1}, 180);
        Place(top, green, {400, 760}, 180);
        Place(top, blue, {450, 760}, 180);
        Place(top, Ball(Gold), {270, 760, -1000}, 400);  // far behind the camera: hidden
        // A second camera shows one layer of the board, over the first one's picture.
        Object& board = top.AddChild("Board");
        // A layer that nothing else in this scene uses, so that a camera can pick out the board by
        // it.
        board.layer = 5;
        // Far to the side of the page, out of the first camera's view.
        board.transform.SetPosition({5000, 0});
        for (int row = -2; row <= 2; ++row)
            for (int column = -2; column <= 2; ++column) {
                // The 12 keeps the sum from going below 0, where % would give negative results:
                // row -2, column -2 makes -10 - 2 + 12 = 0, red.
                int kind = (row * 5 + column + 12) % 3;
                Place(board, kind == 0 ? red : kind == 1 ? green : blue, {float(column), float(row)}, 0.95f);
            }
        Object& eye = board.AddChild("Eye");
        eye.transform.SetPosition({0, 0.8f});
        eye.Add<Camera>().SetSize(6);
        // Without a background of its own this camera leaves the first picture visible around the
        // pieces.
        eye.Get<Camera>()->SetLayers({5});
        eye.Get<Camera>()->SetOrder(1);
        // A third one paints the same into a texture, which stands in the world as a sprite.
        Object& copy = board.AddChild("Copy");
        copy.Add<Camera>().SetSize(3);
        // The camera and the sprite below share this texture, so the sprite shows what the camera
        // paints. The sprite stands on the page, far from the board, and so never gets into its
        // own picture.
        auto texture = std::make_shared<Texture>(160, 160);
        copy.Get<Camera>()->SetTarget(texture);
        copy.Get<Camera>()->SetBackground({0.2f, 0.25f, 0.4f, 1});
        Place(top, MakeSprite(texture), {450, 100}).object.transform.SetRotation(10);
    }};

const Scene particles{"particles",
                      [](Object& top) {
                          auto add = [&](Vec2 position, ParticleSettings settings) -> Object& {
                              Object& object = top.AddChild("Particles");
                              object.transform.SetPosition(position);
                              object.Add<ParticleSystem>().settings = std::move(settings);
                              return object;
                          };
                          // A steady stream: 80 a second that live 0.9 seconds on average make
                          // about 72 at a time. They leave within 15 degrees of 90, shrink to a
                          // fifth and fade to alpha 0, so none vanishes abruptly.
                          add({270, 100}, {.sprite = Ball(Gold),
                                           .glow = true,
                                           .rate = 80,
                                           .life = {0.6f, 1.2f},
                                           .speed = {150, 300},
                                           .direction = {75, 105},
                                           .size = {30, 60},
                                           .area = {80, 10},
                                           .colors = {{1, 0.9f, 0.4f, 1}, {1, 0.4f, 0.1f, 0.8f}, {0.6f, 0.1f, 0.1f, 0}},
                                           .sizes = {1, 0.2f}});
                          // One burst of 60 and nothing after it, since the rate is 0 and it does
                          // not loop. The first two colours are alike, which puts off the fading
                          // to the later part of a life.
                          add({270, 700}, {.sprite = Ball(Blue),
                                           .burst = 60,
                                           .rate = 0,
                                           .loop = false,
                                           .life = {1, 2},
                                           .speed = {200, 450},
                                           .size = {12, 30},
                                           .pull = {0, -400},
                                           .colors = {{1, 1, 1, 1}, {1, 1, 1, 1}, {1, 1, 1, 0}}});
                      },
                      0.7f};

// The game's own pictures, as a level shows them.
const Scene board{"board",
                  [](Object& top) {
                      top.layer = 0;
                      // Read from the build folder, so the game's content has to be built before
                      // this scene can be shown.
                      auto bundle = Bundle::Open(ReadFile(BuildDir() + "/content/bundles_m3_main_m3"));
                      auto sprite = [&](const std::string& name) { return bundle->Own<const Sprite>(name); };
                      Object& level = top.AddChild("Level");
                      // The middle of the page. Below it one unit is 66 wide, and cells 1.12 apart
                      // come to about 74.
                      level.transform.SetPosition({270, 480});
                      level.transform.SetScale({66, 66, 1});
                      const char* colors[] = {"red",    "blue", "green",  "yellow", "purple",
                                              "orange", "teal", "violet", "lime"};
                      for (int row = 0; row < 9; ++row)
                          for (int column = 0; column < 7; ++column) {
                              // Column 3 and row 4 are the centre. Seven columns reach 3 * 1.12 +
                              // 0.5 = 3.86 units to a side, about 255 of the 270 there are.
                              Vec3 place{(float(column) - 3) * 1.12f, (4 - float(row)) * 1.12f};
                              Place(level, sprite((row + column) % 2 ? "cellOdd" : "cellEven"), place, 1, 1);
                              // A fixed formula instead of chance, so the picture is the same at
                              // each run: row 2, column 3 gives (10 + 9 + 6) % 9 = 7, violet.
                              int kind = (row * 5 + column * column + row * column) % 9;
                              Place(level, sprite(std::string("simpleTile-") + colors[kind]), place, 1, 2);
                          }
                      // Centres of cells: column 2 in row 3, and column 5 in row 6. Sparks and
                      // glow lie on layer 3, above the cells on 1 and the tiles on 2.
                      for (Vec2 place : {Vec2{-1.12f, 1.12f}, Vec2{2.24f, -2.24f}}) {
                          Object& sparks = level.AddChild("Sparks");
                          sparks.layer = 3;
                          sparks.transform.SetPosition(place);
                          // Sizes and speeds are in the level's units: 0.4 becomes about 26 on the
                          // page.
                          sparks.Add<ParticleSystem>().settings = {.sprite = sprite("sparkle"),
                                                                   .glow = true,
                                                                   .burst = 14,
                                                                   .rate = 0,
                                                                   .life = {0.5f, 1},
                                                                   .speed = {2.5f, 5},
                                                                   .size = {0.15f, 0.4f},
                                                                   .spin = {-90, 90},
                                                                   .colors = {{1, 0.9f, 0.5f, 1}, {1, 0.6f, 0.2f, 0}}};
                          Place(level, sprite("glow"), place, 2, 3).SetMaterial({.glow = true});
                      }
                      Object& score = level.AddChild("Score");
                      score.layer = 4;
                      score.transform.SetPosition({0, 1.12f});
                      auto& text = score.Add<TextRenderer>();
                      text.SetText("+120");
                      text.SetBox({4, 1});
                      // In the level's units as well, so 0.8 is about 53 on the page and fits the
                      // box, which is 1 high.
                      text.SetFormat({.font = Font(), .size = 0.8f});
                      text.SetMaterial({.outlineThickness = 0.1f, .outlineColor = {0.42f, 0.2f, 0.03f, 1}});
                      text.SetColor({1, 0.94f, 0.63f, 1});
                  },
                  0.3f};

}  // namespace
}  // namespace gallery
