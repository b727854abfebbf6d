/*
 * Plays a short scene without input: the paper fades in and unrolls, the writing appears, and
 * after a pause it all runs backwards. Created measures the full width that the show animation
 * unrolls to, and the end of that animation starts the hiding.
 */
#include "ui/windows/level/ScrollOverlay.h"

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT_FIELDS(ScrollOverlay, Overlay, _opacityGroup, _writing, _bg)

static constexpr float ROLLED_WIDTH = 90;

void ScrollOverlay::Created() {
    Overlay::Created();
    Hider().ChangeTargetColor({0, 0, 0, 78 / 255.f});
    // Measured before the first show narrows the paper; later it could read ROLLED_WIDTH.
    _width = _bg->rectangle.Size().x;
}

engine::Tween ScrollOverlay::Roll(float width, float duration) {
    engine::Rectangle& paper = _bg->rectangle;
    return core::DOSizeDeltaDbg(&paper, "ScrollOverlay::Roll", {width, paper.SizeDelta().y}, duration);
}

void ScrollOverlay::AnimateShowChildren() {
    _opacityGroup->SetOpacity(0);
    _writing->SetOpacity(0);
    _bg->rectangle.SetSize({ROLLED_WIDTH, _bg->rectangle.Size().y});
    engine::Sequence show;
    show.Insert(0, core::DOFadeDbg(_opacityGroup.Get(), "ScrollOverlay::Show", 1, 0.2f));
    show.Insert(0, Roll(_width, 0.5f));
    show.Insert(0.2f, core::DOFadeDbg(_writing.Get(), "ScrollOverlay::Show", 1, 0.3f));
    // Unrolling and writing both end at 0.5 seconds, so this pause makes the whole show last one
    // second.
    show.AppendInterval(0.5f);
    _tweener.Kill();
    // The base's Hide is named outright, because this class overrides Hide to do nothing.
    _tweener = show.SetOwner(this).OnComplete([this] { Overlay::Hide(); });
}

void ScrollOverlay::AnimateHideChildren() {
    engine::Sequence hide;
    hide.Insert(0, core::DOFadeDbg(_writing.Get(), "ScrollOverlay::Hide", 0, 0.2f));
    hide.Insert(0, Roll(ROLLED_WIDTH, 0.4f));
    // The paper stays visible until the writing has gone at 0.2, then fades while the last half of
    // the rolling runs, and both end at 0.4.
    hide.Insert(0.2f, core::DOFadeDbg(_opacityGroup.Get(), "ScrollOverlay::Hide", 0, 0.2f));
    _tweener = hide.SetOwner(this).OnComplete([this] { OnAnimateHideDone(); });
}

}  // namespace ui
