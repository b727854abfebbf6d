// The developers' console when thousands of lines come at once, and their tree when nobody uses it.

#include "Places.h"
#include "PlayedGame.h"
#include "base/Log.h"
#include "devtools/hud/HUDAccess.h"
#include "devtools/hud/HUDDelegate.h"
#include "engine/device/Settings.h"
#include "engine/device/ShippedFiles.h"

namespace {

void RunConsole() {
    const TempFolder user;
    {
        engine::Stage stage({.width = 1080, .height = 1920, .hidden = true});
        const engine::ShippedFiles files(BuildDir() + "/content");
        engine::Settings settings{engine::Folder(user.path)};
        const auto frame = [&] { stage.Run(1 / 60.f); };
        // The first frames may do work that happens once, so they pass before one is counted. That
        // count, without the tools, is the base for the closed tree.
        for (int i = 0; i < 10; ++i) frame();
        const long before = bench::Allocations();
        frame();
        const long without = bench::Allocations() - before;

        devtools::HUDAccess access(false);
        access.OnAuthorized("admin");
        stage.RunUntil([] { return engine::Hand::Find("DevTools") != nullptr; });
        for (int i = 0; i < 10; ++i) frame();
        const long closed = bench::Allocations();
        frame();
        // Only what the tree adds: 15 allocations with the tools and 12 without would give 3.
        bench::Report("console.closed_tree_allocations", static_cast<double>(bench::Allocations() - closed - without),
                      "");

        devtools::HUDDelegate::Instance()->ForceNodeClick("Console");
        frame();
        const auto burst = [] {
            for (int i = 0; i < 5000; ++i) logs::Info("line {} of a burst, as long as most of them are", i);
        };
        bench::Frames frames(stage);
        // 20 bursts of 5,000 lines, with one figure for the slowest frame.
        for (int i = 0; i < 20; ++i) frames.RunAfter(burst);
        bench::Report("console.burst_ms", frames.Slowest(), "ms");
    }
}

// With the log off, main doesn't send it to the console, so the bursts aren't printed between the
// figures.
const bench::Group consoleBench{"console", RunConsole, bench::Log::Off};

}  // namespace
