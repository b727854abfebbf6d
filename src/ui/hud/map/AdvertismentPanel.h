#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/hud/SidePanel.h"

namespace ui {

// Leads to the adverts TV, and is there while there is something on.
class AdvertismentPanel final : public SidePanel {
public:
    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    void Refresh();

    engine::Ref<IconButton> _advertismentButton;
    engine::Ref<HintOnPointer> _hint;
};

}  // namespace ui
