#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/level/LifePanel.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Asks whether to leave the level in play, and says what that costs.
class LevelQuitWindow final : public Window {
public:
    struct LevelQuitWindowArgs final : IWindowArgs {
        core::Action OnQuit;
        bool DebugMode = false;  // a developer's start: leaving costs nothing
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<SimpleTextButton> _quitBtn;
    engine::Ref<LifePanel> _lifeBlock;
    core::Action _onQuit;
};

LevelQuitWindow& OpenLevelQuitWindow(const LevelQuitWindow::LevelQuitWindowArgs& args, bool useQueue = true);

}  // namespace ui
