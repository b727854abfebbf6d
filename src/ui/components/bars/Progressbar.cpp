/*
 * Widens a filler from its least width to the whole track as progress grows. Load sets the range
 * and refreshes the counters, but leaves the filler as it is until the next update.
 */
#include "ui/components/bars/Progressbar.h"

#include <algorithm>

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(Progressbar, Component, _fillerTransform, _fillerImageTransform, _fillerImageLayout)

void Progressbar::Load(float minValue, float maxValue) {
    _minValue = minValue;
    _maxValue = maxValue;
    UpdateCounters();
}

void Progressbar::UpdateValue(float value) {
    _currentValue = value;
    const float range = _maxValue - _minValue;
    UpdateProgress(range > 0 ? value / range : 1);  // what has no way to go is done
}

void Progressbar::UpdateProgress(float progress) {
    const float least = _fillerImageLayout->MinSize().x, all = _fillerTransform->Size().x;
    // With a least width of 20 on a track of 220, a progress of 0.5 gives 20 + 0.5 * 200 = 120.
    _fillerImageTransform->SetSize({least + std::min(progress, 1.f) * (all - least), _fillerImageTransform->Size().y});
    UpdateCounters();
}

}  // namespace ui
