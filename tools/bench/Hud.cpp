// The panels around map and level: the frame in which those of one form give way to those of the other, and rankings.
#include <algorithm>
#include <vector>

#include "Places.h"
#include "PlayedGame.h"
#include "level/LevelFile.h"
#include "server/World.h"
#include "ui/framework/InfiniteScroll.h"
#include "ui/framework/ScreenWatcher.h"

namespace {

void TurnLevel() {
    bench::PlayedGame played({.text = ReadLevelFile(SourceDir() + "/tools/hud/hud.level")});
    played.Pass(240);

    std::vector<double> swaps;
    bool hasSwapped = false;
    // The subscription is kept in a variable to keep the listener. It is declared after
    // hasSwapped, which the listener writes to, and so ends before it.
    const Subscription turning =
        ui::ScreenWatcher::Instance()->OnOrientationChanged.Add([&](auto) { hasSwapped = true; });
    for (int i = 0; i < 21; ++i) {
        // Even turns make the window wide, odd ones upright, so the form changes with each.
        played.stage.window.SetSize(i % 2 ? 540 : 960, i % 2 ? 960 : 540);
        hasSwapped = false;
        while (!hasSwapped) {
            // The change may come some frames after the new size. Frames are timed one by one, and
            // only the one in which it came is kept.
            const double begin = bench::ProcessorMilliseconds();
            played.Pass(1);
            if (hasSwapped) swaps.push_back(bench::ProcessorMilliseconds() - begin);
        }
        played.Pass(60);
    }
    std::ranges::sort(swaps);
    // The median: of 21 sorted times, index 10 has ten on either side, so a single slow turn
    // hardly counts.
    bench::Report("hud.turn_ms", swaps[swaps.size() / 2], "ms");
}

// The rankings with as many players as they take: while they come, and while they run past.
void ScrollRankings() {
    const TempFolder user;
    {
        OnlineGame online(user.path, {});
        // The players are there before the game starts to ask. Names run from none to 199 letters,
        // so rows differ in width, and the ratings differ, so no two of these share one.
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
        // Takes new Frames at each call, so the slowest frame while the rows come doesn't show up
        // in the scrolling figure.
        const auto slowest = [&] {
            bench::Frames frames(online.stage);
            frames.Run(120);
            return frames.Slowest();
        };
        bench::Report("hud.rankings_coming_ms", slowest(), "ms");
        // Sets the list moving just before the second 120 frames, which then see the rows run
        // past.
        engine::Hand::Find("TopPanel/List")->Get<ui::InfiniteScroll>()->MoveToEnd();
        bench::Report("hud.rankings_scroll_ms", slowest(), "ms");
    }
}

void RunHud() {
    TurnLevel();
    ScrollRankings();
}

const bench::Group hud{"hud", RunHud, bench::Log::Off};

}  // namespace
