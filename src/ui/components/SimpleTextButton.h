/*
 * A button whose caption can be set from code; the rest of how it acts comes from BaseButton.
 */
#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "ui/framework/BaseButton.h"

namespace ui {

class SimpleTextButton final : public BaseButton {
public:
    void SetText(std::string text) { _textLabel->SetText(std::move(text)); }
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _textLabel;
};

}  // namespace ui
