#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// A message whose only button does something.
class ErrorWindow final : public Window {
public:
    struct ErrorWindowArgs final : IWindowArgs {
        std::string Description;
        core::Action OnOkClick;  // called when the window has begun to close
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    engine::Ref<engine::Label> _description;
    engine::Ref<SimpleTextButton> _okBtn;
    core::Action _onOkClick;
};

// The server has ended the session: all that is left is to leave the game.
ErrorWindow& OpenSessionErrorWindow(core::Action okClick, bool useQueue = true);

}  // namespace ui
