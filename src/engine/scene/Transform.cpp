/*
 * Holds an object's position, rotation and scale relative to its parent, and works out world
 * values from them by climbing the parents. Setters store a value and call MarkMoved; the matrix
 * is only computed again when ToWorld is next asked. A placement, if there is one, has its say in
 * the position: it is resolved before reading and told of moves.
 */
#include "engine/scene/Transform.h"

#include <numbers>

#include "engine/scene/Fields.h"

namespace engine {

static Vec2 Turned(Vec2 v, float degrees) {
    if (degrees == 0) return v;
    const float angle = degrees * std::numbers::pi_v<float> / 180, c = std::cos(angle), s = std::sin(angle);
    // Turning (1, 0) by 90 degrees gives (0, 1).
    return {c * v.x - s * v.y, s * v.x + c * v.y};
}

// A scale of zero can't be undone; the value stays as it is instead of becoming infinite.
static float Divided(float value, float by) { return by == 0 ? value : value / by; }

Transform* Transform::Parent() const { return _object.Parent() ? &_object.Parent()->transform : nullptr; }

Vec3 Transform::Position() const {
    if (_placement) _placement->Resolve();
    return _position;
}

void Transform::SetPosition(Vec3 position) {
    if (_placement) _placement->Move(position.xy());
    _position = position;
    MarkMoved();
}

// Sets x and y without calling the placement's Move, and keeps the depth.
void Transform::Place(Vec2 position) {
    _position = {position, _position.z};
    MarkMoved();
}

void Transform::SetRotation(float degrees) {
    _rotation = degrees;
    MarkMoved();
}

void Transform::SetScale(Vec3 scale) {
    _scale = scale;
    MarkMoved();
}

void Transform::Fields(FieldList& list) {
    if (!_placement) list.All("position", _position);
    list.All("rotation, scale", _rotation, _scale);
}

void Transform::SetPlacement(Placement* placement) {
    _placement = placement;
    MarkMoved();
}

void Transform::MarkMoved() {
    // Whatever is below a moved transform is marked already, because ToWorld clears a parent's
    // flag before the child's. So the walk can stop here.
    if (_moved) return;
    _moved = true;
    for (Object* child : _object.Children()) child->transform.MarkMoved();
}

const Affine& Transform::ToWorld() const {
    if (!_moved) return _toWorld;
    const Vec3 position = Position();
    // The images of the two axes: scale (2, 1) turned by 90 degrees gives x = (0, 2) and y = (-1,
    // 0).
    const Vec2 x = Turned({_scale.x, 0}, _rotation), y = Turned({0, _scale.y}, _rotation);
    _toWorld = {x.x, x.y, y.x, y.y, position.x, position.y};
    _worldDepth = position.z;
    if (const Transform* parent = Parent()) {
        // The parent's ToWorld must run first, as it also refreshes the `_worldDepth` added next.
        _toWorld = parent->ToWorld() * _toWorld;
        _worldDepth += parent->_worldDepth;
    }
    _moved = false;
    return _toWorld;
}

Vec3 Transform::WorldPosition() const {
    const Affine& toWorld = ToWorld();
    return {toWorld.tx, toWorld.ty, _worldDepth};
}

void Transform::SetWorldPosition(Vec3 position) {
    if (const Transform* parent = Parent())
        position = {parent->WorldToLocal(position.xy()), position.z - parent->WorldPosition().z};
    SetPosition(position);
}

Vec3 Transform::WorldScale() const {
    const Transform* parent = Parent();
    if (!parent) return _scale;
    const Vec3 scale = parent->WorldScale();
    return {scale.x * _scale.x, scale.y * _scale.y, scale.z * _scale.z};
}

void Transform::SetWorldScale(Vec3 scale) {
    if (const Transform* parent = Parent()) {
        const Vec3 by = parent->WorldScale();
        scale = {Divided(scale.x, by.x), Divided(scale.y, by.y), Divided(scale.z, by.z)};
    }
    SetScale(scale);
}

float Transform::TurnBelow() const {
    const Vec3 scale = WorldScale();
    // An odd number of mirrored axes makes turns below run backwards.
    return scale.x * scale.y < 0 ? -1 : 1;
}

float Transform::WorldRotation() const {
    const Transform* parent = Parent();
    // Below a parent turned by 30 and mirrored in x, a rotation of 10 gives 20. SetWorldRotation
    // goes back: (20 - 30) * -1 = 10.
    return parent ? parent->WorldRotation() + parent->TurnBelow() * _rotation : _rotation;
}

void Transform::SetWorldRotation(float degrees) {
    if (const Transform* parent = Parent()) degrees = (degrees - parent->WorldRotation()) * parent->TurnBelow();
    SetRotation(degrees);
}

Vec2 Transform::WorldToLocal(Vec2 point) const {
    // Undoes ToWorld from the top down: ancestors first, then position, rotation and scale. At
    // position 10 with scale 2, x = 14 becomes 2.
    if (const Transform* parent = Parent()) point = parent->WorldToLocal(point);
    point = Turned(point - Position().xy(), -_rotation);
    return {Divided(point.x, _scale.x), Divided(point.y, _scale.y)};
}

}  // namespace engine
