// The developers' tools, each opened by touch.
#include <algorithm>

#include "Shots.h"
#include "devtools/Walker.h"
#include "devtools/hud/Tool.h"

namespace {

void ShootTools(const std::filesystem::path& folder, const shots::Group::Arguments& names) {
    std::vector<std::string> known;
    for (const devtools::Tool& tool : devtools::AllTools()) known.push_back(tool.name);
    // Checks the names against the tools that exist before any folder is emptied.
    shots::CheckNames(names, known);
    for (const shots::Screen& screen : shots::Screens) {
        // All screens use the same user folder, so it is emptied for each to start afresh.
        std::filesystem::remove_all(folder / shots::User);
        shots::Album album(folder, "devtools-" + screen.name);
        devwalk::Walker walker(folder / shots::User, {screen.name, 2 * screen.width, 2 * screen.height});
        album.Shoot(walker.player.stage, "closed");
        // The walk isn't told the names: it goes on as usual, and tools that weren't asked for
        // just get no picture.
        walker.Walk([&](const std::string& tool) {
            if (names.empty() || std::ranges::count(names, tool)) album.Shoot(walker.player.stage, tool);
        });
    }
}

const shots::Group devtoolsPictures{"devtools", "[TOOL...]", ShootTools};

}  // namespace
