#pragma once
#include <memory>

#include "engine/draw/Painter.h"
#include "engine/draw/Text.h"

// One scene for each thing that the engine can show: in the window (arrow keys turn the pages) or as pictures.
namespace gallery {

struct Scene {
    const char* name;
    void (*draw)(engine::Painter&);
};

// A source adds its scenes: static const AddScene text{"text", [](engine::Painter& painter) { ... }};
struct AddScene {
    AddScene(const char* name, void (*draw)(engine::Painter&));
};

std::shared_ptr<engine::Font> Font();  // the game's own
void Label(engine::Painter& painter, const char* text, engine::Rect box, float size = 22);

}  // namespace gallery
