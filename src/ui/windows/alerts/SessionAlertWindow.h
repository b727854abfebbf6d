#pragma once
#include "engine/canvas/Label.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// The player goes on at another device, and has to start here again. Nothing closes it.
class SessionAlertWindow final : public Window {
public:
    void Load(const IWindowArgs&) override;
    void Close() override {}
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _title, _subtitle;
};

SessionAlertWindow& OpenSessionAlertWindow(bool useQueue = false);

}  // namespace ui
