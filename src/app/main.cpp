#include <chrono>
#include <cstdio>
#include <exception>
#include <fstream>
#include <string>
#include <thread>

#include "app/GameHost.h"
#include "app/Options.h"
#include "base/Log.h"
#include "engine/Stage.h"

namespace {

using namespace app;

int Play(const Options& options) {
    engine::Stage stage(
        {.title = "Zembrel", .width = options.width, .height = options.height, .hidden = options.headless});
    GameHost game(
        {.content = ShippedContent(), .user = UserPlace(), .silent = options.headless, .firstLevel = options.level});
    auto run = [&] {
        if (options.headless)
            stage.Run(1 / 60.f);
        else
            stage.Run();
    };
    // What is read from the disk takes real time, whatever the clock of the frames says.
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (options.headless && !game.IsPlaying()) {
        if (std::chrono::steady_clock::now() > latest) throw std::runtime_error("no level came up; see above");
        run();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    for (int frame = 0; !stage.frame.HasQuit() && (options.frames == 0 || frame < options.frames); ++frame) run();
    if (!options.shot.empty()) {
        std::ofstream file(options.shot, std::ios::binary);
        file << stage.window.Screenshot().Png();
        if (!file.flush()) throw std::runtime_error("can't write " + options.shot);
    }
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    auto console = logs::ToConsole();
    try {
        auto options = app::ReadOptions({arguments + 1, arguments + count});
        if (options) return Play(*options);
        std::fputs(app::Help, stdout);
        return 0;
    } catch (const app::OptionError& error) {
        std::fprintf(stderr, "%s\n%s", error.what(), app::Help);
        return 2;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Zembrel can't run: %s\n", error.what());
        return 1;
    }
}
