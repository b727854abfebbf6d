#pragma once
#include "engine/draw/Texture.h"

namespace devserver {

struct Face {
    engine::Image image;
    std::string Png() const { return image.Png(); }
    std::string Jpeg() const;
};
// Somebody: each number looks different.
Face DrawFace(size_t number, int side);

std::string TinyGif();

}  // namespace devserver
