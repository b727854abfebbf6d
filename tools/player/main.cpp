// Shows and changes what the game keeps of its player, for developers.
#include <fmt/core.h>

#include <algorithm>
#include <cstdio>

#include "base/File.h"
#include "base/Log.h"
#include "base/Text.h"
#include "player/Changes.h"
#include "player/Steps.h"

static constexpr const char* Help = R"(player FOLDER [OPTION ...] [STEP ...]

Without steps it prints the document that the game keeps in that folder, mostly ~/.local/share/zembrel. Steps go on from
there, on a clock of their own, and print what each changes; ./play goes on with what they leave.

options
  --time SECONDS          begins at that Unix time, if the player wasn't changed later
  --tables FILE           has these tables instead of the game's
  --adverts ANSWER        how adverts end: watch, skip, fail or silent
steps
)";

static void PrintLines(const std::string& text) {
    // Empty pieces, such as one after a closing newline, would otherwise print as bare indents.
    for (auto line : text::Split(text, '\n'))
        if (!line.empty()) fmt::print("  {}\n", line);
}

static void PrintStep(Game& game, std::string_view step) {
    fmt::print("{}\n", step);
    // Taken before the step. For "start" no player runs yet, so this is the stored document, and
    // the changes shown are those that starting makes.
    const Json before = game.Document();
    PrintLines(TakeStep(game, step));
    // Changes are saved at the end of a frame, so each step is followed by one, and the comparison
    // sees what that frame did too.
    game.RunFrame();
    PrintLines(Changes(before, game.Document()));
}

// The folder first, then options, then steps.
static void Run(const std::vector<std::string_view>& arguments) {
    Game::Setup setup{.user = arguments.at(0)};
    size_t next = 1;
    // Options come in pairs, hence the step of 2: with "--time 5 tv" next goes from 1 to 3 and
    // stops at "tv".
    for (; next < arguments.size() && arguments[next].starts_with("--"); next += 2) {
        if (next + 1 == arguments.size() || arguments[next + 1].starts_with("--"))
            throw Failure(fmt::format("{} wants a value", arguments[next]));
        // A value for --time that is no number falls through to the last branch, just as an
        // unknown option does.
        if (arguments[next] == "--tables")
            setup.tables = arguments[next + 1];
        else if (arguments[next] == "--adverts")
            setup.adverts = arguments[next + 1];
        else if (auto time = text::ToNumber<int>(arguments[next + 1]); time && arguments[next] == "--time")
            setup.time = *time;
        else
            throw Failure(fmt::format("what is {} {}? See --help", arguments[next], arguments[next + 1]));
    }
    // Looks through all steps before the first one runs, so a misplaced option fails before
    // anything is changed.
    for (size_t step = next; step < arguments.size(); ++step)
        if (arguments[step].starts_with("--")) throw Failure(fmt::format("{} comes before the steps", arguments[step]));
    // Printing only reads, and returns before TakeFolder, so it doesn't ask for the folder to be
    // free.
    if (next == arguments.size()) {
        engine::Settings settings{engine::Folder(setup.user)};
        const auto document = game::player::GamePrefsStorage().LoadSecure(game::player::Player::PLAYER_DATA_FIELD);
        if (!document.Data) throw Failure("there is no player that can be read");
        fmt::print("{}\n", Json::Parse(*document.Data).Write(true));
        return;
    }
    // Has to come before Game is made, since that already works on the folder.
    if (!TakeFolder(setup.user)) throw Failure("the game is open there, and would undo it: close it first");
    Game game(setup);
    // Always done first, so that the steps after it find a running player.
    PrintStep(game, "start");
    for (; next < arguments.size(); ++next) PrintStep(game, arguments[next]);
}

int main(int count, char** arguments) {
    if (count < 2 || std::count(arguments, arguments + count, std::string_view("--help")) > 0) {
        fmt::print("{}{}", Help, StepsHelp());
        // Help that was asked for is a success; a call without arguments gets the same text but
        // exits with 1.
        return count < 2;
    }
    // Kept in a variable so that it lasts through Run. What isn't plain information goes to
    // stderr, apart from the printed results.
    const auto log = logs::OnEntry().Add([](const logs::Entry& entry) {
        if (entry.kind != logs::Kind::Info) fmt::print(stderr, "{}\n", entry.text);
    });
    try {
        Run({arguments + 1, arguments + count});
        return 0;
    } catch (const std::exception& failure) {
        fmt::print(stderr, "{}\n", failure.what());
        return 1;
    }
}
