// Two players on one server, each in a game of its own.
#include "together/TwoPlayers.h"

#include "Shots.h"

namespace {

// Each process has an album; that of the second one ends at once after its last stage.
template <auto play>
void ShootBoth(const std::filesystem::path& folder, const char* name, const std::string& last) {
    std::filesystem::remove_all(folder / shots::User);
    std::optional<shots::Album> album;
    const auto shoot = [&](const std::string& player, const engine::Stage& stage, const std::string& title) {
        if (!album) album.emplace(folder, std::string(name) + "-" + player);
        album->Shoot(stage, title);
        if (title == last) album.reset();
    };
    play(folder / shots::User, shoot, shots::Language());
}

const shots::Group clans{"clans", "", [](const auto& folder, const auto&) {
                             ShootBoth<together::PlayInOneClan>(folder, "clans", "got one");
                         }};
const shots::Group faces{"faces", "", [](const auto& folder, const auto&) {
                             ShootBoth<together::ShowFaces>(folder, "faces", "sees the other's");
                         }};
const shots::Group friendship{"befriend", "", [](const auto& folder, const auto&) {
                                  ShootBoth<together::BecomeFriends>(folder, "befriend", "is alone");
                              }};

}  // namespace
