#pragma once
#include "TempFolder.h"
#include "core/Hub.h"
#include "core/process/Process.h"
#include "engine/device/Settings.h"
#include "game/library/TestLibrary.h"
#include "game/player/Player.h"
#include "game/player/storage/GamePrefsStorage.h"

// A player on a device of its own, from the game's start on; a second one in the same folder is its next start.
struct PlayerRun {
    using Sync = std::function<void(game::player::Player&)>;  // what a server does before the areas are set up
    explicit PlayerRun(const std::filesystem::path& folder, std::string_view tables = "{}", const Sync& sync = {},
                       std::function<game::player::Areas()> makeFurtherAreas = {})
        : settings(engine::Folder(folder)), library(tables), player(storage, std::move(makeFurtherAreas)) {
        player.CreateInitProcess()->Execute();
        if (sync) sync(player);
        player.CreateFinalizationProcess()->Execute();
    }

    Hub hub;
    engine::Settings settings;
    TestLibrary library;
    game::player::GamePrefsStorage storage;
    game::player::Player player;
};
