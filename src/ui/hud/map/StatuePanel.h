#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/OnScreen.h"
#include "ui/hud/SidePanel.h"

namespace ui {

// Leads to the statue that can be freed, or whose reward waits. It is there as long as there is one.
class StatuePanel final : public SidePanel {
public:
    OnScreen<StatuePanel> onScreen{this};

    void Load() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

    IconButton& StatueButton() const { return *_statueBtn; }

private:
    engine::Ref<IconButton> _statueBtn;
    engine::Ref<HintOnPointer> _hint;
    Subscription _state;
};

}  // namespace ui
