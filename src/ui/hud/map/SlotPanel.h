#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/OnScreen.h"
#include "ui/hud/SidePanel.h"

namespace ui {

// Leads to the lucky wheel, with the time that is left for it.
class SlotPanel final : public SidePanel {
public:
    OnScreen<SlotPanel> onScreen{this};
    IconButton& SlotButton() const { return *_slotBtn; }
    HintOnPointer& Hint() const { return *_hint; }

    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    void Refresh();

    engine::Ref<IconButton> _slotBtn;
    engine::Ref<HintOnPointer> _hint;
    engine::Ref<engine::Label> _timerText;
};

}  // namespace ui
