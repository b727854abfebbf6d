#pragma once
#include "engine/canvas/Picture.h"
#include "ui/framework/BaseButton.h"

namespace ui {

// A switch with a knob that slides from one end to the other.
class ToggleSlideButton final : public BaseButton {
public:
    bool IsToggled() const { return _isToggled; }
    void SetIsToggled(bool toggled);
    void Fields(engine::FieldList& list) override;

private:
    void PerformOnClick() override;

    engine::Ref<engine::Picture> _background, _toggle;
    engine::SpritePtr _enabledBackground, _disabledBackground;
    // Where the knob stands when the switch is off, and when it is on.
    engine::Ref<engine::Object> _leftGuiding, _rightGuiding;
    bool _isToggled = true;
    engine::Tween _tween;
};

}  // namespace ui
