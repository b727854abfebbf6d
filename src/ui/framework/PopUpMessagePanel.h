#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "ui/framework/OnScreen.h"
#include "ui/framework/Panel.h"

namespace ui {

// A line of text that comes and goes by itself, above whatever is open, and is never in the way of a touch.
class PopUpMessagePanel final : public Panel {
public:
    OnScreen<PopUpMessagePanel> onScreen{this};

    using Panel::Show;
    void Show(const std::string& message);
    void Show(engine::Vec3 position, const std::string& message);  // shows the text, which rises from that place
    void Load() override;
    void Fields(engine::FieldList& list) override;

private:
    void PerformShown() override { LockInteraction(); }
    void ClearOnDestroy() override;
    engine::Sequence ComeAndGo(const std::string& message);

    engine::Ref<engine::Label> _message;
    engine::Ref<engine::OpacityGroup> _view;  // text and background
    engine::Tween _sequence;
};

}  // namespace ui
