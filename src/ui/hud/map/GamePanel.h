#pragma once
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/Panel.h"

namespace ui {

// Leads from the map to the level that is to be won next.
class GamePanel final : public Panel {
public:
    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    static void OnPlayClick();

    engine::Ref<SimpleTextButton> _playBtn;
    engine::Ref<HintOnPointer> _playHint;
};

}  // namespace ui
