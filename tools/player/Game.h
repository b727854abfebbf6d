#pragma once
#include <filesystem>
#include <optional>

#include "core/Juggler.h"
#include "engine/device/OnlineStatus.h"
#include "engine/device/Settings.h"
#include "engine/motion/Frame.h"
#include "game/library/LibraryList.h"
#include "game/player/Player.h"
#include "game/player/storage/GamePrefsStorage.h"
#include "services/Outside.h"

// The player without the game around it, on a clock taken in hand.
class Game {
public:
    struct Setup {
        std::filesystem::path user;    // where the game keeps its player
        std::filesystem::path tables;  // a document with tables; those of the game if there is none
        // The Unix time at which the game begins; without it now, or when the player was last changed.
        std::optional<int64_t> time;
        std::string adverts = "watch";  // how adverts end: watch, skip, fail or silent
    };
    explicit Game(const Setup& setup);

    void Start();     // starts the game; one that runs ends first
    Json Document();  // the document of the running player, or the stored one
    void RunFrame();  // runs a frame, at whose end changes are saved
    void Wait(int64_t seconds);
    game::player::Player& Player() { return *_player; }

private:
    engine::Frame _frame;
    engine::UserFolder _files;
    engine::Settings _settings;
    engine::OnlineStatus _online;
    services::Outside _outside;
    game::library::LibraryList _tables;
    game::player::GamePrefsStorage _storage;
    std::unique_ptr<game::player::Player> _player;
};
