/*
 * Fades a dark mask with holes in and out on the image of the tutorial's hider layer. Show
 * repaints the mask and fades to the template's opacity, TryHide fades to zero and then switches
 * the image off, and both share the one tween in _fade.
 */
#include "game/tutorial/TutorialHider.h"

#include "ui/framework/TutorialLayers.h"

namespace game::tutorial {

TutorialHider::~TutorialHider() {
    _fade.Kill();
    if (auto* layers = ui::TutorialLayers::Instance()) layers->Hider().object.SetActive(false);
}

void TutorialHider::Show(std::vector<ui::TutorialHiderHole> holes) {
    _holes = std::move(holes);
    engine::TexturePicture& image = ui::TutorialLayers::Instance()->Hider();
    if (!_mask) {
        _mask = std::make_unique<ui::ScreenMask>();
        _mask->ShowOn(image);
        // Has to be read before the first fade, which overwrites this alpha.
        _darkness = image.Color().a;
    }
    _mask->Clear();
    _mask->Paint([this](engine::Painter& painter) {
        for (const auto& hole : _holes) hole.Stamp(painter);
    });
    // Only a hidden image starts from zero; one that is still visible goes on from its present
    // opacity.
    if (!image.object.ActiveSelf()) image.SetColor(image.Color().WithAlpha(0));
    image.object.SetActive(true);
    FadeTo(_darkness, {});
}

void TutorialHider::TryHide() {
    auto* layers = ui::TutorialLayers::Instance();
    if (layers && layers->Hider().object.ActiveSelf())
        FadeTo(0, [&hider = layers->Hider().object] { hider.SetActive(false); });
}

void TutorialHider::FadeTo(float opacity, engine::Tween::Action onDone) {
    constexpr float DURATION = 0.2f;
    engine::TexturePicture& image = ui::TutorialLayers::Instance()->Hider();
    // Otherwise a hide still under way could switch the image off after a new Show.
    _fade.Kill();
    _fade =
        engine::Animate<float>([&image] { return image.Color().a; },
                               [&image](float now) { image.SetColor(image.Color().WithAlpha(now)); }, opacity, DURATION)
            .SetOwner(&image)
            .OnComplete(std::move(onDone));
}

}  // namespace game::tutorial
