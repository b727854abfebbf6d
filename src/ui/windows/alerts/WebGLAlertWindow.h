#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// For games in a browser: the server can't be reached. It stays until a try succeeds.
class WebGLAlertWindow final : public Window {
public:
    using RequestCallback = std::function<void(std::function<void(bool success)> onDone)>;
    struct WebGLAlertWindowArgs final : IWindowArgs {
        ui::WebGLAlertWindow::RequestCallback RequestCallback;  // tries again to reach the server
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void OnCheckButtonClick();
    void ShowLoading(bool isLoading);

    engine::Ref<engine::Label> _title, _subtitle;
    engine::Ref<engine::Object> _alertIcon, _loadingIcon;
    engine::Ref<SimpleTextButton> _checkButton;
    RequestCallback _requestCallback;
};

// Null if there is one already. `onDone` is called once the window has gone.
WebGLAlertWindow* OpenWebGLAlertWindow(WebGLAlertWindow::RequestCallback requestCallback, core::Action onDone = {});

}  // namespace ui
