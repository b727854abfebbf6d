// A device that is turned during a level: the frame in which the panels of one form give way to those of the other.
#include <algorithm>
#include <filesystem>
#include <vector>

#include "Bench.h"
#include "Places.h"
#include "app/session/Session.h"
#include "engine/Stage.h"
#include "level/LevelFile.h"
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

const bench::Group hud{"hud", TurnLevel, bench::Log::Off};

}  // namespace
