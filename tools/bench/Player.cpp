// What a frame waits for when it saves a player who has come to level 1000.

#include "game/player/Player.h"
#include "Bench.h"
#include "TempFolder.h"
#include "engine/device/Settings.h"
#include "game/player/document/PlayerData.h"
#include "game/player/storage/GamePrefsStorage.h"

namespace {

void RunPlayer() {
    const TempFolder user;
    engine::Settings settings(engine::Folder(user.path));
    game::player::GamePrefsStorage storage;
    game::player::Player player(storage);
    // A reference, so the loop fills the player's own document, which is then measured and saved.
    auto& levels = player.GetData().levels;
    for (uint32_t level = 1; level <= 1000; ++level) {
        // Stars go round as 2, 3, 1 and the second number below as 2 to 7 and then 1, so the
        // entries differ from level to level.
        levels.stars.push_back(1 + level % 3);
        levels.playingLevels.push_back({level, 1 + level % 7});
    }
    // A kB is 1000 bytes of the JSON text here.
    bench::Report("player.document_kb", static_cast<double>(ToJson(player.GetData()).size()) / 1000, "kB");
    bench::Report("player.save_ms", bench::BestTime(20, [&] { player.SavePlayerDataToLocal(); }), "ms");
}

const bench::Group player{"player", RunPlayer};

}  // namespace
