#pragma once
#include "engine/canvas/Picture.h"

namespace ui {

// A bar whose filler is as wide as the part of the background that it stands for, so its corners stay as they are. One
// that grows from the left is anchored to that side, one from the right to the middle.
class SlicedFilledProgressbar final : public engine::Component {
public:
    enum class EFillOrigin : uint8_t { Left = 0, Right = 1 };

    float Value() const { return _fillAmount; }  // how full the bar is, 0 to 1
    void SetValue(float value);
    void ForceComplete() { SetValue(1); }
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;

    engine::Ref<engine::Rectangle> _backgroundTransform;
    engine::Ref<engine::Picture> _fillerImg;
    EFillOrigin _fillOrigin = EFillOrigin::Left;
    float _fillAmount = 0;
};

}  // namespace ui
