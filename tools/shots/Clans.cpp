// Two players in one clan, each in a game of its own.
#include "Shots.h"
#include "together/TwoPlayers.h"

namespace {

const shots::Group pictures{
    "clans", "", [](const auto& folder, const auto&) {
        std::optional<shots::Album> album;  // each process has one
        together::PlayInOneClan(folder / "user", [&](const std::string& player, const auto& stage, const auto& title) {
            if (!album) album.emplace(folder, "clans-" + player);
            album->Shoot(stage, title);
            if (title == "got one") album.reset();  // that process ends at once
        });
    }};

}  // namespace
