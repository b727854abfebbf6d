// From the program's first line to its first picture, and to the moment in which the player may go.
#include "Bench.h"
#include "TempFolder.h"
#include "online/OnlineGame.h"

namespace {

void Start() {
    const TempFolder folder;
    for (const bool isFirst : {true, false}) {  // the first one unpacks the tables, and shaders are made anew
        const auto begin = std::chrono::steady_clock::now();
        auto passed = [&] {
            return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
        };
        HiddenGame begun(folder.path, {}, {.first = {}});
        engine::Stage& stage = begun.stage;
        while (!engine::Hand::Find("WelcomeScreen")) stage.Run();
        stage.Run();
        stage.window.Screenshot();
        const double picture = passed();
        while (!engine::Hand::Find("PlayBtn")) stage.Run();
        if (isFirst) continue;
        bench::Report("start.first_picture_ms", picture, "ms");
        bench::Report("start.play_ms", passed(), "ms");
    }
}

const bench::Group start{"start", Start, bench::Log::Off};

}  // namespace
