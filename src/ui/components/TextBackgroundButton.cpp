/*
 * Makes a group of buttons act as tabs: a click turns this one on and those in its group off, each
 * by a change of background sprite.
 */
#include "ui/components/TextBackgroundButton.h"

namespace ui {

COMPONENT(TextBackgroundButton, BaseButton, isOn, _background, _text, Optional(_toggleGroup), _btnsDesign)

void TextBackgroundButton::Set(bool on, const Design& design) {
    isOn = on;
    _background->SetOverrideSprite(on ? design.enabled : design.disabled);
}

void TextBackgroundButton::Click() {
    Set(true, _btnsDesign);
    // The others are drawn with this button's design, not with their own.
    for (const auto& other : _toggleGroup) other->Set(false, _btnsDesign);
}

void TextBackgroundButton::PerformOnClick() {
    BaseButton::PerformOnClick();
    Click();
}

}  // namespace ui
