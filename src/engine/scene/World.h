#pragma once
#include <string_view>
#include <vector>

#include "base/InstanceOf.h"
#include "engine/scene/Object.h"

namespace engine {

// The tree of all objects that can be active, and the lists of components that the frame calls.
class World {
public:
    World();
    ~World();

    static World& Instance();
    static Object& Root() { return Instance()._root; }

    static Object* Find(std::string_view name);  // the active object of that name that is nearest to the root
    static Object* FindTagged(std::string_view tag);

    // How many objects stand before this one in the whole tree, parents first: the order of drawing.
    static int TreeOrder(const Object& object);

    // The frame's steps.
    void RunStart();
    void RunUpdate();
    void RunMotion();
    void RunLateUpdate();
    void FreeDestroyed();

private:
    friend class Component;
    friend class Object;
    friend void Destroy(Object* object);

    void RunAll(void (Component::*hook)(), bool Component::*has);
    static void CountTree(Object& object, int& next);

    InstanceOf<World> _instance{this};
    Object _root{"World"};
    std::vector<Component*> _starting, _running;
    std::vector<Object*> _destroyed;
    static inline bool _treeChanged = true;  // whether the tree has changed since its objects were counted
};

}  // namespace engine
