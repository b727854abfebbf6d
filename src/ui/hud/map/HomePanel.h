#pragma once
#include "ui/components/IconButton.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/Panel.h"

namespace ui {

// In the endless event: leads to its next level, and back to the map.
class HomePanel final : public Panel {
public:
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<SimpleTextButton> _playBtn;
    engine::Ref<IconButton> _button;
};

}  // namespace ui
