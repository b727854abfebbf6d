#pragma once
#include <filesystem>
#include <memory>

#include "app/level/FirstLevel.h"

namespace app {

// The game without its window: the devices, the tables, the content, and what is played with them. Frames run outside.
class GameHost {
public:
    struct Places {
        std::filesystem::path content;  // what came with the game
        std::filesystem::path user;     // what it keeps
        bool silent = false;
        FirstLevel firstLevel = {};
    };
    explicit GameHost(const Places& places);
    ~GameHost();

    bool IsPlaying() const;  // a level is on the screen

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

std::filesystem::path ShippedContent();  // beside the program
std::filesystem::path UserPlace();

}  // namespace app
