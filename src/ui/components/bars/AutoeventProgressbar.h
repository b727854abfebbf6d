#pragma once
#include "engine/canvas/Picture.h"

namespace ui {

// A bar whose filler is stretched over its track, and drawn back from the right by what is missing. A little of it is
// always seen.
class AutoeventProgressbar final : public engine::Component {
public:
    float Value() const { return _fillAmount; }  // how full the bar is, 0 to 1
    void SetValue(float value);
    void ForceComplete() { SetValue(1); }
    void Fields(engine::FieldList& list) override;

private:
    void Created() override { SetValue(_fillAmount); }

    engine::Ref<engine::Rectangle> _backgroundTransform;
    engine::Ref<engine::Picture> _fillerImg;
    float _minFillAmount = 0, _fillAmount = 0;
};

}  // namespace ui
