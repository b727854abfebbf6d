#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/Panel.h"

namespace ui {

// Leads from the endless event back to the map, wherever a template or a scene has it.
class HomePanel final : public Panel {
public:
    void Fields(engine::FieldList& list) override;

private:
    void PrepareContent() override;

    engine::Ref<IconButton> _button;
    Subscription _click;
};

}  // namespace ui
