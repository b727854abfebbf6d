#pragma once
#include "engine/canvas/Control.h"

namespace engine {

class Button : public Control, public PointerClickHandler {
public:
    Event<> OnClick;
    void Click();  // as the player does: nothing happens while it isn't interactive

    void OnPointerClick(const PointerEvent&) override { Click(); }
};

// A button that stays on or off.
class Toggle : public Control, public PointerClickHandler {
public:
    bool IsOn() const { return _on; }
    void SetOn(bool on);
    Event<bool> OnChanged;  // also by code

    void OnPointerClick(const PointerEvent&) override;
    void Fields(FieldList& list) override;

private:
    void Created() override { SetMark(); }
    void SetMark();

    Ref<Graphic> _mark;  // seen while it is on
    bool _on = false;
};

}  // namespace engine
