#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// A question with two answers. Only they close it.
class ConfirmWindow final : public Window {
public:
    struct ConfirmWindowArgs final : IWindowArgs {
        core::Action OnConfirmClick, OnCancelClick;                   // called when the window has begun to close
        std::string Title, Description, ConfirmButton, CancelButton;  // texts; where one is empty the usual words stand
        bool RedConfirmButton = false;  // whether the button is red, for what can't be undone
    };
    void Load(const IWindowArgs& args) override;
    bool PressCross() override;  // is "No", where that only means to stay
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void Answer(const core::Action& answer);

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<SimpleTextButton> _confirmBtn, _cancelBtn;
    engine::SpritePtr _redBtnSprite;
    core::Action _onConfirmClick, _onCancelClick;
};

ConfirmWindow& OpenConfirmWindow(const ConfirmWindow::ConfirmWindowArgs& args, bool useQueue = true,
                                 engine::Object* opener = nullptr);
ConfirmWindow& OpenAppQuitWindow(core::Action onConfirmed, core::Action onCanceled = {}, bool useQueue = true);
ConfirmWindow& OpenOutOfTurnsConfirmWindow(bool takesLife, core::Action onConfirmed, core::Action onCanceled = {},
                                           bool useQueue = true);

}  // namespace ui
