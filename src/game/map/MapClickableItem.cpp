/*
 * Tells a tap from a scroll on nodes and statues. A press notes the camera's count of drag moves,
 * which all items share, and a click passes only if that count hasn't changed since.
 */
#include "game/map/MapClickableItem.h"

#include "core/Juggler.h"
#include "engine/canvas/BoxCollider.h"
#include "game/map/MapScene.h"

namespace game::map {

static CameraController& Camera() { return MapScene::Instance()->CameraController(); }

void MapClickableItem::Lock(bool locked) {
    // Switches colliders alone, so a locked item stays in sight.
    for (engine::BoxCollider* collider : object.GetAllInChildren<engine::BoxCollider>()) collider->SetEnabled(!locked);
}

void MapClickableItem::OnPointerClick(const engine::PointerEvent&) {
    // Pressed at 7 moves and released at 8, it is no tap.
    if (Camera().pillowDragMoves == _movesBefore) OnClick();
}

void MapClickableItem::OnMayDrag(const engine::PointerEvent&) { _movesBefore = Camera().pillowDragMoves; }
void MapClickableItem::OnDrag(const engine::PointerEvent&) {  // also after another finger has ended its own
    Camera().isPillowDragging = true;
    ++Camera().pillowDragMoves;
}
void MapClickableItem::OnEndDrag(const engine::PointerEvent&) {  // after the last of the way
    core::Juggler::InvokeAfterWaitFrame(
        this, [] { Camera().isPillowDragging = false; }, 0);
}

}  // namespace game::map
