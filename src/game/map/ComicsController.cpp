/*
 * Holds the move to the next zone back until it can be seen. Expect notes the zone that a won
 * level closes. TryShowComics then waits for open windows, moves on, or keeps the note for a later
 * call if the map isn't being played.
 */
#include "game/map/ComicsController.h"

#include "game/library/ControlLibrary.h"
#include "game/map/IMapGame.h"
#include "game/map/MapScene.h"
#include "ui/framework/WindowManager.h"

namespace game::map {

using library::ZoneLibrary;

// Neither an older level played again nor the last one of all opens anything.
bool ComicsController::FinishesZone(const library::LevelLibItem& level, const library::ZoneLibItem& zone) {
    // With level 21 to be won next, number 20 passes this (20 + 1 >= 21) and number 19 doesn't.
    return level.pointId + 1 >= IMapGame::Instance()->CurrentLevelOrder() &&
           ZoneLibrary::Instance()->GetItemByOrder(zone.order + 1) &&
           ZoneLibrary::Instance()->GetMaxLevelInZone(zone) == level.id &&
           level.pointId != library::ControlLibrary::Instance()->Client()->lastLevel;
}

// A level that closes no zone leaves an earlier note as it stands.
void ComicsController::Expect(const library::LevelLibItem& level) {
    const auto zone = ZoneLibrary::Instance()->GetZoneByLevel(level.id);
    if (zone && FinishesZone(level, *zone)) _finished = zone;
}

void ComicsController::TryShowComics() {
    _windows.reset();
    const bool isOnMap = IMapGame::Instance()->IsMapBeingPlayed();
    if (auto& windows = *ui::WindowManager::Instance(); _finished && isOnMap && windows.HasOpenedWindows()) {
        _windows = windows.OnAllWindowsClosedEvent.Add([this] { TryShowComics(); });
        return;
    }
    // The note is emptied before the comic opens, so a second call can't open the same zone again.
    if (const auto finished = isOnMap ? std::exchange(_finished, nullptr) : nullptr) ShowComics(*finished);
    IMapGame::Instance()->SetComicsShowed(false);
}

// Whoever has gone elsewhere meanwhile sees it on coming to the next part.
void ComicsController::ShowComics(const library::ZoneLibItem& finished) {
    if (MapScene::Instance()->CurrentZone().pictureMap != finished.pictureMap) return;
    // The row after it exists: FinishesZone has asked for it before the zone was noted.
    if (finished.id == ZoneLibrary::Instance()->GetLastZoneOfMap(finished)->id)
        MapScene::Instance()->NextMap(MapScene::EChangeZoneType::LastLevel);
    else
        IMapGame::Instance()->ShowNewZoneComics(*ZoneLibrary::Instance()->GetItemByOrder(finished.order + 1));
}

}  // namespace game::map
