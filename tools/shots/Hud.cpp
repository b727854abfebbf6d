// The panels around map and level in each of their states, on screens of all shapes; and those that no screen has yet.
#include <algorithm>

#include "Shots.h"
#include "hud/Spares.h"
#include "hud/States.h"
#include "windows/Sample.h"

namespace {

using Names = shots::Group::Arguments;

// No names at all means that everything is wanted.
bool IsWanted(const Names& names, const char* name) { return names.empty() || std::ranges::count(names, name) > 0; }

// States are reached one after another in a single game, each building on those before it. The end
// is therefore moved back to just behind the last wanted one: of A, B, C, D with only B wanted, A
// is reached without a picture, B is shot, and C and D are never reached.
void ShootStates(const std::filesystem::path& folder, const Names& names) {
    const auto isWanted = [&](const hud::State& state) { return IsWanted(names, state.name); };
    auto end = hud::States.end();
    while (end != hud::States.begin() && !isWanted(*std::prev(end))) --end;
    // Nothing here is wanted, for instance when only spare panels were named, so no folder is
    // emptied and no game started.
    if (end == hud::States.begin()) return;
    for (const hud::Screen& screen : hud::Screens(1080)) {
        std::filesystem::remove_all(folder / shots::User);
        shots::Album album(folder, "hud-" + screen.name);
        hud::Player player(folder / shots::User, screen, shots::Language());
        for (auto state = hud::States.begin(); state != end; ++state) {
            // Also done for states that get no picture, because later ones start from them.
            state->reach(player);
            if (isWanted(*state)) album.Shoot(player.stage, state->name);
        }
    }
}

void ShootSpares(const std::filesystem::path& folder, const Names& names) {
    const auto isWanted = [&](const hud::Spare& spare) { return IsWanted(names, spare.name); };
    // Returns before the folder is emptied and the ground set up, which would be wasted here.
    if (std::ranges::none_of(hud::Spares, isWanted)) return;
    std::filesystem::remove_all(folder / shots::User);
    // One ground serves both ways of holding the screen; it is turned, not built again.
    windows::Ground ground(folder / shots::User, shots::Language());
    for (const bool isUpright : {true, false}) {
        shots::Album album(folder, isUpright ? "upright" : "lying");
        ground.Hold(isUpright);
        for (const hud::Spare& spare : hud::Spares) {
            if (!isWanted(spare)) continue;
            engine::Object& shown = spare.show(spare.name);
            ground.hand.Wait(1);
            album.Shoot(ground.stage, spare.name);
            // Taken away at once, or it would still be there in the next panel's picture.
            hud::Remove(shown);
        }
    }
}

// A name may mean a state or a spare panel, so both lists are joined before checking. Each of the
// two functions then picks out its own and ignores the rest.
void ShootPanels(const std::filesystem::path& folder, const Names& names) {
    std::vector<std::string> known;
    for (const hud::State& state : hud::States) known.emplace_back(state.name);
    for (const hud::Spare& spare : hud::Spares) known.emplace_back(spare.name);
    shots::CheckNames(names, known);
    ShootStates(folder, names);
    ShootSpares(folder, names);
}

const shots::Group hudPictures{"hud", "[STATE | PANEL...]", ShootPanels};

}  // namespace
