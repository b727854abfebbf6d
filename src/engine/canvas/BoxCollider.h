#pragma once
#include "engine/draw/Camera.h"
#include "engine/scene/Object.h"

namespace engine {

// Lets pointers find an object of the world, such as a place on a map.
class BoxCollider : public Component {
public:
    Vec3 Center() const { return _center; }  // the box's middle, seen from its object
    void SetCenter(Vec3 center) { _center = center; }
    Vec3 Size() const { return _size; }
    void SetSize(Vec3 size) { _size = size; }

    void Fields(FieldList& list) override;

    // The topmost collider that a camera shows at a point of the screen; null if there is none.
    static BoxCollider* At(const Camera& camera, Vec2 screenPoint);

protected:
    void Enabled() override;
    void Disabled() override;

private:
    bool Contains(Vec2 worldPoint) const;

    Vec3 _center, _size{1, 1, 1};
};

// Beside a camera: pointers find the colliders that it shows, where no canvas lies above them.
class PointerRaycaster : public Component {
public:
    static BoxCollider* Find(Vec2 screenPoint);
    static const Camera* CameraOf(const Object& object);  // a camera that shows the object, or null

protected:
    void Enabled() override;
    void Disabled() override;
};

}  // namespace engine
