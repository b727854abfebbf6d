#include <gtest/gtest.h>

#include <mutex>

#include "TempFolder.h"
#include "app/session/Session.h"
#include "base/Text.h"
#include "engine/Stage.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "server/Faults.h"
#include "server/Server.h"

namespace {

struct AnalyticsOnServer : testing::Test {
    struct Run {
        Run(const AnalyticsOnServer& at, const app::FirstLevel& first)
            : game({.content = BUILD_DIR "/content",
                    .user = at.device.path,
                    .silent = true,
                    .locale = "en",
                    .server = at.server.Host(),
                    .trusted = at.server.Certificate()},
                   first) {
            stage.RunUntil([&] { return game.IsPlaying(); });
        }
        void Pass(float seconds) {
            for (float time = 0; time < seconds; time += 1 / 30.f) stage.Run(1 / 30.f);
        }
        engine::Stage stage{{.width = 270, .height = 480, .hidden = true}};
        app::Session game;
    };

    // How often the server has got such a record.
    int Got(std::string_view record) {
        const std::lock_guard guard(lock);
        int count = 0;
        for (const std::string& line : lines)
            for (size_t at = line.find(record); at != line.npos; at = line.find(record, at + 1)) ++count;
        return count;
    }
    void Note(const std::string& line) {
        const std::lock_guard guard(lock);
        if (line.starts_with("stat.send") && line.ends_with("-> done")) lines.push_back(line);
    }

    std::mutex lock;
    std::vector<std::string> lines;
    TempFolder device, accounts;
    devserver::Server server{{.content = BUILD_DIR "/content", .accounts = accounts.path},
                             [this](const std::string& line) { Note(line); }};
};

TEST_F(AnalyticsOnServer, NoRecordGetsLost) {
    server.Plan(devserver::ReadFault("stat.send=http,always"));
    {
        Run run(*this, {.number = 1});
        run.Pass(4);  // it is sent in vain
        run.game.TryReloadGame({});
        run.stage.Run(1 / 30.f);
        run.stage.RunUntil([&] { return run.game.IsPlaying(); });
    }
    EXPECT_EQ(Got("record"), 0);
    server.ForgetFaults();
    Run run(*this, {.playsAtOnce = true});
    run.stage.RunUntil([this] { return Got("levels failed") > 0; });
    run.Pass(1);
    EXPECT_EQ(Got("levels start"), 1);
    EXPECT_EQ(Got("levels failed"), 1) << "the one that was left";
    EXPECT_EQ(Got("sessions start"), 3);
    EXPECT_EQ(Got("lacks") + Got("unknown"), 0) << testing::PrintToString(lines);
}

}  // namespace
