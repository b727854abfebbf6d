#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "ui/framework/Panel.h"

namespace ui {

// A line of text that comes and goes by itself, and is never in the way of a touch.
class PopUpMessagePanel final : public Panel {
public:
    using Panel::Show;
    void Show(const std::string& message);
    void Load() override;
    void Fields(engine::FieldList& list) override;

private:
    void PerformShown() override { LockInteraction(); }
    void ClearOnDestroy() override;

    engine::Ref<engine::Label> _message;
    engine::Ref<engine::OpacityGroup> _view;  // the text and its ground
    engine::Tween _sequence;
};

}  // namespace ui
