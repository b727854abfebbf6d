#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Transform.h"

namespace engine {

// A named node of the scene tree with its components. Its parent owns it; whoever keeps it for later keeps a Ref.
// Only what hangs below World::Root() is active: a tree may be built in peace before it is adopted.
class Object {
public:
    explicit Object(std::string name) : name(std::move(name)) {}
    ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    std::string name, tag;
    int layer = -1;  // index into the layers that cameras name; -1: its parent's
    Transform transform{*this};
    Life life;

    Object* Parent() const { return _parent; }
    const std::vector<Object*>& Children() const { return _children; }
    Object& AddChild(std::string name);
    Object& Adopt(std::unique_ptr<Object> child);                 // takes the object in as the last child
    void SetParent(Object& parent, bool keepWorldPlace = false);  // makes this object the last child of that parent
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void BringToFront();                      // makes this object the last of its siblings: it is drawn above them
    bool IsBelow(const Object& other) const;  // whether this object stands below the other one, or is the same

    bool ActiveSelf() const { return _active; }
    bool Active() const;  // whether this object and all above it are switched on
    void SetActive(bool active);

    // The object at a path such as "A/B" below this one, also an inactive one.
    Object* Find(std::string_view path) const;

    // The first component that is a T, which may be a base class or an interface; null if there is none. Inactive
    // objects count too.
    template <class T>
    T* Get() const;
    template <class T>
    T* GetInParents() const;  // the first T on this object or the nearest one above
    template <class T>
    T* GetInChildren() const;  // the first T on this object or below it, parents first
    template <class T>
    std::vector<T*> GetAllInChildren() const;

    // Adds a component. Of kinds of which an object can only have one, it gives the one that is there.
    template <class T>
    T& Add() {
        if constexpr (requires { T::isOnlyOne; })
            if (T* there = Get<T>()) return *there;
        return static_cast<T&>(Add([]() -> std::unique_ptr<Component> { return std::make_unique<T>(); }));
    }
    Component& Add(const std::function<std::unique_ptr<Component>()>& make);
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }

    void Fields(FieldList& list);  // the fields that templates and clips can set

private:
    friend class Component;
    friend class World;
    friend void Destroy(Object* object);
    template <class F>
    void EachChild(F visit);
    void Link(Object& child);
    void Detach();
    void ChildrenChanged();
    void Sync();  // calls the hooks of this object and of all below it if it has become active or ceased to be
    void Bury();
    void EndLife();

    Object* _parent = nullptr;
    std::vector<Object*> _children;
    std::vector<std::unique_ptr<Component>> _components;
    int _treeOrder = 0;  // see World::TreeOrder
    bool _active = true;
    bool _awake = false;   // whether the object is active and its hooks have been told
    bool _ending = false;  // whether the object is being destroyed
};

// The object is gone at once for everybody: no longer a child, not found, not updated, every Ref to it reads as null.
// Its memory is freed at the end of the frame, so an object may destroy itself or its parent inside its own callback.
void Destroy(Object* object);

template <class T>
T* Object::Get() const {
    for (auto& component : _components)
        if (T* found = dynamic_cast<T*>(component.get())) return found;
    return nullptr;
}

template <class T>
T* Object::GetInParents() const {
    for (const Object* object = this; object; object = object->_parent)
        if (T* found = object->Get<T>()) return found;
    return nullptr;
}

template <class T>
T* Object::GetInChildren() const {
    if (T* found = Get<T>()) return found;
    for (Object* child : _children)
        if (T* found = child->GetInChildren<T>()) return found;
    return nullptr;
}

template <class T>
std::vector<T*> Object::GetAllInChildren() const {
    std::vector<T*> all;
    auto collect = [&all](const Object& object, auto& self) -> void {
        for (auto& component : object._components)
            if (T* found = dynamic_cast<T*>(component.get())) all.push_back(found);
        for (Object* child : object._children) self(*child, self);
    };
    collect(*this, collect);
    return all;
}

}  // namespace engine
