/*
 * Keeps a tree of named objects and tells their components when they become active or cease to be.
 * Link and Detach change the lists, keeping a child's `_parent` and its parent's `_children` in
 * step. Adopting, moving and switching end in Sync, which compares what Active finds on the way up
 * with the remembered `_awake` and calls hooks only on a difference. Destroy cuts a tree out at
 * once, but leaves its memory to the World.
 */
#include "engine/scene/Object.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Guard.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"

namespace engine {

// Runs neither Sync nor Bury and doesn't touch the parent's list, so an object that has a parent
// must be detached before it is deleted.
Object::~Object() {
    for (Object* child : _children) delete child;
}

// Hooks may change the list while it is walked. Then it starts again: a visit that has nothing left to do is cheap.
template <class F>
void Object::EachChild(F visit) {
    for (size_t i = 0; i < _children.size();) {
        Object* child = _children[i];
        visit(*child);
        // If visiting A removes it from A, B, C, B now stands at 0, so the walk restarts there.
        // Sync and Bury can bear this, since both skip what they have already done.
        i = i < _children.size() && _children[i] == child ? i + 1 : 0;
    }
}

Object& Object::AddChild(std::string childName) { return Adopt(std::make_unique<Object>(std::move(childName))); }

Object& Object::Adopt(std::unique_ptr<Object> child) {
    Object& adopted = *child.release();
    // Linking comes before Sync, because Active climbs through `_parent` and would otherwise never
    // reach the awake root.
    Link(adopted);
    adopted.Sync();
    return adopted;
}

void Object::Link(Object& child) {
    _children.push_back(&child);
    child._parent = this;
    child.transform.MarkMoved();
    World::_treeChanged = true;
    if (auto* placement = child.transform.PlacedBy()) placement->ParentChanged();
    ChildrenChanged();
}

void Object::Detach() {
    if (!_parent) return;
    std::erase(_parent->_children, this);
    // The link is cleared before the old parent is told, so its placement sees both sides already
    // without this object.
    std::exchange(_parent, nullptr)->ChildrenChanged();
}

void Object::ChildrenChanged() {
    if (auto* placement = transform.PlacedBy()) placement->ChildrenChanged();
}

void Object::SetParent(Object& parent, bool keepWorldPlace) {
    if (&parent == _parent) return;
    if (parent.IsBelow(*this)) throw std::logic_error("an object can't be its own ancestor: " + name);
    // These are read before Detach, since world values are worked out through the parent.
    const Vec3 position = transform.WorldPosition(), scale = transform.WorldScale();
    const float rotation = transform.WorldRotation();
    Detach();
    parent.Link(*this);
    if (keepWorldPlace) {
        transform.SetWorldScale(scale);
        transform.SetWorldRotation(rotation);
        transform.SetWorldPosition(position);
    }
    // A move between two active parents leaves Active equal to `_awake`, so no hook runs.
    Sync();
}

int Object::SiblingIndex() const {
    if (!_parent) return 0;
    return static_cast<int>(std::ranges::find(_parent->_children, this) - _parent->_children.begin());
}

void Object::SetSiblingIndex(int index) {
    if (!_parent) return;
    auto& siblings = _parent->_children;
    auto from = siblings.begin() + SiblingIndex();
    auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    World::_treeChanged = true;
    // `to` is the final index. In A B C D, moving B to 3 gives A C D B, and moving D to 0 gives D
    // A B C; equal positions change nothing.
    from < to ? std::rotate(from, from + 1, to + 1) : std::rotate(to, from, from + 1);
    _parent->ChildrenChanged();
}

void Object::BringToFront() {
    if (_parent) SetSiblingIndex(static_cast<int>(_parent->_children.size()) - 1);
}

bool Object::IsBelow(const Object& other) const {
    const Object* object = this;
    while (object && object != &other) object = object->_parent;
    return object;
}

bool Object::Active() const {
    // At the top stands the world's root, always awake, or a tree that isn't in the world.
    const Object* object = this;
    while (object->_active && !object->_ending && object->_parent) object = object->_parent;
    // If the climb stopped early at something switched off or ending, a parent is still there and
    // the answer is false.
    return !object->_parent && object->_active && !object->_ending && object->_awake;
}

void Object::SetActive(bool active) {
    if (std::exchange(_active, active) != active && _parent) _parent->ChildrenChanged();
    Sync();
}

void Object::Sync() {
    const bool active = Active();
    if (_awake == active) return;
    // Set before the hooks run, so that a nested Sync compares with the new state. The loops go by
    // index because a hook may add components and make the vector move.
    _awake = active;
    // A hook may switch the object again: then that call has told everybody, and the rest here finds nothing to do.
    for (size_t i = 0; active && _awake && i < _components.size(); ++i) _components[i]->Create();
    for (size_t i = 0; i < _components.size(); ++i) _components[i]->Sync();
    EachChild([](Object& child) { child.Sync(); });
}

Component& Object::Add(const std::function<std::unique_ptr<Component>()>& make) {
    // The factory takes no arguments, so the owner is left here while it runs.
    Component::_nextOwner = this;
    Component& component = *_components.emplace_back(make());
    Component::_nextOwner = nullptr;
    if (_awake) {
        component.Create();
        component.Sync();
    }
    return component;
}

Object* Object::Find(std::string_view path) const {
    // For "A/B" the head is "A" and the rest "B". If the first A has no B, the next sibling called
    // A is tried too.
    size_t end = path.find('/');
    for (Object* child : _children)
        if (child->name == path.substr(0, end)) {
            if (end == path.npos) return child;
            if (Object* found = child->Find(path.substr(end + 1))) return found;
        }
    return nullptr;
}

void Object::Fields(FieldList& list) {
    list.All("name, tag, layer", name, tag, layer);
    list.Add("active", this, setBy<&Object::SetActive>);
    transform.Fields(list);
}

void Object::Bury() {
    // `_created` is cleared before the call, so each component is told at most once, and one that
    // was never created isn't told.
    for (size_t i = 0; i < _components.size(); ++i)
        if (std::exchange(_components[i]->_created, false)) Guarded([&] { _components[i]->Destroyed(); });
    EachChild([](Object& child) { child.Bury(); });
}

void Object::EndLife() {
    life.End();
    for (auto& component : _components) {
        component->life.End();
        component->listening.clear();
    }
    for (Object* child : _children) child->EndLife();
}

void Destroy(Object* object) {
    if (!object || object->_ending) return;
    // From here Active is false for the whole tree, so Sync puts it to sleep. Refs still work in
    // these hooks and in Bury; they read as null only after EndLife.
    object->_ending = true;
    object->Sync();
    object->Bury();
    object->Detach();
    object->EndLife();
    World::Instance()._destroyed.push_back(object);
}

}  // namespace engine
