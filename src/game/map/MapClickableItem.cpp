#include "game/map/MapClickableItem.h"

#include "core/Juggler.h"
#include "engine/canvas/BoxCollider.h"
#include "game/map/MapScene.h"

namespace game::map {

static bool& IsDragging() { return MapScene::Instance()->CameraController().isPillowDragging; }

void MapClickableItem::Lock(bool locked) {
    for (engine::BoxCollider* collider : object.GetAllInChildren<engine::BoxCollider>()) collider->SetEnabled(!locked);
}

void MapClickableItem::OnPointerClick(const engine::PointerEvent&) {
    if (!IsDragging()) OnClick();
}

void MapClickableItem::OnBeginDrag(const engine::PointerEvent&) { IsDragging() = true; }
void MapClickableItem::OnEndDrag(const engine::PointerEvent&) {  // after the click, and the last of the way
    core::Juggler::InvokeAfterWaitFrame(
        this, [] { IsDragging() = false; }, 0);
}

}  // namespace game::map
