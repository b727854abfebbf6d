#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Life.h"
#include "engine/Math.h"

namespace engine {

class Component;
class Object;

// What places an object by other rules than its own position: a canvas rectangle. The transform asks it before it
// answers, and tells it when somebody moves the object.
struct Placement {
    virtual void Resolve() = 0;
    virtual void Moved() = 0;

protected:
    ~Placement() = default;
};

// Where an object stands relative to its parent. Position, rotation and scale are separate values; world values are
// computed when they are read.
class Transform {
public:
    explicit Transform(Object& object) : _object(object) {}

    Vec3 Position() const;
    void SetPosition(Vec3 position);
    float Rotation() const { return _rotation; }
    void SetRotation(float degrees);
    Vec3 Scale() const { return _scale; }  // may be 0: whatever divides by it takes 1 instead
    void SetScale(Vec3 scale);

    const Affine& ToWorld() const;
    float WorldDepth() const;
    Vec3 WorldPosition() const;
    void SetWorldPosition(Vec3 position);
    Vec2 WorldToLocal(Vec2 point) const;

    void SetPlacement(Placement* placement) { _placement = placement; }

private:
    friend class Object;
    void MarkMoved();  // this one and all below compute their world values anew

    Object& _object;
    Placement* _placement = nullptr;
    Vec3 _position, _scale{1, 1, 1};
    float _rotation = 0;
    mutable Affine _toWorld;
    mutable float _worldDepth = 0;
    mutable bool _moved = true;
};

// A named node of the scene tree with its components. The tree owns it; whoever keeps it for later keeps a Ref.
class Object {
public:
    explicit Object(std::string name = {}, Object* parent = nullptr);
    ~Object();

    std::string name, tag;
    int layer = 0;  // index into the layers that cameras name
    Transform transform{*this};
    Life life;

    Object* Parent() const { return _parent; }
    const std::vector<Object*>& Children() const { return _children; }
    void SetParent(Object* parent, bool keepWorldPlace = false);  // becomes the last child
    int SiblingIndex() const;
    void SetSiblingIndex(int index);

    bool ActiveSelf() const { return _active; }
    bool Active() const;  // with all its ancestors
    void SetActive(bool active);

    Object* Find(std::string_view path) const;  // "A/B": below this one, inactive ones too

    // The first component that is a T, which may be an interface; null if there is none. Inactive objects count.
    template <class T> T* Get() const;
    template <class T> T* GetInParents() const;   // here or above
    template <class T> T* GetInChildren() const;  // here or below, parents first
    template <class T> std::vector<T*> GetAllInChildren() const;
    template <class T> T& Add();
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }

private:
    Object* _parent = nullptr;
    std::vector<Object*> _children;
    std::vector<std::unique_ptr<Component>> _components;
    bool _active = true;
};

// Gone at once for everybody: no longer a child, not found, not updated, every Ref to it reads as null. The memory is
// freed at the end of the frame, so an object may destroy itself or its parent inside its own callback.
void Destroy(Object* object);

}  // namespace engine
