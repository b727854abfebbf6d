#pragma once
#include "engine/canvas/Label.h"
#include "game/library/map/LevelLibrary.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/level/LifePanel.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/windows/level/StartLevelBaseWindow.h"

namespace ui {

// A level is lost. What that cost is seen, and one tap leads to the next try.
class RestartLevelWindow final : public Window {
public:
    // Whether to play it again. Once more for each tap on the button: whoever starts the level closes the window.
    using Answer = std::function<void(bool play, const IStartLevelWindow::Boosts& boosts)>;
    struct RestartLevelWindowArgs final : IWindowArgs {
        game::library::Row<game::library::LevelLibItem> Level;
        Answer InternalCloseCallback;
        int EventNumber = 0;  // the level's number in the endless event; 0: it is one of the map
        TrialStart Trial;     // the developer's start, if it was one
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void OnCloseClick() override;

    engine::Ref<engine::Label> _title, _descriptionLabel;
    engine::Ref<SimpleTextButton> _playBtn;
    engine::Ref<ChooseBoostPanel> _chooseBoostPanel;
    engine::Ref<engine::Label> _selectBoostersLabel;
    engine::Ref<LifePanel> _lifeBlock;
    Answer _callback;
};

RestartLevelWindow& OpenRestartLevelWindow(const game::library::Row<game::library::LevelLibItem>& level,
                                           RestartLevelWindow::Answer callback, int eventNumber = 0,
                                           const TrialStart& trial = {});

}  // namespace ui
