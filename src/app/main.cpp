#include <cstdio>
#include <exception>
#include <string>

#include "app/Options.h"
#include "app/session/Session.h"
#include "base/File.h"
#include "base/Log.h"
#include "engine/Stage.h"
#include "services/native/Omnidesk.h"

namespace {

using namespace app;

// There is nobody who could read what is wrong with a level, and go on with the map.
void WaitUntilPlaying(engine::Stage& stage, const Session& game) {
    stage.RunUntil([&] { return game.IsPlaying() || !game.WhyNoFirstLevel().empty(); });
    if (!game.IsPlaying()) throw std::runtime_error("the level can't be played: " + game.WhyNoFirstLevel());
}

// Two games would undo each other's progress.
void RefuseSecondGame() {
    const std::filesystem::path path = game::host::UserPlace();
    std::error_code failure;  // where nothing can be kept, nothing can be undone
    std::filesystem::create_directories(path, failure);
    // Whoever reads the player's login can play as them.
    std::filesystem::permissions(path, std::filesystem::perms::owner_all, failure);
    if (!TakeFolder(path))
        throw std::runtime_error(std::string("it is open already, perhaps minimised") +
                                 (FOR_PLAYERS ? "" : ". For a second player: ./play --as NAME"));
}

int Play(const Options& options) {
    RefuseSecondGame();
    engine::SetCourse(options.course);
    engine::Stage stage({.title = "Zembrel",
                         .width = options.width,
                         .height = options.height,
                         .hidden = options.headless,
                         .fillsScreen = !options.hasSize});
    if (!options.support.empty()) services::TWSupportHelper::Site = options.support;
    Session game({.content = game::host::ShippedContent(),
                  .user = game::host::UserPlace(),
                  .silent = options.headless,
                  .hasPlayer = !options.headless,
                  .server = options.server,
                  .isPlayersOwn = !options.headless && options.testAnswers.store.empty(),
                  .trusted = options.trust,
                  .libver = options.libver,
                  .testAnswers = options.testAnswers,
                  .printsPlugins = options.plugins},
                 options.level);
    const Subscriptions watching = UseAnalytics(options.analytics);
    if (options.headless) WaitUntilPlaying(stage, game);
    for (int frame = 0; !stage.frame.HasQuit() && (options.frames == 0 || frame < options.frames); ++frame) {
        options.headless ? stage.Run(1 / 60.f) : stage.Run();
        game.IsPlaying();  // throws what has kept the game from beginning
    }
    if (!options.shot.empty()) WriteFile(options.shot, stage.window.Screenshot().Png());
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    auto console = logs::ToConsole();
    if (FOR_PLAYERS) count = 1;  // what a desktop's launcher adds keeps nobody from playing
    try {
        auto options = app::ReadOptions({arguments + 1, arguments + count});
        if (options) return Play(*options);
        std::fputs(app::OptionsHelp().c_str(), stdout);
        return 0;
    } catch (const app::OptionError& error) {
        std::fprintf(stderr, "%s\n%s", error.what(), app::OptionsHelp().c_str());
        return 2;
    } catch (const std::exception& error) {
        const std::string message = fmt::format("Zembrel can't run: {}", error.what());
        std::fprintf(stderr, "%s\n", message.c_str());
        LeaveFolder();  // the message may stay open while the player tries again
        if (FOR_PLAYERS) engine::ShowMessage("Zembrel", message);
        return 1;
    }
}
