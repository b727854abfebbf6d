#pragma once
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/Panel.h"
#include "ui/hud/map/Navigator.h"

namespace ui {

// Leads from the map to the level that is to be won next; a compass opens the list of all places.
class GamePanel final : public Panel {
public:
    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

    ui::Navigator& Navigator() const { return *_navigator; }

private:
    void ClearOnDestroy() override;
    static void OnPlayClick();

    engine::Ref<SimpleTextButton> _playBtn;
    engine::Ref<HintOnPointer> _playHint, _navigatorHint;
    engine::Ref<IconToggleButton> _navigatorBtn;
    engine::Ref<ui::Navigator> _navigator;
};

}  // namespace ui
