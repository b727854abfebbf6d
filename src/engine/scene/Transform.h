#pragma once
#include "engine/Math.h"

namespace engine {

class FieldList;
class Object;

// What places an object by other rules than its own position: a canvas rectangle. The transform asks it before it
// answers.
struct Placement {
    virtual void Resolve() = 0;            // calls Transform::Place when the place has changed
    virtual void Move(Vec2 position) = 0;  // what is to be done when somebody else moves the object
    virtual void ParentChanged() = 0;
    // Called when the children have changed: which ones there are, their order, or which are active.
    virtual void ChildrenChanged() = 0;

protected:
    ~Placement() = default;
};

// Where an object stands relative to its parent. Position, rotation and scale are separate values; world values are
// computed when they are read. Depths add up, whatever the scale. A scale may be 0: what divides by it takes 1.
class Transform {
public:
    explicit Transform(Object& object) : _object(object) {}
    Transform(const Transform&) = delete;
    Transform& operator=(const Transform&) = delete;

    Vec3 Position() const;
    void SetPosition(Vec3 position);
    float Rotation() const { return _rotation; }  // degrees, counter-clockwise
    void SetRotation(float degrees);
    Vec3 Scale() const { return _scale; }
    void SetScale(Vec3 scale);

    const Affine& ToWorld() const;
    Vec3 WorldPosition() const;
    void SetWorldPosition(Vec3 position);
    float WorldRotation() const;
    void SetWorldRotation(float degrees);
    Vec3 WorldScale() const;
    void SetWorldScale(Vec3 scale);
    Vec2 WorldToLocal(Vec2 point) const;

    void Fields(FieldList& list);  // the fields that templates and clips can set; whoever has set them calls MarkMoved

    void SetPlacement(Placement* placement);
    Placement* PlacedBy() const { return _placement; }
    void Place(Vec2 position);  // sets the position without asking the placement, which calls this itself
    void MarkMoved();           // this transform and all below compute their world values anew

private:
    Transform* Parent() const;
    float TurnBelow() const;  // 1, or -1 where a mirrored scale has all below turn the other way

    Object& _object;
    Placement* _placement = nullptr;
    Vec3 _position, _scale{1, 1, 1};
    float _rotation = 0;
    mutable Affine _toWorld;
    mutable float _worldDepth = 0;
    mutable bool _moved = true;  // whether the world values have to be computed anew; if so, then also for all below
};

}  // namespace engine
