/*
 * Shows the scenes that other sources register, either in a window to page through or as one PNG
 * each. A Scene adds itself to a list when constructed, before main runs; main sorts the list and
 * hands over to Show, which keeps one stage and replaces the objects of one scene with those of
 * the next. The drawing helpers here supply scenes with a font, text and a ball made in code.
 */
#include "gallery/Gallery.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <iostream>

#include "LogLines.h"
#include "Places.h"
#include "base/File.h"
#include "base/Log.h"
#include "engine/Random.h"
#include "engine/Stage.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"

namespace gallery {

using namespace engine;

// The list sits inside a function because scenes in other sources are constructed before main in
// no fixed order; this way it exists as soon as the first one asks for it.
static std::vector<const Scene*>& Scenes() {
    static std::vector<const Scene*> scenes;
    return scenes;
}

// Only the address is stored, so a scene has to stay where it is for the whole run, as a static
// does.
Scene::Scene(const char* name, Build build, float seconds) : name(name), build(build), seconds(seconds) {
    Scenes().push_back(this);
}
Scene::Scene(const char* name, Paint paint) : name(name), paint(paint) { Scenes().push_back(this); }
Scene::Scene(const char* name, Build build, Vec2 screen, Play play)
    : name(name), build(build), screen(screen), play(play) {
    Scenes().push_back(this);
}

// Loaded on the first call and shared from then on. The second font steps in for characters the
// first one lacks.
std::shared_ptr<engine::Font> Font() {
    static auto font = [] {
        auto main = std::make_shared<engine::Font>(ReadFile(SourceDir() + "/content/fonts/Nunito-ExtraBold.ttf"));
        main->AddFallback(std::make_shared<engine::Font>(ReadFile(SourceDir() + "/content/fonts/OpenSans-Bold.ttf")));
        return main;
    }();
    return font;
}

void Write(Painter& painter, const char* text, Rect box, float size) {
    Text written;
    written.Set(text, {.font = Font(), .size = size, .rich = false}, box.Size());
    written.Draw(painter, box.Min(), {0.2f, 0.22f, 0.35f, 1}, {});
}

// Computes the ball pixel by pixel: a body that darkens outwards, a darker rim, a bright spot off
// the centre and a soft edge.
SpritePtr Ball(Color color) {
    constexpr int size = 96;
    Image image{size, size, {}};
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // Measured from the middle of the pixel, hence the 0.5, and in units of the radius, so
            // 1 lies on the circle.
            auto distance = [&](float fromX, float fromY, float radius) {
                return std::hypot(float(x) + 0.5f - fromX, float(y) + 0.5f - fromY) / radius;
            };
            float out = distance(48, 48, 46), shine = std::max(0.f, 1 - distance(34, 30, 30));
            // The brightness falls from 1.1 in the centre to 0.83 at nine tenths of the radius,
            // then drops to 0.6 for the rim.
            float rim = out > 0.9f ? 0.6f : 1.1f - 0.3f * out;
            // Body and shine together can exceed 1, which would not fit into a byte, so the sum is
            // capped.
            for (float part : {color.r, color.g, color.b})
                image.pixels.push_back(uint8_t(255 * std::min(1.f, part * rim + shine * 0.7f)));
            // (1 - out) * 46 is the distance to the edge in pixels: half a pixel inside gives an
            // alpha of 127, a whole pixel or more gives 255, and outside it is 0.
            image.pixels.push_back(uint8_t(255 * std::clamp((1 - out) * 46, 0.f, 1.f)));
        }
    return MakeSprite(std::make_shared<Texture>(image));
}

namespace {

// Lets a scene's plain function paint the whole screen. `paint` must be set before the first frame
// is drawn, as Draw calls it unchecked.
class HandDrawn : public Renderer {
public:
    Scene::Paint paint = nullptr;
    Rect Bounds() const override { return {0, 0, 540, 960}; }

private:
    void Draw(Painter& painter) override { paint(painter); }
};

// One scene at a time on the stage.
class Show {
public:
    explicit Show(bool hidden) : _stage({.title = "Gallery", .width = 540, .height = 960, .hidden = hidden}) {}

    void Open(const Scene& scene) {
        Destroy(_top.Get());
        // The same start for each scene makes its random numbers, and so its picture, independent
        // of the scenes shown before.
        random::Seed(1);
        _stage.window.SetSize(static_cast<int>(scene.screen.x), static_cast<int>(scene.screen.y));
        Object& top = World::Root().AddChild(scene.name);
        _top = &top;
        Object& eye = top.AddChild("Eye");
        // Puts (0, 0) at the lower left corner: the eye is at the centre of 540 x 960, and 480 is
        // half the height.
        eye.transform.SetPosition({270, 480});
        eye.Add<Camera>().SetSize(480);
        if (scene.build)
            scene.build(top);
        else
            top.Add<HandDrawn>().paint = scene.paint;
    }

    void Shoot(const std::filesystem::path& folder) {
        std::filesystem::create_directories(folder);
        for (const Scene* scene : Scenes()) {
            Open(*scene);
            Hand hand(_stage);
            hand.Wait(scene->seconds);
            if (scene->play) scene->play(hand);
            hand.Shoot(folder / (std::string(scene->name) + ".png"));
        }
    }

    void Browse() {
        Input& input = _stage.frame.input;
        Open(*Scenes()[0]);
        // Run comes at the end of each pass, so keys are read after the frame that noticed them.
        for (size_t page = 0; !_stage.frame.HasQuit() && !input.WentDown(Key::Escape); _stage.Run()) {
            size_t count = Scenes().size(), next = page;
            if (input.WentDown(Key::Right)) next = (page + 1) % count;
            // Adding count - 1 steps back without going below zero in an unsigned number: of 5
            // pages, page 0 leads to (0 + 4) % 5 = 4.
            if (input.WentDown(Key::Left)) next = (page + count - 1) % count;
            if (next != page) Open(*Scenes()[page = next]);
        }
    }

private:
    Stage _stage;
    Ref<Object> _top;
};

}  // namespace
}  // namespace gallery

// Returns 2 for wrong arguments, 1 if the log holds troubles and 0 otherwise, so a run that takes
// pictures can serve as a test.
int main(int count, char** arguments) {
    auto console = logs::ToConsole();
    const LogLines log;
    std::vector<std::string> words(arguments + 1, arguments + count);
    bool shots = words.size() == 2 && words[0] == "--shots";
    if (!words.empty() && !shots) return std::cerr << "gallery [--shots DIR]\n", 2;
    auto& scenes = gallery::Scenes();
    // Scenes register in an order that depends on how the program is linked; sorting by name keeps
    // the pages in place.
    std::sort(scenes.begin(), scenes.end(), [](auto* a, auto* b) { return std::string_view(a->name) < b->name; });
    gallery::Show show(shots);
    shots ? show.Shoot(words[1]) : show.Browse();
    return log.Troubles().empty() ? 0 : 1;
}
