#pragma once
#include <string>
#include <string_view>

#include "engine/scene/Object.h"

namespace core {

// Objects of the loaded scenes by their paths, such as "Map/Zone/Tower".
struct HierarchyPath {
    static std::string GetScenePath(const engine::Object& object);
    // The first name may stand anywhere, what follows is below it; names that aren't there are passed over. With
    // "/*Name" at the end: all active objects of that name there. A path of one name finds nothing.
    static std::vector<engine::Object*> FindTransformInScene(std::string_view objectScenePath);
    // The part of `value` behind the last `a`.
    static std::string_view After(std::string_view value, std::string_view a);
};

}  // namespace core
