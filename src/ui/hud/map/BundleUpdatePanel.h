#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/hud/SidePanel.h"

namespace ui {

// Leads back to the downloads of new places that the player hasn't waited for. It is there until all have come.
class BundleUpdatePanel final : public SidePanel {
public:
    void Load() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<IconButton> _button;
    engine::Ref<HintOnPointer> _hint;
    Subscriptions _book;
};

}  // namespace ui
