// Each step of the tutorial, played by the finger that does what its hand shows.
#include <fmt/core.h>

#include "Shots.h"
#include "base/Text.h"
#include "tutorial/Walker.h"

namespace {

void ShootSteps(const std::filesystem::path& folder, const shots::Group::Arguments& names) {
    const int wanted = names.empty() ? 0 : text::ToNumber<int>(names[0]).value_or(0);
    for (const auto& screen : shots::Screens) {
        shots::Album album(folder, "tutorial-" + std::string(screen.name));
        std::filesystem::remove_all(folder / "user");
        tutorial::Walker walker(folder / "user", screen.width, screen.height);
        for (const auto& head : tutorial::Walker::Heads()) {
            const auto chain = game::library::TutorialStepLibrary::Instance()->EnumerateChainedItems(head);
            if (wanted != 0 && std::ranges::none_of(chain, [=](auto& step) { return step->id == wanted; })) continue;
            for (const auto& visit : walker.Walk(head, [&](int id) { album.Shoot(walker.stage, std::to_string(id)); }))
                fmt::print("{:>3} {}: {}, {}\n", visit.id, visit.target, visit.isReached ? "reached" : "NOT REACHED",
                           visit.isDone ? "done" : "NOT DONE");
            if (!tutorial::Walker::IsClosed(head)) fmt::print("{:>3} WILL COME AGAIN\n", head->id);
        }
    }
}

const shots::Group tutorialPictures{"tutorial", "[STEP]", ShootSteps};

}  // namespace
