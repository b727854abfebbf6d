#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// A message with one button.
class AlertWindow final : public Window {
public:
    struct AlertWindowArgs final : IWindowArgs {
        std::string Title, Description, OkButton;
        bool CanClose = true;  // whether the player can close the window
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void OnCloseClick() override;

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<SimpleTextButton> _okBtn;
    bool _canClose = true;
};

// `onClose` is called once the window has gone.
AlertWindow& OpenAlertWindow(const std::string& title, const std::string& description, const std::string& button,
                             core::Action onClose = {}, bool canClose = true, bool useQueue = true,
                             engine::Object* opener = nullptr);
// Says, over whatever window is open, that an answer was lost.
void TellNoAnswer(core::Action onClose = {});

}  // namespace ui
