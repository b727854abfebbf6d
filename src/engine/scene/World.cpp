/*
 * Searches and numbers the tree of objects and calls the hooks of its components. Components wait
 * in _starting until RunStart moves them to _running, the list that the update steps walk;
 * RunLateUpdate then drops those with nothing more to be called for. Destroyed objects stay in
 * memory until FreeDestroyed, which first takes their components off both lists.
 */
#include "engine/scene/World.h"

#include "engine/Guard.h"

namespace engine {

World::World() { _root._awake = true; }

World::~World() {
    while (!_root._children.empty()) Destroy(_root._children.back());
    FreeDestroyed();
}

World& World::Instance() { return *InstanceOf<World>::Current(); }

// Tries the direct children before it goes into the first child's branch. An inactive object hides
// its whole branch, even active objects in it.
template <class Match>
static Object* FindActive(Object& from, const Match& matches) {
    for (Object* child : from.Children())
        if (child->ActiveSelf() && matches(*child)) return child;
    for (Object* child : from.Children())
        if (child->ActiveSelf())
            if (Object* found = FindActive(*child, matches)) return found;
    return nullptr;
}

Object* World::Find(std::string_view name) {
    return FindActive(Root(), [name](const Object& object) { return object.name == name; });
}

Object* World::FindTagged(std::string_view tag) {
    return FindActive(Root(), [tag](const Object& object) { return object.tag == tag; });
}

// Numbers a parent before its children: the root gets 0, its first child 1, that child's own child
// 2, the root's second child 3.
void World::CountTree(Object& object, int& next) {
    object._treeOrder = next++;
    for (Object* child : object._children) CountTree(*child, next);
}

int World::TreeOrder(const Object& object) {
    int first = 0;
    // The whole tree is counted again only at the first question after a change; until the next
    // change the stored numbers serve.
    if (std::exchange(_treeChanged, false)) CountTree(Root(), first);
    return object._treeOrder;
}

void World::RunStart() {
    for (size_t i = 0; i < _starting.size(); ++i) {  // it grows when a hook makes new objects
        Component& component = *_starting[i];
        // _running is tested first, so a component that is switched off before its turn keeps
        // _started false. The exchange keeps Start from running twice.
        if (!component._running || std::exchange(component._started, true)) continue;
        component._listed = true;
        _running.push_back(&component);
        Guarded([&] { component.Start(); });
    }
    _starting.clear();
}

void World::RunAll(void (Component::*hook)(), bool Component::*has) {
    // The length is taken once, so that whatever joins the list during the hooks isn't called in
    // this pass.
    for (size_t i = 0, n = _running.size(); i < n; ++i) {
        Component& component = *_running[i];
        if (component._running && component.*has) Guarded([&] { (component.*hook)(); });
    }
}

void World::RunUpdate() { RunAll(&Component::Update, &Component::_updates); }
void World::RunMotion() { RunAll(&Component::UpdateMotion, &Component::_updatesMotion); }

void World::RunLateUpdate() {
    RunAll(&Component::LateUpdate, &Component::_updatesLate);
    std::erase_if(_running, [](Component* component) {
        component->_listed =
            component->_running && (component->_updates || component->_updatesMotion || component->_updatesLate);
        return !component->_listed;
    });
}

void World::FreeDestroyed() {
    if (_destroyed.empty()) return;
    // The lists hold plain pointers, so dead components have to leave them before the deletes
    // below.
    auto gone = [](Component* component) { return !Life::Alive(component->life.id()); };
    std::erase_if(_starting, gone);
    std::erase_if(_running, gone);
    const size_t count = _destroyed.size();  // a destructor may add to them: those wait for the next frame
    for (size_t i = 0; i < count; ++i) delete _destroyed[i];
    _destroyed.erase(_destroyed.begin(), _destroyed.begin() + static_cast<ptrdiff_t>(count));
}

}  // namespace engine
