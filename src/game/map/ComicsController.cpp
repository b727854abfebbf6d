#include "game/map/ComicsController.h"

#include "game/library/ControlLibrary.h"
#include "game/map/IMapGame.h"
#include "game/map/MapScene.h"

namespace game::map {

using library::ZoneLibrary;

// Neither an older level played again nor the last one of all opens anything.
bool ComicsController::FinishesZone(const library::LevelLibItem& level, const library::ZoneLibItem& zone) {
    return level.pointId + 1 >= IMapGame::Instance()->CurrentLevelOrder() &&
           ZoneLibrary::Instance()->GetItemByOrder(zone.order + 1) &&
           ZoneLibrary::Instance()->GetMaxLevelInZone(zone) == level.id &&
           level.pointId != library::ControlLibrary::Instance()->Client()->lastLevel;
}

void ComicsController::TryShowComics(const library::LevelLibItem& level) {
    const auto zone = ZoneLibrary::Instance()->GetZoneByLevel(level.id);
    // Meanwhile the player may have begun another level.
    if (zone && FinishesZone(level, *zone) && IMapGame::Instance()->IsMapBeingPlayed()) {
        if (zone->id == ZoneLibrary::Instance()->GetLastZoneOfMap(*zone)->id)
            MapScene::Instance()->NextMap(MapScene::EChangeZoneType::LastLevel);
        else
            IMapGame::Instance()->ShowNewZoneComics(*ZoneLibrary::Instance()->GetItemByOrder(zone->order + 1));
    }
    IMapGame::Instance()->SetComicsShowed(false);
}

}  // namespace game::map
