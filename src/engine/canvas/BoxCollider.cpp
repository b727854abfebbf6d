/*
 * Finds which box of the world lies under a point of the screen. Enabled colliders and raycasters
 * enter themselves in two shared lists and leave them when disabled; the lists hold bare pointers,
 * so that pairing has to be kept. PointerRaycaster::Find asks the camera beside each raycaster,
 * and BoxCollider::At picks the topmost box which that camera shows.
 */
#include "engine/canvas/BoxCollider.h"

#include <cmath>

#include "engine/scene/Fields.h"

namespace engine {

static std::vector<BoxCollider*>& RunningColliders() {
    static std::vector<BoxCollider*> list;
    return list;
}

static std::vector<PointerRaycaster*>& RunningRaycasters() {
    static std::vector<PointerRaycaster*> list;
    return list;
}

void BoxCollider::Enabled() { RunningColliders().push_back(this); }
void BoxCollider::Disabled() { std::erase(RunningColliders(), this); }

bool BoxCollider::Contains(Vec2 worldPoint) const {
    // Measured in the object's own space, so its turn and scale count; z doesn't. With a size of 1
    // a point less than 0.5 from the middle is inside, and one exactly on the edge is not.
    const Vec2 way = object.transform.WorldToLocal(worldPoint) - _center.xy();
    return std::abs(way.x) * 2 < _size.x && std::abs(way.y) * 2 < _size.y;
}

BoxCollider* BoxCollider::At(const Camera& camera, Vec2 screenPoint) {
    const Vec2 point = camera.ScreenToWorld(screenPoint);
    BoxCollider* top = nullptr;
    for (BoxCollider* collider : RunningColliders()) {
        // Of two boxes with equal drawing places, the one enabled first stays on top.
        const DrawingPlace place(collider->object);
        if (camera.Sees(place) && collider->Contains(point) && (!top || DrawingPlace(top->object) < place))
            top = collider;
    }
    return top;
}

void PointerRaycaster::Enabled() { RunningRaycasters().push_back(this); }
void PointerRaycaster::Disabled() { std::erase(RunningRaycasters(), this); }

BoxCollider* PointerRaycaster::Find(Vec2 screenPoint) {
    const Camera* seenBy = nullptr;
    BoxCollider* top = nullptr;
    for (PointerRaycaster* raycaster : RunningRaycasters()) {
        const auto* camera = raycaster->object.Get<Camera>();
        // A camera of lower order can't take the hit from a higher one, but seenBy is set only by
        // a hit: a high camera that finds nothing leaves a lower one's box standing. At equal
        // order the later raycaster wins.
        if (!camera || !camera->IsRunning() || (seenBy && camera->Order() < seenBy->Order())) continue;
        if (BoxCollider* found = BoxCollider::At(*camera, screenPoint)) {
            seenBy = camera;
            top = found;
        }
    }
    return top;
}

const Camera* PointerRaycaster::CameraOf(const Object& object) {
    // If several cameras show the object, the one whose raycaster was enabled first is returned.
    for (PointerRaycaster* raycaster : RunningRaycasters()) {
        const auto* camera = raycaster->object.Get<Camera>();
        if (camera && camera->Sees(DrawingPlace(object))) return camera;
    }
    return nullptr;
}

COMPONENT(BoxCollider, Component, _center, _size)
COMPONENT(PointerRaycaster)

}  // namespace engine
