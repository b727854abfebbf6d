// What a frame waits for while the document of a player at level 1000 goes to the server, comes back and is merged.
#include <thread>

#include "Bench.h"
#include "Places.h"
#include "TempFolder.h"
#include "engine/device/Http.h"
#include "engine/device/OnlineStatus.h"
#include "engine/device/Settings.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/storage/GamePrefsStorage.h"
#include "game/player/sync/GameRequestController.h"
#include "server/Server.h"

namespace {

void RunServer() {
    // Holds both the server's accounts and the player's settings, in separate subfolders. Declared
    // first, it goes last, after everything that uses them.
    const TempFolder folder;
    const devserver::Server server({.content = BuildDir() + "/content", .accounts = folder.path / "accounts"});
    engine::Settings settings(engine::Folder(folder.path / "player"));
    engine::OnlineStatus online;
    engine::Http http(server.Certificate());
    game::player::GamePrefsStorage storage;
    game::player::Player player(storage);
    player.CreateInitProcess()->Execute();
    game::player::SyncManager sync(player);
    game::player::GameRequestController session(player, sync, server.Host());
    online.Force(true);
    auto& levels = player.GetData().levels;
    for (uint32_t level = 1; level <= 1000; ++level) {
        levels.stars.push_back(1 + level % 3);
        levels.playingLevels.push_back({level, 1 + level % 7});
    }

    // Shared by the two lambdas below: measure only raises it, and the loop at the end sets it
    // back to 0 before each exchange.
    double longest = 0;
    auto measure = [&](const std::function<void()>& step) {
        const double begin = bench::ProcessorMilliseconds();
        step();
        longest = std::max(longest, bench::ProcessorMilliseconds() - begin);
    };
    // One full round: get the server's document, merge it, then send the result back. The first
    // step only starts the request; the loop then polls until the last callback sets isDone. The
    // callbacks hold references to locals, so the lambda must not return before that.
    auto exchange = [&] {
        bool isDone = false;
        measure([&] {
            game::player::SyncGetDataRequest::Send()->Handle([&](const auto& result) {
                if (result.data.game) return sync.Merge(*result.data.game, [&] { sync.Sync([&] { isDone = true; }); });
                isDone = true;  // it has failed, and doesn't count
                // measure keeps the larger value, so the 1000 survives the step it is set in. As
                // best starts at 1000, a failed exchange can't lower it, and five failures report
                // 1000.
                longest = 1000;
            });
        });
        while (!isDone) {
            // The sleep stands outside measure: only the steps are timed, and not the waiting
            // between them.
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            measure([] { engine::OnPollDevices()(); });
        }
    };
    // An exchange whose time is thrown away, so the connected runs don't begin with the very first
    // request.
    exchange();
    // The connected runs come first, while the connection is still open. Those without one sleep
    // for 5.1 seconds before each exchange, about 25 seconds in all.
    for (const bool isConnected : {true, false}) {
        double best = 1000;
        for (int i = 0; i < 5; ++i) {
            if (!isConnected) std::this_thread::sleep_for(std::chrono::milliseconds(5100));  // the server hangs up
            longest = 0;
            exchange();
            // The best of five exchanges, each judged by its longest step.
            best = std::min(best, longest);
        }
        bench::Report(isConnected ? "sync.frame_ms" : "sync.first_frame_ms", best, "ms");
    }
}

const bench::Group server{"server", RunServer, bench::Log::Off};

}  // namespace
