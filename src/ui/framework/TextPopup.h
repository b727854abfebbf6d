#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/motion/Tween.h"

namespace ui {

// The one text that rises from where something was touched, and fades.
class TextPopup final : public engine::Component {
public:
    void Show(engine::Vec3 position, const std::string& text);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::OpacityGroup> _rect;
    engine::Ref<engine::Label> _text;
    engine::Tween _sequence;
};

void ShowTextPopup(engine::Vec3 position, const std::string& text);
void PopupAt(const engine::Component& place, const std::string& text);  // says why a tap did nothing, where it was
const std::string& NoInternet();                                        // the text for a tap that needs the internet

}  // namespace ui
