#include <gmock/gmock.h>

#include "PlayerRun.h"
#include "engine/device/Http.h"
#include "engine/device/OnlineStatus.h"
#include "game/player/sync/GameRequestController.h"
#include "server/Faults.h"
#include "server/Server.h"
#include "server/World.h"

namespace {

using namespace game::player;

// The game with the development server: what neither may lose, whatever goes wrong between them.
struct OnlineTest : testing::Test {
    // A game from its start on, as far as it deals with the server.
    struct Game {
        Game(const std::filesystem::path& device, devserver::Server& server)
            : http(server.Certificate()), run(device, R"({"control":{"client":{"maxTimeDelta":60}}})") {
            online.Force(true);
            session.emplace(run.player, sync, server.Host());
            Finish(session->InitProcess());
            Finish(session->InitContinueProcess());
        }
        ~Game() { game::server::RequestController::IsExistsFatalError = false; }

        void Finish(const std::shared_ptr<core::Process>& process) {
            bool done = false;
            process->Execute([&] { done = true; });
            RunUntil(done);
        }
        void RunUntil(const bool& done) {
            const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
            while (!done && std::chrono::steady_clock::now() < end) {
                engine::OnPollDevices()();
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
            EXPECT_TRUE(done);
        }
        void Play() {
            run.player.GetData().daysGone += 10;  // what the server's copy has to get
            run.player.SaveData();
            bool done = false;
            sync.Sync([&] { done = true; });
            RunUntil(done);
        }

        engine::OnlineStatus online;
        engine::Http http;
        PlayerRun run;
        SyncManager sync{run.player};
        std::optional<GameRequestController> session;
    };

    // The players that games have registered.
    std::vector<devserver::Player> Registered() {
        std::vector<devserver::Player> players;
        server.Change([&](devserver::World& world) {
            for (auto& player : world.players)
                if (!player.isBot) players.push_back(player);
        });
        return players;
    }

    TempFolder device, accounts;
    devserver::Server server{{.content = BUILD_DIR "/content", .accounts = accounts.path}};
};

TEST_F(OnlineTest, APlayerIsRegisteredOnceAndKnownFromThenOn) {
    { Game(device.path, server).Play(); }
    Game game(device.path, server);
    EXPECT_TRUE(game.session->IsAuthorized());
    ASSERT_EQ(Registered().size(), 1);
    EXPECT_EQ(Registered()[0].platformId, game.run.player.PlayerId());
}

}  // namespace
