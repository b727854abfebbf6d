#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/hud/SidePanel.h"

namespace ui {

// Leads to the player's mail, and is there while there is some.
class PostPanel final : public SidePanel {
public:
    void Load() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<IconButton> _postBtn;
    engine::Ref<HintOnPointer> _hint;
    Subscription _mails;
};

}  // namespace ui
