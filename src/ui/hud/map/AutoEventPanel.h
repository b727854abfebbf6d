#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/OnScreen.h"
#include "ui/hud/SidePanel.h"

namespace ui {

// Leads from the map to the endless event, once that is ready; from there back to the map.
class AutoEventPanel final : public SidePanel {
public:
    OnScreen<AutoEventPanel> onScreen{this};
    IconButton& AutoEventButton() const { return *_autoEventButton; }
    HintOnPointer& Hint() const { return *_hint; }

    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    void Refresh();
    void OnClick() const;

    engine::Ref<IconButton> _autoEventButton;
    engine::Ref<HintOnPointer> _hint;
    engine::Ref<engine::Picture> _eventImage;
    engine::Ref<engine::Object> _wayBack;  // an arrow on the button, for the way back to the map
    bool _leadsBack = false;
};

}  // namespace ui
