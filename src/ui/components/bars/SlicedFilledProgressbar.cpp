/*
 * Gives the filler its share of the background's width. Created sets the pivot before the first
 * value, so that each later width grows away from the chosen side.
 */
#include "ui/components/bars/SlicedFilledProgressbar.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(SlicedFilledProgressbar, Component, _backgroundTransform, _fillerImg, _fillOrigin, _fillAmount)

void SlicedFilledProgressbar::Created() {
    engine::Rectangle& filler = _fillerImg->rectangle;
    const bool fromRight = _fillOrigin == EFillOrigin::Right;
    filler.SetPivot({fromRight ? 1.f : 0.f, filler.Pivot().y});
    // Counted from the middle, the right edge is half a width away: 150 for a background of 300.
    filler.SetAnchoredPosition({fromRight ? _backgroundTransform->Size().x / 2 : 0, filler.AnchoredPosition().y});
    SetValue(_fillAmount);
}

void SlicedFilledProgressbar::SetValue(float value) {
    _fillAmount = value;
    engine::Rectangle& filler = _fillerImg->rectangle;
    filler.SetSize({_backgroundTransform->Size().x * value, filler.Size().y});
}

}  // namespace ui
