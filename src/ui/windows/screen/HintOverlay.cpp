/*
 * Picks a random hint or the cat for the curtain, and lets it grow and fade in or shrink and fade
 * out.
 */
#include "ui/windows/screen/HintOverlay.h"

#include "core/tween/GuardedTweens.h"
#include "engine/Random.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(HintOverlay, Component, _hints, _cat, _loaderText, _opacityGroup)

void HintOverlay::ShowHint(bool forLevel, core::Action onDone) {
    // For a level _hints must hold at least one entry, since the drawn number is used as an index
    // unchecked.
    const auto& chosen =
        forLevel ? _hints[static_cast<size_t>(engine::random::Below(static_cast<int>(_hints.size())))] : _cat;
    for (const auto& hint : _hints) hint->SetActive(hint == chosen);
    _cat->SetActive(!forLevel);
    _loaderText->SetActive(forLevel);
    // Each show starts unseen and at 0.7 of the size, which is also where HideHint ends.
    _opacityGroup->SetOpacity(0);
    _opacityGroup->object.transform.SetScale({0.7f, 0.7f, 1});
    Animate(1, ScaleTo(_opacityGroup->object, 1, 0.5f).SetEase(engine::Ease::OutBack, 1.5f), 0.5f, std::move(onDone));
}

void HintOverlay::HideHint(core::Action onDone) {
    _loaderText->SetActive(false);
    Animate(0, ScaleTo(_opacityGroup->object, 0.7f, 0.3f), 0.3f, std::move(onDone));
}

void HintOverlay::Animate(float opacity, engine::Tween scaling, float duration, core::Action onDone) {
    // Show and hide drive the same scale and opacity, so the earlier run has to stop first.
    _sequence.Kill();
    engine::Sequence change;
    change.Insert(0, core::DOFadeDbg(_opacityGroup.Get(), "HintOverlay", opacity, duration));
    change.Insert(0, scaling);
    _sequence = change.SetOwner(this).OnComplete(std::move(onDone));
}

}  // namespace ui
