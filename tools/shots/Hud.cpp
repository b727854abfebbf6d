// The panels around map and level in each of their states, on screens of all shapes.
#include <algorithm>

#include "Shots.h"
#include "hud/States.h"

namespace {

void ShootPanels(const std::filesystem::path& folder, const shots::Group::Arguments& names) {
    for (const hud::Screen& screen : hud::Screens(1080)) {
        std::filesystem::remove_all(folder / "user");
        shots::Album album(folder, "hud-" + screen.name);
        hud::Player player(folder / "user", screen, "en");
        for (const hud::State& state : hud::States) {
            state.reach(player);
            if (names.empty() || std::ranges::count(names, state.name) > 0) album.Shoot(player.stage, state.name);
        }
    }
}

const shots::Group hudPictures{"hud", "[STATE...]", ShootPanels};

}  // namespace
