#pragma once
#include "engine/canvas/Label.h"
#include "engine/motion/Animator.h"
#include "game/library/map/LevelLibrary.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// A level is won: its stars land one after the other, and the way goes on.
class LevelCompleteWindow final : public Window {
public:
    // `closedWindow`: the next level isn't offered. `needsShowComics`: the zone is finished, and another one opens.
    using Answer = std::function<void(bool closedWindow, bool needsShowComics)>;
    struct LevelCompleteWindowArgs final : IWindowArgs {
        game::library::Row<game::library::LevelLibItem> CurrentLevelLibItem;
        int StarsCount = 0;
        Answer InternalCloseCallback;
        int EventNumber = 0;     // the level's number in the endless event; 0: it is one of the map
        bool DebugMode = false;  // a developer's start: the window leads to the map
        // Whether either twin has shown how the stars land.
        std::shared_ptr<bool> OpenAnimShowed = std::make_shared<bool>(false);
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void BeginShow() override;
    void PerformOpened() override;
    void ShowStars(const std::function<std::string(int star)>& clip);
    void OnPlayClick();

    engine::Ref<engine::Label> _levelCompleteLabel, _number;
    std::vector<engine::Ref<engine::Animator>> _stars;
    engine::Ref<engine::Object> _allStarsParticleRays;
    engine::Ref<SimpleTextButton> _playBtn;
    game::library::Row<game::library::LevelLibItem> _currentLevelLibItem;
    int _starsCount = 0, _eventNumber = 0;
    std::shared_ptr<bool> _openAnimShowed;
    Answer _callback;
};

// Answers once, however it is closed.
LevelCompleteWindow& OpenLevelCompleteWindow(const game::library::Row<game::library::LevelLibItem>& libItem,
                                             int starsCount, LevelCompleteWindow::Answer onDone, bool useQueue = true,
                                             int eventNumber = 0, bool debugMode = false);

}  // namespace ui
