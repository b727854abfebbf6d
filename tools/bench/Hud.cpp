// The panels around map and level: the frame in which those of one form give way to those of the other, and rankings.
#include <algorithm>
#include <filesystem>
#include <vector>

#include "Bench.h"
#include "Places.h"
#include "level/LevelFile.h"
#include "online/OnlineGame.h"
#include "server/World.h"
#include "ui/framework/InfiniteScroll.h"
#include "ui/framework/ScreenWatcher.h"

namespace {

void TurnLevel() {
    const auto user = std::filesystem::temp_directory_path() / "zembrel-bench-hud";
    engine::Stage stage({.hidden = true});
    const app::Session game({.content = BuildDir() + "/content", .user = user, .silent = true, .locale = "en"},
                            {.text = ReadLevelFile(SourceDir() + "/tools/hud/hud.level")});
    auto pass = [&](int frames) {
        while (frames-- > 0) stage.Run(1 / 60.f);
    };
    stage.RunUntil([&] { return game.IsPlaying(); });
    pass(240);

    std::vector<double> swaps;
    bool hasSwapped = false;
    const Subscription turning =
        ui::ScreenWatcher::Instance()->OnOrientationChanged.Add([&](auto) { hasSwapped = true; });
    for (int i = 0; i < 21; ++i) {
        stage.window.SetSize(i % 2 ? 540 : 960, i % 2 ? 960 : 540);
        hasSwapped = false;
        while (!hasSwapped) {
            const double begin = bench::ProcessorMilliseconds();
            pass(1);
            if (hasSwapped) swaps.push_back(bench::ProcessorMilliseconds() - begin);
        }
        pass(60);
    }
    std::ranges::sort(swaps);
    bench::Report("hud.turn_ms", swaps[swaps.size() / 2], "ms");
    std::filesystem::remove_all(user);
}

// The rankings with as many players as they take: while they come, and while they run past.
void ScrollRankings() {
    const auto user = std::filesystem::temp_directory_path() / "zembrel-bench-rankings";
    {
        OnlineGame online(user, {});
        engine::Stage& stage = online.stage;
        online.server.Change([](devserver::World& world) {
            for (int i = 0; i < 200; ++i)
                world.players.push_back({.uid = 2000 + i,
                                         .platformId = std::to_string(i),
                                         .isBot = true,
                                         .nickName = std::string(static_cast<size_t>(i), 'W'),
                                         .level = 1 + i % 100,
                                         .rating = i});
        });
        online.ReachMap();
        online.hand.Tap("Best");
        const auto slowest = [&](int frames) {
            double most = 0;
            while (frames-- > 0) {
                const double begin = bench::ProcessorMilliseconds();
                stage.Run(1 / 60.f);
                most = std::max(most, bench::ProcessorMilliseconds() - begin);
            }
            return most;
        };
        bench::Report("hud.rankings_coming_ms", slowest(120), "ms");
        engine::Hand::Find("TopPanel/List")->Get<ui::InfiniteScroll>()->MoveToEnd();
        bench::Report("hud.rankings_scroll_ms", slowest(120), "ms");
    }
    std::filesystem::remove_all(user);
}

void RunHud() {
    TurnLevel();
    ScrollRankings();
}

const bench::Group hud{"hud", RunHud, bench::Log::Off};

}  // namespace
