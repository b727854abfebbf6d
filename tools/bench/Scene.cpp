// A frame with 5,000 objects below each other, of which some move; and a window of 300 objects made from its template.
#include <fmt/core.h>

#include "Bench.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Frame.h"
#include "engine/scene/Template.h"

namespace {

using namespace engine;

// Whatever type or name is asked for, the answer is the one template, so the window's text can use
// it without real asset files.
struct OnlyOne : Assets {
    std::shared_ptr<void> FindAny(const std::type_info&, std::string_view) override { return part; }
    std::shared_ptr<Template> part;
};

// Turns its object at every update, so there is a changed transform to work out in each frame.
class Turning : public Component {
    void Update() override { object.transform.SetRotation(object.transform.Rotation() + 1); }
};

void RunScene() {
    // The clock is given back to real time at the end, so this must stay paired with FollowReal.
    Clock::Instance().TakeInHand();
    Frame frame;
    OnlyOne assets;
    // Set before the window's template is built, because that one refers to the part 150 times and
    // finds it through these assets.
    assets.part = std::make_shared<Template>("Part", R"(
        <object position="1 2" scale="0.5">
          <Animator><clip loop="true"><keys path="Inner" position="0: 1 1, 0.5: 2 1, 1: 1 1"/></clip></Animator>
          <object name="Inner"/>
        </object>)",
                                             "part.xml", assets);
    // Each use brings the part and its Inner object: 150 * 2 = 300 objects below the window's
    // root.
    std::string text = "<object>";
    for (int i = 0; i < 150; ++i)
        text += fmt::format(R"(<use template="Part" name="{}" tag="x" rotation="{}"/>)", i, i);
    const Template window("Window", text + "</object>", "window.xml", assets);

    std::vector<Object*> moving;
    // 50 groups of 100 objects make the 5,000.
    for (int group = 0; group < 50; ++group) {
        Object& parent = World::Root().AddChild("group");
        for (int i = 0; i < 100; ++i) {
            Object& object = parent.AddChild("object");
            // In each group the first 20 turn, and the first 10 of these are also moved: 1,000 and
            // 500 in all. The list takes every object, also the 80 that stay still.
            if (i < 20) object.Add<Turning>();
            if (i < 10) MoveTo(object, {5, 5}, 1e6f);
            moving.push_back(&object);
        }
    }
    // This window is never destroyed here, so it is in the world during the measured frames as
    // well.
    window.Instantiate(World::Root());
    // One frame runs before the allocations are counted, so what only a first frame needs stays
    // out of the count.
    frame.Run(0.01f);
    const long before = bench::Allocations();
    bench::Report("scene.frame_ms",
                  bench::BestTime(30,
                                  [&] {
                                      frame.Run(0.01f);
                                      // Asking every object for its world transform puts that work
                                      // inside the measured time.
                                      for (Object* object : moving) object->transform.ToWorld();
                                  }),
                  "ms");
    bench::Report("scene.allocations", double(bench::Allocations() - before) / 300, "each");
    bench::Report("scene.make_window_ms",
                  bench::BestTime(5,
                                  [&] {
                                      // Each window is destroyed and freed at once, so they don't
                                      // pile up; the time therefore covers making it and removing
                                      // it.
                                      Destroy(&window.Instantiate(World::Root()));
                                      World::Instance().FreeDestroyed();
                                  }),
                  "ms");
    Clock::Instance().FollowReal();
}

const bench::Group scene{"scene", RunScene};

}  // namespace
