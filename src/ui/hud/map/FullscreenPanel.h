#pragma once
#include "ui/components/FullscreenButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/hud/SidePanel.h"

namespace ui {

// Lets the game fill the screen, and gives the window back.
class FullscreenPanel final : public SidePanel {
public:
    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void SetIcon(bool isFullscreen);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<ui::FullscreenButton> _fullscreenBtn;
    engine::Ref<HintOnPointer> _hint;
    engine::SpritePtr _openFullscreenSprite, _closeFullscreenSprite;
};

}  // namespace ui
