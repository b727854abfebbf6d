/*
 * Builds an object's path by climbing through its parents, leaving out the world's root, and finds
 * objects by going down a path name by name.
 */
#include "core/util/HierarchyPath.h"

#include "base/Text.h"
#include "engine/scene/World.h"

namespace core {

using engine::Object;

std::string HierarchyPath::GetScenePath(const Object& object) {
    Object* parent = object.Parent();
    bool isTop = !parent || parent == &engine::World::Root();
    return isTop ? object.name : GetScenePath(*parent) + "/" + object.name;
}

std::string_view HierarchyPath::After(std::string_view value, std::string_view a) {
    size_t at = value.rfind(a);
    return at == value.npos ? std::string_view() : value.substr(at + a.size());
}

static void CollectActive(Object& object, std::string_view name, std::vector<Object*>& found) {
    // An inactive object ends the search of its branch, so nothing below it is collected.
    if (!object.Active()) return;
    if (object.name == name) found.push_back(&object);
    for (Object* child : object.Children()) CollectActive(*child, name, found);
}

std::vector<Object*> HierarchyPath::FindTransformInScene(std::string_view objectScenePath) {
    auto parts = text::Split(objectScenePath, '/');
    if (parts.size() < 2) return {};
    Object* reached = nullptr;
    for (auto part : parts) {
        Object* next = reached ? reached->Find(part) : engine::World::Find(part);
        if (next) reached = next;
    }
    std::string_view filter = After(objectScenePath, "*");
    if (!reached) return {};
    if (filter.empty()) return {reached};
    std::vector<Object*> found;
    CollectActive(*reached, filter, found);
    return found;
}

}  // namespace core
