// 60 windows of 270 objects each, one of them open: what a frame costs in which nothing changes, and what changes cost.

#include "engine/canvas/Canvas.h"
#include "Bench.h"
#include "Places.h"
#include "base/File.h"
#include "engine/Stage.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Picture.h"

namespace {

using namespace engine;

// Builds a closed window of 30 rows with 4 buttons and their texts: 30 * (1 + 4 * 2) = 270 objects
// below it. The font is shared, and the windows hold the same texts.
Object& AddWindow(Object& canvas, const std::shared_ptr<Font>& font) {
    Object& window = canvas.AddChild("Window");
    window.SetActive(false);
    window.Add<VerticalLayout>().SetSpacing(6);
    window.Add<Picture>().rectangle.SetSizeDelta({900, 1700});
    for (int i = 0; i < 30; ++i) {
        Object& row = window.AddChild("Row");
        row.Add<HorizontalLayout>().SetSpacing(10);
        row.Add<SizeFitter>();
        for (int k = 0; k < 4; ++k) {
            Object& button = row.AddChild("Button");
            button.Add<Picture>().rectangle.SetSizeDelta({210, 50});
            button.Add<Button>();
            auto& label = button.AddChild("Text").Add<Label>();
            // Anchors in the parent's corners and no size of its own let the label fill its
            // button.
            label.rectangle.SetAnchors({0, 0}, {1, 1});
            label.rectangle.SetSizeDelta({});
            label.SetFormat({.font = font, .size = 24, .wrap = false});
            label.SetText("Level " + std::to_string(i));
        }
    }
    return window;
}

void RunCanvas() {
    const auto font = std::make_shared<Font>(ReadFile(SourceDir() + "/content/fonts/Nunito-ExtraBold.ttf"));
    // Hardly any pixels: what is left is the canvas's own work, and the software renderer's for each vertex.
    Stage stage({.width = 9, .height = 16, .hidden = true});
    Object& canvas = World::Root().AddChild("Canvas").Add<Canvas>().object;
    std::vector<Object*> windows;
    for (int i = 0; i < 60; ++i) windows.push_back(&AddWindow(canvas, font));
    auto frame = [&] { stage.Run(1 / 60.f); };
    // Window 0 is opened for one frame only, so that the letters, which window 30 needs too, don't
    // count in the opening below.
    windows[0]->SetActive(true);
    frame();  // draws the letters
    windows[0]->SetActive(false);

    // This one has not been open yet, so its first frame includes what a window does only once.
    // That is also why open is timed with a single call.
    Object& window = *windows[30];
    auto open = [&] {
        window.SetActive(true);
        frame();
    };
    bench::Report("canvas.open_ms", bench::Time(1, open), "ms");
    // Lets what the opening set off come to rest before still frames are measured.
    for (int i = 0; i < 10; ++i) frame();
    const long before = bench::Allocations();
    bench::Report("canvas.still_ms", bench::Time(300, frame), "ms");
    // 300 is the number of calls timed just above; the two have to change together.
    bench::Report("canvas.still_allocations", static_cast<double>(bench::Allocations() - before) / 300, "each");
    bench::Report("canvas.draw_calls", stage.window.DrawCalls(), "calls");
    bench::Report("canvas.find_ms", bench::Time(1000, [] { Pointers::Find({4, 8}); }), "ms");
    Rectangle& place = *Rectangle::Of(window);
    // Grows by one unit a call, 100 in all, so the size differs in each frame and the layout has
    // to be worked out anew.
    auto resize = [&] {
        place.SetSize(place.Size() + Vec2{1, 0});
        frame();
    };
    bench::Report("canvas.resize_ms", bench::Time(100, resize), "ms");
}

const bench::Group canvas{"canvas", RunCanvas};

}  // namespace
