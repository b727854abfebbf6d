#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "core/Juggler.h"
#include "game/library/ControlLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/map/MapScene.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "game/shared/ITutorial.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/screen/ComicsOverlay.h"

namespace app::popups {

using game::library::LevelLibrary, game::library::ZoneLibrary;

static void AwaitEndOfComic(MapPopups& popups, core::Action onDone) {
    if (!ui::IsScreenCovered() && !ui::WindowManager::Instance()->HasOpenedWindows()) return onDone();
    core::Juggler::Invoke(
        0.2f, popups.WhileOnMap([&popups, onDone = std::move(onDone)] { AwaitEndOfComic(popups, onDone); }));
}

// The one that the player has come to and not seen the comic of; null: there is none.
static game::library::Row<game::library::ZoneLibItem> NewPlace() {
    const int last = game::player::Player::Instance()->LastEnabledPlayerLevel();
    const int level = last > 0 ? game::player::Player::Instance()->Levels()->CurrentLevelId() : 0;
    const auto zone = level ? ZoneLibrary::Instance()->GetZoneByLevel(level) : nullptr;
    const auto first =
        zone ? LevelLibrary::Instance()->GetItem(ZoneLibrary::Instance()->GetMinLevelInZone(*zone)) : nullptr;
    return first && first->pointId == last + 1 ? zone : nullptr;
}

bool IsMapAtNewPlace() {
    const auto place = NewPlace();
    return place && game::map::MapScene::Instance()->CurrentZone().id == place->id;
}

// The tables have grown since the player was here, the game ended before the comic of a new place, or the map came up
// there at once, for whoever had been elsewhere: whoever is there now sees it. Else the map leads there by itself.
void ShowNewPlace(MapPopups& popups, core::Action onDone) {
    game::player::Player& player = *game::player::Player::Instance();
    const int limit = game::library::ControlLibrary::Instance()->Client()->lastLevel;
    if (player.LastEnabledPlayerLevel() >= limit) return onDone();
    const auto place = NewPlace();
    if (place && !IsMapAtNewPlace()) return onDone();
    player.SetLastEnabledPlayerLevel(limit);
    if (!place || game::shared::ITutorial::Instance().IsPlaying()) return onDone();
    game::map::MapScene::Instance()->Comics() = {};  // one that has waited for the player's return is this one
    ui::ShowComicsOverlay(place->id, ui::ComicsOverlay::EComicsType::NewZone, {});
    AwaitEndOfComic(popups, std::move(onDone));
}

}  // namespace app::popups
