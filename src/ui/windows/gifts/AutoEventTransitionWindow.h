/*
 * Declares the window that invites to an event, and the function that opens it with the action to
 * run.
 */
#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// The invitation to the endless event.
class AutoEventTransitionWindow final : public Window {
public:
    struct AutoEventTransitionWindowArgs final : IWindowArgs {
        // Runs after the window has been told to close; it is called without a test, so it has to
        // be set.
        core::Action Go;
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void GoToAutoEvent();

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<SimpleTextButton> _goToEventBtn;
    engine::Ref<engine::Picture> _picture;
    core::Action _go;
};

void OpenAutoEventTransitionWindow(core::Action go);

}  // namespace ui
