// A step of the tutorial: the frame in which it appears, and what it takes while it waits for the player.
#include <climits>

#include "Bench.h"
#include "TempFolder.h"
#include "game/player/Player.h"
#include "game/player/progress/TutorialController.h"
#include "tutorial/Walker.h"

namespace {

using game::shared::TutorialTrigger;

void ShowSteps() {
    const TempFolder user;
    tutorial::Walker walker(user.path, 540, 960);
    auto& teacher = *game::tutorial::TutorialController::Instance();
    auto pass = [&] {
        for (int frame = 0; frame < 300; ++frame) walker.stage.Run(1 / 60.f);
    };
    // In the quietest of some passes: now and then the server answers.
    auto allocationsOf = [&] {
        long fewest = LONG_MAX;
        for (int i = 0; i < 8; ++i) {
            const long before = bench::Allocations();
            pass();
            fewest = std::min(fewest, bench::Allocations() - before);
        }
        return fewest;
    };
    walker.GoToMap();
    teacher.ForceAbortTutorialPlaying();
    pass();
    const long without = allocationsOf();

    double slowest = 0;
    for (int i = 0; i < 20; ++i) {
        teacher.ForceAbortTutorialPlaying();
        game::player::Player::Instance()->Tutorial()->ClearAllDataForDebug();
        walker.stage.Run(1 / 60.f);
        const double begin = bench::ProcessorMilliseconds();
        teacher.ActivateTrigger(TutorialTrigger::MapSceneEnteredWithProgress);
        walker.stage.Run(1 / 60.f);
        if (i > 0) slowest = std::max(slowest, bench::ProcessorMilliseconds() - begin);
    }
    bench::Report("tutorial.slowest_show_ms", slowest, "ms");
    pass();
    bench::Report("tutorial.wait_allocations", static_cast<double>(allocationsOf() - without) / 300, "a frame");
}

const bench::Group steps{"tutorial", ShowSteps, bench::Log::Off};

}  // namespace
