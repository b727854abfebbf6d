#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Says that what has been paid for is there.
class InAppResultWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<SimpleTextButton> _acceptButton;
};

InAppResultWindow& OpenInAppResultWindow();

}  // namespace ui
