/*
 * Shows a value by moving only the right edge of the filler; values under the least amount are
 * raised to it.
 */
#include "ui/components/bars/AutoeventProgressbar.h"

#include <algorithm>

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(AutoeventProgressbar, Component, _backgroundTransform, _fillerImg, _minFillAmount, _fillAmount)

void AutoeventProgressbar::SetValue(float value) {
    _fillAmount = std::max(_minFillAmount, value);
    engine::Rectangle& filler = _fillerImg->rectangle;
    // On a track 200 wide, a value of 0.75 leaves 50 missing.
    const float missing = (1 - _fillAmount) * _backgroundTransform->Size().x;
    filler.SetOffsets(filler.OffsetMin(), {-(_backgroundTransform->OffsetMin().x + missing), filler.OffsetMax().y});
}

}  // namespace ui
