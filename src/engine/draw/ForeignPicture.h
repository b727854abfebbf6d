#pragma once
#include <optional>
#include <string_view>

#include "engine/draw/Texture.h"

namespace engine {

// A picture from people who may not mean well: PNG or JPEG, with at most so many pixels a side. Anything else is
// nothing, and costs nothing: the file's head says enough.
std::optional<Image> ReadForeignPicture(std::string_view file, int longestSide);

}  // namespace engine
