// The panels around map and level in each of their states, on screens of all shapes.
#include <algorithm>
#include <ranges>

#include "Shots.h"
#include "hud/States.h"

namespace {

void ShootPanels(const std::filesystem::path& folder, const shots::Group::Arguments& names) {
    std::vector<std::string> known;
    for (const hud::State& state : hud::States) known.emplace_back(state.name);
    shots::CheckNames(names, known);
    const auto isWanted = [&](const hud::State& state) {
        return names.empty() || std::ranges::count(names, state.name) > 0;
    };
    const auto end = std::ranges::find_if(hud::States | std::views::reverse, isWanted).base();
    for (const hud::Screen& screen : hud::Screens(1080)) {
        std::filesystem::remove_all(folder / "user");
        shots::Album album(folder, "hud-" + screen.name);
        hud::Player player(folder / "user", screen, "en");
        for (auto state = hud::States.begin(); state != end; ++state) {
            state->reach(player);
            if (isWanted(*state)) album.Shoot(player.stage, state->name);
        }
    }
}

const shots::Group hudPictures{"hud", "[STATE...]", ShootPanels};

}  // namespace
