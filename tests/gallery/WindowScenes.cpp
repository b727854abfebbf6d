/*
 * Shows whole windows of the interface, built from templates in the source folder with pictures
 * from the built bundle. Build puts a canvas under the top object, and WindowAssets finds the
 * template and what it names. Play then works the window with a Hand, and Twins picks the variant
 * that suits the window's shape.
 */
#include <filesystem>

#include "Places.h"
#include "base/File.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "engine/content/Bundle.h"
#include "engine/scene/Template.h"
#include "gallery/Gallery.h"
#include "ui/components/bars/ImageFilledProgressbar.h"
#include "ui/components/bars/Progressbar.h"
#include "ui/components/bars/WelcomeProgressbar.h"

namespace gallery {

using namespace engine;

// Shows one of two objects: the one for the shape that its rectangle has.
class Twins : public CanvasPart {
public:
    void Fields(FieldList& list) override;

private:
    void Created() override {
        // The first choice is made at once; the watch takes care of later changes of size. The
        // subscription is a member, so the callback's use of this ends with the part.
        Turn();
        _turning = rectangle.WatchSize([this] { Turn(); });
    }
    void Turn() {
        // A square counts as upright, since only a greater width makes it lie.
        const bool lies = rectangle.Size().x > rectangle.Size().y;
        _vertical->SetActive(!lies);
        _horizontal->SetActive(lies);
    }
    Ref<Object> _vertical, _horizontal;
    Subscription _turning;
};
COMPONENT(Twins, CanvasPart, _vertical, _horizontal)

namespace {

// The templates in the folder `window`, the interface's pictures, the font "main" and the texture "holes".
class WindowAssets : public Assets {
    std::shared_ptr<void> FindAny(const std::type_info& kind, std::string_view name) override {
        // Sprites are answered by the bundle alone, even when it finds nothing; no file is tried
        // for them.
        if (kind == typeid(Sprite)) return _interface->FindOwn(kind, name);
        if (kind == typeid(engine::Font) && name == "main") return gallery::Font();
        if (kind == typeid(Texture) && name == "holes") return Holes();
        const auto file = std::filesystem::path(SourceDir() + "/tests/gallery/window") / (std::string(name) + ".xml");
        if (kind != typeid(Template) || !std::filesystem::exists(file)) return nullptr;
        // The template gets these assets too, to look up the pictures and fonts it names.
        return std::make_shared<Template>(std::string(name), ReadFile(file), file.filename(), *this);
    }
    // A dimmer that lets see what lies below in two places.
    static std::shared_ptr<Texture> Holes() {
        auto holes = std::make_shared<Texture>(64, 64);
        holes->Paint([](Painter& painter) {
            painter.Clear({0, 0, 0, 1});
            // The factor 4 brightens the ball towards white, and white is where the dimmer lets
            // things through.
            painter.Picture(*Ball({1, 1, 1, 1}), {4, 4, 40, 40}, {4, 4, 4, 1});
            painter.Box({48, 44, 12, 16}, {1, 1, 1, 1});
        });
        return holes;
    }
    std::shared_ptr<Bundle> _interface = Bundle::Open(ReadFile(BuildDir() + "/content/bundles_ui_main_ui"));
};

Object& Build(Object& top, const char* name) {
    // Made at the first call and kept, so the scenes share one opened bundle.
    static WindowAssets assets;
    Object& canvas = top.AddChild("Canvas").Add<Canvas>().object;
    return assets.Find<const Template>(name)->Instantiate(canvas);
}
// The overload with one parameter, which is the form a Scene takes.
void Build(Object& top) { Build(top, "Window"); }

// Those of the interface: one for each way to fill up.
void BuildBars(Object& top) {
    Object& bars = Build(top, "Bars");
    bars.Find("Goal")->Get<ui::Progressbar>()->UpdateProgress(0.6f);
    bars.Find("Download")->Get<ui::ImageFilledProgressbar>()->SetValue(0.5f);
    bars.Find("Start")->Get<ui::WelcomeProgressbar>()->SetProgressWithPercent(0.7f, true);
}

void Play(Hand& hand) {
    hand.Wait(0.2f);
    hand.Tap("Sound");
    hand.Drag("Handle", {40, 0});
    hand.Drag("Bold", {0, 60});
    // The field has to be tapped before typing, to get the keys.
    hand.Tap("Typing");
    hand.Type("Кошка <b> ищет старую карту");
    // The last word has five letters, so the cursor ends up right before it.
    for (int i = 0; i < 5; ++i) hand.Strike(Key::Left);
}

const Scene vertical{"window-vertical", Build, {540, 960}, Play};
const Scene bars{"bars", BuildBars};
const Scene horizontal{"window-horizontal", Build, {960, 540}, Play};

}  // namespace
}  // namespace gallery
