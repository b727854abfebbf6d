// A frame with 2,000 sprites, 200 particles, 60 labels, a texture that is painted anew each time, and a mask.
#include <fmt/core.h>

#include <algorithm>
#include <cmath>

#include "Bench.h"
#include "Places.h"
#include "base/File.h"
#include "engine/Stage.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Particles.h"

namespace {

using namespace engine;

// 16 x 16 soft discs in many colours.
std::string AtlasPicture() {
    // 16 cells of 64 pixels make a picture 1024 wide and high.
    constexpr int cell = 64, size = cell * 16;
    Image image{size, size, {}};
    image.pixels.reserve(size_t(size) * size * 4);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // Distance from the cell's middle, which is 31.5 as pixels count from 0 to 63, in
            // radii of 28 pixels: 1 is the disc's edge.
            float out = std::hypot(float(x % cell) - 31.5f, float(y % cell) - 31.5f) / 28;
            // Red follows the column and green the row, from 0 to 240 in steps of 16, so the 256
            // discs differ in colour.
            image.pixels.push_back(uint8_t(x / cell * 16));
            image.pixels.push_back(uint8_t(y / cell * 16));
            image.pixels.push_back(200);
            // The factor 28 turns radii back into pixels, so the edge fades over one pixel: opaque
            // up to 27 from the middle, half at 27.5, nothing from 28 on.
            image.pixels.push_back(uint8_t(255 * std::clamp((1 - out) * 28, 0.f, 1.f)));
        }
    return image.Png();
}

// Names the cells row by row, as the picture holds them: "17" lies at x 64, y 64. The doubled
// braces are fmt's way to write single ones.
std::string AtlasNames() {
    std::string list = R"({"pixelsPerUnit":64,"sprites":[)";
    for (int i = 0; i < 256; ++i)
        list +=
            fmt::format(R"({}{{"name":"{}","x":{},"y":{},"w":64,"h":64}})", i ? "," : "", i, i % 16 * 64, i / 16 * 64);
    return list + "]}";
}

class MaskedSprite : public SpriteRenderer {
    void Draw(Painter& painter) override {
        // The mask counts for what is painted before PopMask, so the two calls stay paired within
        // one Draw.
        painter.PushMask(*Sprite(), {-2, -2, 4, 4});
        painter.Picture(*Sprite(), {-1, -3, 6, 6});
        painter.PopMask();
    }
};

void Build(const Atlas& atlas, const std::shared_ptr<Font>& font) {
    Object& root = World::Root();
    root.layer = 0;
    // The atlas names only 0 to 255, so higher numbers start again.
    auto sprite = [&](int i) { return atlas.Find(std::to_string(i % 256)); };
    auto add = [&](const char* name, int layer, int i) -> Object& {
        Object& object = root.AddChild(name);
        object.layer = layer;
        // A whole division on purpose: 40 objects share a row. Number 980 is in row 24, column 20,
        // which gives 0, 0, the middle, where the camera stands.
        const int row = i / 40;
        object.transform.SetPosition({float(i % 40) / 4 - 5, float(row) / 3 - 8});
        return object;
    };
    add("Eye", 0, 980).Add<Camera>().SetSize(8);
    for (int i = 0; i < 2000; ++i) add("Sprite", i % 3, i).Add<SpriteRenderer>().SetSprite(sprite(i));
    auto& particles = add("Particles", 3, 980).Add<ParticleSystem>();
    // The burst fills the system up to its limit and the long lives keep it full, so the frames
    // measured have the same 200 particles. They turn but don't travel.
    particles.settings = {.sprite = sprite(7),
                          .glow = true,
                          .burst = 200,
                          .rate = 0,
                          .most = 200,
                          .life = {1e6f, 1e6f},
                          .speed = {0, 0},
                          .spin = {10, 90},
                          .area = {8, 14}};
    for (int i = 0; i < 60; ++i) {
        // Steps of 33 spread the labels over the sprites' grid, up to 59 * 33 = 1947. Cyrillic and
        // Latin texts take turns.
        auto& label = add("Label", 4, i * 33).Add<TextRenderer>();
        label.SetText(i % 2 ? "Уровень " + std::to_string(i) : "Level " + std::to_string(i));
        label.SetFormat({.font = font, .size = 0.4f, .wrap = false});
        label.SetMaterial({.outlineThickness = 0.08f});
    }
    auto texture = std::make_shared<Texture>(128, 128);
    auto& second = add("Second", 0, 500).Add<Camera>();
    second.SetTarget(texture);
    second.SetSize(2);
    // This camera takes layer 1 only, a third of the sprites. The sprite that shows its texture is
    // on layer 5, so the texture doesn't picture itself.
    second.SetLayers({1});
    add("Texture", 5, 300).Add<SpriteRenderer>().SetSprite(MakeSprite(texture));
    add("Masked", 5, 1500).Add<MaskedSprite>().SetSprite(sprite(200));
}

void Run() {
    // Made before the clock starts: the first figure includes reading the atlas, not drawing it.
    const std::string picture = AtlasPicture(), names = AtlasNames();
    std::unique_ptr<Stage> stage;
    // Declared after the stage, so the atlas is destroyed first, while the stage still stands.
    std::unique_ptr<Atlas> atlas;
    bench::Report(
        "start.first_frame_ms",
        bench::Time(1,
                    [&] {
                        stage = std::make_unique<Stage>(WindowSettings{.width = 540, .height = 960, .hidden = true});
                        atlas = std::make_unique<Atlas>(Image::Read(picture), names);
                        Build(*atlas,
                              std::make_shared<Font>(ReadFile(SourceDir() + "/content/fonts/Nunito-ExtraBold.ttf")));
                        stage->Run();
                        stage->window.Screenshot();
                    }),
        "ms");
    bench::Report("frame.draw_calls", stage->window.DrawCalls(), "calls");
    auto frame = [&] { stage->Run(1 / 60.f); };
    bench::Report("frame.540x960_ms", bench::BestTime(10, [&] { stage->window.Screenshot(); }), "ms");
    long before = bench::Allocations();
    bench::Report("frame.work_ms", bench::BestTime(30, frame), "ms");
    // BestTime makes ten rounds of 30 calls, hence 300; a change of either number has to be made
    // here too.
    bench::Report("frame.allocations", double(bench::Allocations() - before) / 300, "each");
}

const bench::Group frame{"frame", Run};

}  // namespace
