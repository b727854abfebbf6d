#pragma once
#include <string>
#include <vector>

#include "engine/scene/Object.h"

namespace hud {

// A part that stands ready for the screens around map and level, though none of them has it yet.
struct Spare {
    const char* name;
    // Shows the part with an example, in its form for the screen as it is held now.
    engine::Object& (*show)(const std::string& name);
};
extern const std::vector<Spare> Spares;

void Remove(engine::Object& spare);

}  // namespace hud
