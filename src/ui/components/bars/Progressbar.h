#pragma once
#include "engine/canvas/Layout.h"

namespace ui {

// A bar for a value that counts up to a goal. Its filler is never narrower than its layout element says, so that a
// rounded one keeps its shape.
class Progressbar : public engine::Component {
public:
    void Load(float minValue, float maxValue);
    void UpdateValue(float value);
    void UpdateDeltaValue(float value) { UpdateValue(_currentValue + value); }
    void UpdateProgress(float progress);  // fills the bar so far, 0 to 1
    void Fields(engine::FieldList& list) override;

protected:
    virtual void UpdateCounters() {}  // called after each change, for bars that also show numbers

private:
    engine::Ref<engine::Rectangle> _fillerTransform, _fillerImageTransform;  // the track, and what fills it
    engine::Ref<engine::LayoutElement> _fillerImageLayout;
    float _minValue = 0, _maxValue = 1, _currentValue = 0;
};

}  // namespace ui
