#pragma once
#include "engine/canvas/Control.h"

namespace engine {

// A bar that shows a value between two others. The player can change it unless it isn't interactive.
class Slider : public Control, public DragHandler {
public:
    float Value() const { return _value; }
    void SetValue(float value);  // sets the value, kept between the limits
    float Max() const { return _max; }
    Event<float> OnChanged;  // told when the value has changed, also by code

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override { Follow(event); }
    void Fields(FieldList& list) override;

private:
    void Created() override { Show(); }
    void Show();
    void Follow(const PointerEvent& event);

    // Covers the bar from its beginning up to the value; a picture of the kind Filled fills up instead.
    Ref<Rectangle> _fill;
    Ref<Rectangle> _handle;  // stands at the value
    float _min = 0, _max = 1, _value = 0;
    bool _vertical = false;
};

}  // namespace engine
