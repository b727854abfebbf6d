#pragma once
#include <string>
#include <vector>

#include "engine/scene/Object.h"

namespace hud {

// What stands ready for the screens around map and level, and none of them has yet.
struct Spare {
    const char* name;
    engine::Object& (*show)(const std::string& name);  // in its form for the screen as it is held now, with an example
};
extern const std::vector<Spare> Spares;

void Remove(engine::Object& spare);

}  // namespace hud
