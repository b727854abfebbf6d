/*
 * Fades a cover in over the screen, with a logo that springs up, and out again. Close switches the
 * object on, Open switches it off after the fade.
 */
#include "app/level/Curtain.h"

#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"

namespace app {

COMPONENT(Curtain, Component, _opacity, _logo)

void Curtain::Close(core::Action onClosed) {
    object.SetActive(true);
    _opacity->SetOpacity(0);
    _logo->transform.SetScale({0.6f, 0.6f, 1});
    ScaleTo(*_logo, 1, 0.4f).SetEase(engine::Ease::OutBack);
    // This fade decides when onClosed runs; the logo moves 0.1 seconds longer.
    engine::Animate(0.3f, While(this, [this](float part) { _opacity->SetOpacity(part); }))
        .OnComplete(While(this, std::move(onClosed)));
}

void Curtain::Open() {
    engine::Animate(0.35f, While(this, [this](float part) { _opacity->SetOpacity(1 - part); }))
        .OnComplete(While(this, [this] { object.SetActive(false); }));
}

}  // namespace app
