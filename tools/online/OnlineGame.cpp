#include "online/OnlineGame.h"

#include "Places.h"
#include "game/map/IMapGame.h"
#include "ui/framework/WindowManager.h"

HiddenGame::HiddenGame(const std::filesystem::path& user, const ServerAddress& server, const How& how)
    : stage({.width = how.width, .height = how.height, .hidden = true}),
      hand(stage, how.frameSeconds),
      game({.content = BuildDir() + "/content",
            .user = user,
            .silent = true,
            .hasPlayer = how.hasPlayer,
            .locale = how.language,
            .server = server.host,
            .trusted = server.certificate,
            .libver = how.libver,
            .testAnswers = how.answers},
           how.first) {}

void HiddenGame::ReachMap() {
    stage.RunUntil([this] {
        const auto* map = game::map::IMapGame::Instance();
        return game.IsPlaying() && map && map->IsMapBeingPlayed();
    });
    hand.Wait(1);
    ui::WindowManager::Instance()->CloseAllWindows(true);
    hand.Wait(0.5f);
}

OwnServer::OwnServer(const std::filesystem::path& accounts)
    : server({.content = BuildDir() + "/content", .accounts = accounts, .course = engine::CurrentCourse()}) {}
