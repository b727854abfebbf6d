#pragma once
#include <exception>

#include "app/session/GameFlow.h"
#include "app/session/Questions.h"
#include "devtools/hud/HUDAccess.h"
#include "game/host/GameHost.h"
#include "game/match3scene/LevelSnapshot.h"

namespace game::tutorial {
class TutorialController;
}

namespace app {

// The game: the map, or a level that a developer wants to see, and on from there.
class Session final : public game::shared::IApp {
public:
    Session(const game::host::GameHost::Setup& setup, const FirstLevel& first);
    ~Session() override;

    bool IsPlaying() const;  // whether a scene is on the screen; throws what has kept the game from beginning
    // Why the first level can't be played; empty if it can. The player has been told, and may go on with the map.
    std::string WhyNoFirstLevel() const { return _flow ? _flow->WhyNoFirstLevel() : ""; }

    void TryPlayCertainLevel(const game::shared::LevelWish& wish) override;
    // Makes the game anew, which then goes on with the map.
    void TryReloadGame(const game::shared::ReloadWish& wish) override;

private:
    std::shared_ptr<services::Outside> MakeOutside();
    void Begin(const FirstLevel& first);
    void ShowWelcomeScreen(game::assets::IAssetFactory& firstPicture);

    Questions _questions;
    game::match3scene::LevelSnapshot _levelSnapshot;
    game::host::GameHost::Setup _setup;
    const bool _hasTutorial;
    const FirstLevel::Touch _touch;
    devtools::HUDAccess _devtools;
    std::unique_ptr<game::host::GameHost> _host;
    MapPopups _mapPopups;
    std::unique_ptr<GameFlow> _flow;
    // Declared last, so that it ends before all that it points at.
    std::unique_ptr<game::tutorial::TutorialController> _tutorial;
    std::exception_ptr _failure;
    Subscription _canvas, _start, _reloadWanted, _userType, _download, _reload, _firstScene;
};

}  // namespace app
