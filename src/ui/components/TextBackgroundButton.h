#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "engine/scene/Fields.h"
#include "ui/framework/BaseButton.h"

namespace ui {

// One of several tabs: pressed, it stays on, and the others go off.
class TextBackgroundButton final : public BaseButton {
public:
    bool isOn = false;

    void SetText(std::string text) { _text->SetText(std::move(text)); }
    void Click();  // chooses the tab by code, and tells nobody
    void Fields(engine::FieldList& list) override;

private:
    struct Design {
        engine::SpritePtr enabled, disabled;
        RECORD_FIELDS(enabled, disabled)
    };
    void PerformOnClick() override;
    void Set(bool on, const Design& design);

    engine::Ref<engine::Picture> _background;
    engine::Ref<engine::Label> _text;
    std::vector<engine::Ref<TextBackgroundButton>> _toggleGroup;  // the other tabs
    Design _btnsDesign;
};

}  // namespace ui
