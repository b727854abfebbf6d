#pragma once
#include "engine/canvas/Label.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// The game can't go on. Nothing closes it.
class FatalErrorAlertWindow final : public Window {
public:
    struct FatalErrorAlertWindowArgs final : IWindowArgs {
        int ErrorCode = 0;
    };
    void Load(const IWindowArgs& args) override;
    void Close() override {}
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _title, _subtitle;
};

// Opens the window, or shows a plain text if the window can't be made.
void OpenFatalErrorAlertWindow(int errorCode, bool useQueue = false);

}  // namespace ui
