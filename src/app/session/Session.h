#pragma once
#include <exception>

#include "app/session/GameFlow.h"
#include "game/host/GameHost.h"

namespace app {

// The game: the map, or a level that a developer wants to see, and on from there.
class Session final : public game::shared::App {
public:
    Session(const game::host::GameHost::Places& places, const FirstLevel& first);

    bool IsPlaying() const;  // a scene is on the screen; throws if there is no such level

    void TryPlayCertainLevel(const game::shared::LevelWish& wish) override;
    void TryReloadGame(const game::shared::ReloadWish& wish) override;  // and goes on with the map

private:
    void Begin(const FirstLevel& first);
    void ShowWelcomeScreen(game::assets::IAssetFactory& firstPicture);

    game::host::GameHost::Places _places;
    std::unique_ptr<game::host::GameHost> _host;
    MapPopups _mapPopups;
    std::unique_ptr<GameFlow> _flow;
    std::exception_ptr _failure;
    Subscription _canvas, _start, _reloadWanted, _download, _reload;
};

}  // namespace app
