#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/Panel.h"

namespace ui {

// Leads from the map to the settings.
class SettingsPanel final : public Panel {
public:
    void Load() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<IconButton> _settingsButton;
    engine::Ref<HintOnPointer> _hint;
};

}  // namespace ui
