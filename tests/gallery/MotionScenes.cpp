/*
 * Adds two scenes to the gallery, one that compares ways of easing and one that plays animation
 * clips from a built bundle. Both are static objects that register themselves on construction, so
 * nothing here needs to be called. Each fills the screen from top to bottom with labelled rows,
 * and the number at its end is the moment, in seconds, at which its picture is taken.
 */
#include "Places.h"
#include "base/File.h"
#include "engine/content/Bundle.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "gallery/Gallery.h"

namespace gallery {
namespace {

using namespace engine;

// The text also becomes the object's name. `place` is relative to `top`, in pixels as long as
// `top` is not scaled.
TextRenderer& Label(Object& top, const char* text, Vec2 place) {
    Object& object = top.AddChild(text);
    object.transform.SetPosition(place);
    auto& label = object.Add<TextRenderer>();
    label.SetText(text);
    label.SetBox({300, 30});
    label.SetFormat({.font = Font(), .size = 20});
    return label;
}

// Each goes to and fro in its own way.
const Scene tweens{"tweens",
                   [](Object& top) {
                       constexpr std::pair<const char*, Ease> ways[] = {
                           {"Linear", Ease::Linear},       {"InQuad", Ease::InQuad}, {"OutQuad", Ease::OutQuad},
                           {"InOutQuad", Ease::InOutQuad}, {"InSine", Ease::InSine}, {"OutSine", Ease::OutSine},
                           {"InOutSine", Ease::InOutSine}, {"InBack", Ease::InBack}, {"OutBack", Ease::OutBack}};
                       // Nine rows, 100 apart, run from 900 down to 100; the lowest label is then
                       // at 56, still on the screen.
                       float y = 900;
                       for (const auto& [name, ease] : ways) {
                           Label(top, name, {270, y - 44});
                           Object& ball = top.AddChild("Ball");
                           ball.transform.SetPosition({80, y});
                           ball.transform.SetScale({50, 50, 1});
                           ball.Add<SpriteRenderer>().SetSprite(Ball({0.25f, 0.5f, 0.95f, 1}));
                           // One way takes a second, and the loops alternate in direction. After
                           // 0.4 seconds the linear ball is near 80 + 0.4 * 380 = 232, and the
                           // others are ahead of it or behind, which is what the picture compares.
                           engine::MoveTo(ball, {460, y}, 1).SetEase(ease).SetLoops(1000, true);
                           y -= 100;
                       }
                   },
                   0.4f};

// Those of the game's boost tiles.
const Scene clips{"clips",
                  [](Object& top) {
                      // Reads from the build directory, so the bundle has to be built before this
                      // scene is opened.
                      auto bundle = Bundle::Open(ReadFile(BuildDir() + "/content/bundles_m3_main_m3"));
                      // Six rows, 150 apart, end at 110, with the last label at 34.
                      float y = 860;
                      for (const auto& [name, clip] : std::initializer_list<std::pair<const char*, const char*>>{
                               {"Bomb_Element", "idle1"},
                               {"Bomb_Element", "idle2"},
                               {"ColorBomb_Element", "idle"},
                               {"ColorBomb_Element", "attackIdle"},
                               {"CatBomb_Element", "idle"},
                               {"Coin_Element", "idle"}}) {
                          Object& place = top.AddChild("Place");
                          place.transform.SetPosition({270, y});
                          // The template is placed below this object, so it is enlarged a
                          // hundredfold while its own scale stays as it was made.
                          place.transform.SetScale({100, 100, 1});
                          // The Animator is expected on the template's top object itself, and the
                          // result is used unchecked, so a template listed here needs one there.
                          bundle->Own<const Template>(name)->Instantiate(place).Get<Animator>()->Play(clip);
                          Label(top, clip, {270, y - 76});
                          y -= 150;
                      }
                  },
                  0.7f};

}  // namespace
}  // namespace gallery
