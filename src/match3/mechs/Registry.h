#pragma once
#include <vector>

#include "match3/core/M3.h"

namespace match3 {

std::vector<MechDescriptor> AllMechDescriptors();  // in the order that decides rounds

}  // namespace match3
