#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "engine/scene/Template.h"
#include "game/levels/LevelImporterLoaders.h"
#include "game/player/rewards/Drops.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/OnScreen.h"
#include "ui/windows/level/StartLevelBaseWindow.h"

namespace ui {

// What a level asks for, as its file says: it is read when the panel is loaded, and may come later.
class StartLevelWindowGoallPanel final : public engine::Component {
public:
    void Load(const game::library::Row<game::library::LevelLibItem>& level);
    void Fields(engine::FieldList& list) override;

private:
    void ShowGoals(const match3::JsonLevelImporter& importer);
    void OnFailed(const std::string& error);

    std::shared_ptr<const engine::Template> _conditionTemplate;
    engine::Ref<engine::Object> _content;
    engine::Ref<engine::Label> _failure;  // says in place of the goals why there are none
    std::string _fileName;
    std::unique_ptr<game::levels::BaseLevelImporterLoader> _file;
};

// The last stop before a level.
class StartLevelWindow final : public Window {
public:
    OnScreen<StartLevelWindow> onScreen{this};

    // Whether to play, and with what. Once for each tap on the button, since there may be no life for it yet: whoever
    // starts the level closes the window.
    using Answer = std::function<void(bool play, IStartLevelWindow& chosen)>;
    struct StartLevelWindowArgs final : IWindowArgs {
        game::library::Row<game::library::LevelLibItem> Level;
        int StarsCount = 0;  // the stars that the level has brought so far
        Answer InternalCloseCallback;
        int EventNumber = 0;  // the level's number in the endless event; 0: it is one of the map
        TrialStart Trial;
        game::player::Drops Drops;  // a booster that an advert brings; empty: there is none
    };
    void Load(const IWindowArgs& args) override;
    void Close() override;

    const game::library::Row<game::library::LevelLibItem>& Level() const { return _level; }
    SimpleTextButton& GetStartButton() const;
    ChooseBoostButton* GetStartBoostButton(int boostId) const { return _chooseBoostPanel->GetBoostButton(boostId); }
    void SetInfiniteStartBoostModeForTutorial(int boostId) { _chooseBoostPanel->GiveAway(boostId); }

    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void PerformOpened() override;
    void SetTexts(const TrialStart& trial);
    StartLevelBaseWindow& Base();
    void Play();
    void CheckAds();
    void WatchAdvert();

    engine::Ref<engine::Label> _title;
    std::vector<engine::Ref<engine::Object>> _starsTransform;
    engine::Ref<StartLevelWindowGoallPanel> _startLevelWindowGoalPanel;
    // The last two are shown together, where there is an advert.
    engine::Ref<SimpleTextButton> _playButton, _playWithAdsButton, _adsButton;
    engine::Ref<engine::Picture> _adsBoostImage;
    game::player::Drops _adsBoostDrop;
    engine::Ref<ChooseBoostPanel> _chooseBoostPanel;
    engine::Ref<engine::Label> _selectBoostersLabel;
    game::library::Row<game::library::LevelLibItem> _level;
    Answer _closeCallback;
    bool _isTrial = false;
};

StartLevelWindow& OpenStartLevelWindow(const game::library::Row<game::library::LevelLibItem>& level, int starsCount,
                                       StartLevelWindow::Answer callback, bool useQueue = false,
                                       engine::Object* opener = nullptr, int eventNumber = 0,
                                       const TrialStart& trial = {});

StartLevelWindow& OpenStartLevelWindow(StartLevelWindow::StartLevelWindowArgs args, bool useQueue = false,
                                       engine::Object* opener = nullptr);

}  // namespace ui
