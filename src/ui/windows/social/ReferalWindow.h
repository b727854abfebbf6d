#pragma once
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Is to invite others to the game. Nothing leads here yet, and nobody is invited.
class ReferalWindow final : public Window {
public:
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    engine::Ref<SimpleTextButton> _inviteBtn;
};

ReferalWindow& OpenReferalWindow(bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui
