#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "core/Juggler.h"
#include "game/library/ControlLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/map/MapScene.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "game/shared/ITutorial.h"
#include "ui/windows/screen/ComicsOverlay.h"

namespace app::popups {

using game::library::LevelLibrary, game::library::ZoneLibrary;

static void AwaitEndOfComic(MapPopups& popups, core::Action onDone) {
    if (!ui::IsScreenCovered()) return onDone();
    core::Juggler::Invoke(
        0.2f, popups.WhileOnMap([&popups, onDone = std::move(onDone)] { AwaitEndOfComic(popups, onDone); }));
}

// The tables have grown since the player was here, the game ended before the comic of a new place, or the map came up
// there at once, for whoever had been elsewhere: whoever is there now sees it. Else the map leads there by itself.
void ShowNewPlace(MapPopups& popups, core::Action onDone) {
    game::player::Player& player = *game::player::Player::Instance();
    const int last = player.LastEnabledPlayerLevel(),
              limit = game::library::ControlLibrary::Instance()->Client()->lastLevel;
    if (last >= limit) return onDone();
    const int level = last > 0 ? player.Levels()->CurrentLevelId() : 0;
    const auto zone = level ? ZoneLibrary::Instance()->GetZoneByLevel(level) : nullptr;
    const auto first =
        zone ? LevelLibrary::Instance()->GetItem(ZoneLibrary::Instance()->GetMinLevelInZone(*zone)) : nullptr;
    const bool isNew = first && first->pointId == last + 1;
    auto& map = *game::map::MapScene::Instance();
    if (isNew && (map.CurrentZone().id != zone->id || map.Comics().IsExpected())) return onDone();
    player.SetLastEnabledPlayerLevel(limit);
    if (!isNew || game::shared::ITutorial::Instance().IsPlaying()) return onDone();
    ui::ShowComicsOverlay(zone->id, ui::ComicsOverlay::EComicsType::NewZone, {});
    AwaitEndOfComic(popups, std::move(onDone));
}

}  // namespace app::popups
