#include "app/session/popups/Steps.h"
#include "game/library/ControlLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "game/shared/ITutorial.h"
#include "ui/windows/screen/ComicsOverlay.h"

namespace app::popups {

using game::library::ZoneLibrary;

// The tables have grown since the player was here: somebody who has waited for the next place sees its comic.
void ShowNewPlace(MapPopups&, core::Action onDone) {
    game::player::Player& player = *game::player::Player::Instance();
    const int last = player.LastEnabledPlayerLevel(),
              limit = game::library::ControlLibrary::Instance()->Client()->lastLevel;
    if (last >= limit) return onDone();
    player.SetLastEnabledPlayerLevel(limit);
    const int level = last > 0 ? player.Levels()->CurrentLevelId() : 0;
    const auto zone = level ? ZoneLibrary::Instance()->GetZoneByLevel(level) : nullptr;
    const bool isTaught = game::shared::ITutorial::Instance().IsPlaying();
    if (isTaught || !zone || ZoneLibrary::Instance()->GetMinLevelInZone(*zone) != level) return onDone();
    ui::ShowComicsOverlay(zone->id, ui::ComicsOverlay::EComicsType::NewZone, std::move(onDone));
}

}  // namespace app::popups
