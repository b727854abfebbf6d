#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/Panel.h"

namespace ui {

// A place in a column for a button that has to do with how the screen is held, and for the hint on it.
class OrientationPanel final : public PanelVerticalGroup {
public:
    IconButton& OrientationBtn() const { return *_orientationBtn; }
    HintOnPointer& Hint() const { return *_hint; }
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<IconButton> _orientationBtn;
    engine::Ref<HintOnPointer> _hint;
};

}  // namespace ui
