/*
 * Turns the fingers' events into events of the node or statue below them. Taps and presses pass
 * through Tell, which drops them if something else lies on top.
 */
#include "game/map/MapInputManager.h"

#include "engine/canvas/BoxCollider.h"
#include "engine/canvas/Fingers.h"
#include "engine/canvas/Pointers.h"
#include "engine/scene/Fields.h"
#include "game/map/MapScene.h"

namespace game::map {

COMPONENT(MapInputManager)

static engine::BoxCollider* ItemBelow(const engine::Pointer& finger) {
    return engine::BoxCollider::At(MapScene::Instance()->MainCamera(), finger.position);
}

void MapInputManager::Created() {
    auto& fingers = engine::Fingers::Instance();
    listening += fingers.OnTap.Add([](const engine::Pointer& finger) { Tell(OnMapTap, finger); });
    listening += fingers.OnDown.Add([](const engine::Pointer& finger) { Tell(OnFingerDown, finger); });
    listening += fingers.OnUp.Add([](const engine::Pointer& finger) {
        // A release is told even if something covers the item, as Tell isn't asked here.
        if (ItemBelow(finger)) OnFingerUp();
    });
}

void MapInputManager::Tell(const Event<engine::Object&>& event, const engine::Pointer& finger) {
    const engine::BoxCollider* item = ItemBelow(finger);
    if (!item) return;
    const engine::Object* top = engine::Pointers::Find(finger.position);
    // Finding nothing on top counts as free; otherwise the topmost object must be the item itself.
    if (!top || top == &item->object) event(item->object);
}

}  // namespace game::map
