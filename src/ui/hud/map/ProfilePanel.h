#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/Panel.h"

namespace ui {

// The player's face, which leads to the profile. Boosters that are won land here.
class ProfilePanel final : public Panel {
public:
    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

    IconButton& ProfileButton() const { return *_profileBtn; }

private:
    engine::Ref<engine::Object> HUDReciever;  // where boosters of rewards land
    engine::Ref<IconButton> _profileBtn;
    engine::Ref<HintOnPointer> _hint;
};

}  // namespace ui
