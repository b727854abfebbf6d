/*
 * Makes the player touch a level's node or a statue on the map. MapItemController does the common
 * work: it finds the item through the subclass's Find, locks the rest of the map while it tracks
 * the click, and unlocks it when destroyed.
 */
#include "game/tutorial/objects/MapControllers.h"

#include <stdexcept>

#include "game/map/MapScene.h"

namespace game::tutorial {

using map::MapScene;

bool MapItemController::IsReadyForInteraction() {
    const MapScene* scene = MapScene::Instance();
    if (!scene || !scene->IsActive()) return false;
    // Find uses MapScene unchecked, so it runs only after the test above. The scene is asked for
    // readiness last, since Find may just have set the camera moving.
    _item = Find();
    return _item && scene->IsReadyForInteraction();
}

// Its own reaction to the click comes first.
void MapItemController::StartActionTracking() {
    _hasLocked = true;
    MapScene::Instance()->LockItemsWithExcept(_item.Get());
    tracking += _item->OnClickEvent.Add([this] { ActionDoneEvent(); });
}

MapItemController::~MapItemController() {
    // Only a controller that has locked the map unlocks it; one destroyed before tracking leaves
    // the locks alone. The scene itself may be gone.
    if (MapScene* scene = MapScene::Instance(); scene && _hasLocked) scene->UnlockAllItems();
}

map::MapClickableItem* UsualLevelPillowOfMapController::Find() {
    MapScene& scene = *MapScene::Instance();
    map::Pillow* pillow = scene.GetUsualLevelPillow(Id());
    if (!pillow) throw std::runtime_error("this part of the map has no such level");
    // exchange gives the old value, so the camera is sent off at the first call only, though Find
    // runs on each readiness check.
    if (!std::exchange(_isInView, true)) scene.MoveCameraToPoint(pillow->Middle(), true);
    return pillow;
}

std::vector<ui::TutorialHiderHole> UsualLevelPillowOfMapController::EnumerateHolesForHider() {
    return {ui::TutorialHiderHole::FromMapObject(Item().Place(), 2, 1.25f, HoleType::Ring, 0, -2)};
}

map::MapClickableItem* StatueOfMapController::Find() {
    map::Statue* statue = MapScene::Instance()->GetStatue(Id());
    if (!statue) throw std::runtime_error("this part of the map has no such statue");
    return statue;
}

std::vector<ui::TutorialHiderHole> StatueOfMapController::EnumerateHolesForHider() {
    return {ui::TutorialHiderHole::FromMapObject(Item().Place(), 3, 3, HoleType::Ring, 0, 0)};
}

}  // namespace game::tutorial
