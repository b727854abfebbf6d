#include "game/map/MapClickableItem.h"

#include "core/Juggler.h"
#include "engine/Clock.h"
#include "engine/canvas/BoxCollider.h"
#include "game/map/MapScene.h"

namespace game::map {

static CameraController& Camera() { return MapScene::Instance()->CameraController(); }
static int Now() { return engine::Clock::Instance().Frame(); }

void MapClickableItem::Lock(bool locked) {
    for (engine::BoxCollider* collider : object.GetAllInChildren<engine::BoxCollider>()) collider->SetEnabled(!locked);
}

void MapClickableItem::OnPointerClick(const engine::PointerEvent&) {
    if (Camera().lastPillowDrag < _pressedIn) OnClick();
}

void MapClickableItem::OnMayDrag(const engine::PointerEvent&) { _pressedIn = Now(); }
void MapClickableItem::OnDrag(const engine::PointerEvent&) {  // also after another finger has ended its own
    Camera().isPillowDragging = true;
    Camera().lastPillowDrag = Now();
}
void MapClickableItem::OnEndDrag(const engine::PointerEvent&) {  // after the last of the way
    core::Juggler::InvokeAfterWaitFrame(
        this, [] { Camera().isPillowDragging = false; }, 0);
}

}  // namespace game::map
