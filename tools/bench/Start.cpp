// From the program's first line to its first picture, and to the moment in which the player may go.
#include "Places.h"
#include "app/session/Session.h"
#include "bench/Bench.h"
#include "engine/Hand.h"
#include "engine/Stage.h"

namespace {

void Start() {
    const auto folder = std::filesystem::temp_directory_path() / "zembrel-bench-start";
    std::filesystem::remove_all(folder);
    for (const bool isFirst : {true, false}) {  // the first one unpacks the tables, and shaders are made anew
        const auto begin = std::chrono::steady_clock::now();
        auto passed = [&] {
            return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
        };
        engine::Stage stage({.width = 540, .height = 960, .hidden = true});
        const app::Session game({.content = BuildDir() + "/content", .user = folder, .silent = true, .locale = "en"},
                                {});
        while (!engine::Hand::Find("WelcomeScreen")) stage.Run();
        stage.Run();
        stage.window.Screenshot();
        const double picture = passed();
        while (!engine::Hand::Find("PlayBtn")) stage.Run();
        if (isFirst) continue;
        bench::Report("start.first_picture_ms", picture, "ms");
        bench::Report("start.play_ms", passed(), "ms");
    }
    std::filesystem::remove_all(folder);
}

const bench::Group start{"start", Start, bench::Log::Off};

}  // namespace
