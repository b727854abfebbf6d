#pragma once
#include "engine/canvas/Control.h"

namespace engine {

class Button : public Control, public PointerClickHandler {
public:
    Event<> OnClick;
    void Click();  // clicks as the player does: nothing happens while the button isn't interactive

    void OnPointerClick(const PointerEvent&) override { Click(); }
};

// A button that stays on or off.
class Toggle : public Control, public PointerClickHandler {
public:
    void SetOn(bool on);
    Event<bool> OnChanged;  // told whoever changes it, the player or code

    void OnPointerClick(const PointerEvent&) override;
    void Fields(FieldList& list) override;

private:
    void Created() override { SetMark(); }
    void SetMark();

    Ref<Graphic> _mark;  // a graphic that is seen while the toggle is on
    bool _on = false;
};

}  // namespace engine
