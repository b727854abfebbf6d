/*
 * Shows one value as a picture's fill and as a whole percentage, cut off and not rounded: 0.999
 * gives 99%.
 */
#include "ui/components/bars/ImageFilledProgressbar.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(ImageFilledProgressbar, Component, _filler, _progressLabel)

void ImageFilledProgressbar::SetValue(float value) {
    _filler->SetFill(value);
    _progressLabel->SetText(std::to_string(static_cast<int>(value * 100)) + "%");
}

}  // namespace ui
