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
        std::filesystem::path user;     // where the game keeps its player
        std::filesystem::path tables;   // a document with tables; those of the game if there is none
        std::optional<int64_t> time;    // at which it begins, in Unix time; now, or when the player was last changed
        std::string adverts = "watch";  // how they end: watch, skip, fail or silent
    };
    explicit Game(const Setup& setup);

    void Start();     // the game's start; the one that runs ends first
    Json Document();  // of the player who runs, or the one that is kept
    void RunFrame();  // its end saves what has changed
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
