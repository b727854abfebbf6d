#pragma once
#include "ui/components/FullscreenButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/Panel.h"

namespace ui {

// Lets the game fill the screen, and gives the window back.
class FullscreenPanel final : public Panel {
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
