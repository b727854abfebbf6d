// Each step of the tutorial, played by the finger that does what its hand shows.
#include <fmt/core.h>

#include "Places.h"
#include "Shots.h"
#include "base/File.h"
#include "base/Text.h"
#include "tutorial/Walker.h"

namespace {

// As the table's file has them: the library isn't there before the game is.
std::vector<std::string> KnownSteps() {
    std::vector<std::string> ids;
    for (auto& step : FromJson<std::vector<game::library::BaseLibItem>>(
             ReadFile(SourceDir() + "/content/library/tutorialStep.json")))
        ids.push_back(std::to_string(step.id));
    return ids;
}

void ShootSteps(const std::filesystem::path& folder, const shots::Group::Arguments& names) {
    // Comes before the number is read: only an id written just as the table has it passes, so
    // `value()` below finds a number. Without a name `wanted` is 0, which stands for the whole
    // tutorial.
    shots::CheckNames(names, KnownSteps());
    const int wanted = names.empty() ? 0 : text::ToNumber<int>(names[0]).value();
    for (const auto& screen : shots::Screens) {
        shots::Album album(folder, "tutorial-" + screen.name);
        // Each screen needs a player who hasn't done any step yet, so the folder is emptied before
        // the walker starts its game.
        std::filesystem::remove_all(folder / shots::User);
        tutorial::Walker walker(folder / shots::User, screen.width, screen.height, shots::Language());
        for (const auto& head : tutorial::Walker::Heads()) {
            const auto chain = game::library::TutorialStepLibrary::Instance()->EnumerateChainedItems(head);
            // Steps hang together in chains that are walked from their head. A wanted step in the
            // middle therefore brings its whole chain, with pictures of the other steps, too.
            if (wanted != 0 && std::ranges::none_of(chain, [=](auto& step) { return step->id == wanted; })) continue;
            // The pictures are taken during the walk, through the callback; the lines are printed
            // once the chain has ended.
            for (const auto& visit : walker.Walk(head, [&](int id) { album.Shoot(walker.stage, std::to_string(id)); }))
                fmt::print("{:>3} {}: {}, {}\n", visit.id, visit.target, visit.isReached ? "reached" : "NOT REACHED",
                           visit.isDone ? "done" : "NOT DONE");
            if (!tutorial::Walker::IsClosed(head)) fmt::print("{:>3} WILL COME AGAIN\n", head->id);
        }
    }
}

const shots::Group tutorialPictures{"tutorial", "[STEP]", ShootSteps};

}  // namespace
