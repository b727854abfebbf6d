// What textures take on the graphics card while the game is played: on the map of each place, from its lower end to the
// upper one, and in a level that is begun there.

#include <algorithm>

#include "PlayedGame.h"
#include "engine/draw/TextureMemory.h"
#include "game/library/map/LevelLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"

namespace {

using game::map::MapScene;

// For a plain number of bytes, where bench::Megabytes works from a set of textures.
double Megabytes(size_t bytes) { return static_cast<double>(bytes) / (1 << 20); }

void Travel() {
    bench::PlayedGame played({.playsAtOnce = true});
    played.ReachMap();
    const auto& memory = engine::TextureMemory::Instance();
    const auto& zones = game::library::ZoneLibrary::Instance()->EnumerateItems();
    // Ten for each zone, so 12 zones give 120. It serves as the player's level and, further down,
    // as the index of the level to play.
    const auto last = static_cast<uint32_t>(zones.size()) * 10;
    game::player::Player::Instance()->SetLevel(last, 3);
    size_t most = 0;
    for (const auto& zone : zones) {
        // The map already shows one of the zones, which needs no change.
        if (zone->id != MapScene::Instance()->CurrentZone().id)
            MapScene::Instance()->ChangeZone(zone, MapScene::EChangeZoneType::Navigator, false);
        played.hand.WaitUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); }, 60);
        // 31 stops, 1.28 apart, from 0 up to 38.4. The wait comes before the reading, so that the
        // new place can bring its textures in. `most` is kept across zones.
        for (int i = 0; i <= 30; ++i) {
            MapScene::Instance()->CameraController().MoveCameraToPoint({0, static_cast<float>(i) * 1.28f}, true);
            played.hand.Wait();
            most = std::max(most, memory.Bytes());
        }
    }
    bench::Report("game.map_texture_mb", Megabytes(most), "MB");

    played.game.TryPlayCertainLevel({.levelId = game::library::LevelLibrary::Instance()->LevelsByOrder()[last]->id});
    played.hand.WaitUntil([] { return engine::Hand::Find("StartLevelWindow") != nullptr; });
    // The window is found before it is tapped, with some time left in between.
    played.hand.Wait(1.5f);
    played.hand.Tap("StartLevelWindow/Play");
    played.hand.WaitUntil(
        [] {
            // There is no scene at first, so the pointer is checked before it is used. The level
            // counts as begun once it is loaded and its overlay is gone.
            auto* level = game::match3scene::Match3Scene::Instance();
            return level && level->LevelRoundIsLoaded() && !engine::Hand::Find("LevelStartOverlay");
        },
        60);
    played.hand.Wait(1);
    bench::Report("game.level_texture_mb", Megabytes(memory.Bytes()), "MB");
    // `most` knows only the readings at the stops; this is the peak that TextureMemory keeps
    // itself.
    bench::Report("game.peak_texture_mb", Megabytes(memory.Most()), "MB");
}

const bench::Group game{"game", Travel, bench::Log::Off};

}  // namespace
