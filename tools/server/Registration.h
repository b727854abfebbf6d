#pragma once
#include <filesystem>
#include <thread>

namespace devserver {

// Of the games that begin in a folder without a player, one registers it. The others wait until it has, or has ended.
class Registration {
public:
    explicit Registration(const std::filesystem::path& folder);  // returns when a game may begin in that folder

private:
    std::jthread _watching;  // runs as long as this game keeps others waiting
};

}  // namespace devserver
