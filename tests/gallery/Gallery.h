#pragma once
#include <memory>

#include "engine/Hand.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Text.h"
#include "engine/scene/Object.h"

// One scene for each thing that the engine can show: in the window (arrow keys turn the pages) or as pictures.
namespace gallery {

// A source adds its scenes: static const Scene fruit{"fruit", [](engine::Object& top) { top.AddChild("Fig") ... }};
// One unit of the world is a pixel of a screen of 540 x 960, with (0, 0) at its lower left corner.
struct Scene {
    using Build = void (*)(engine::Object& top);
    using Paint = void (*)(engine::Painter&);
    using Play = void (*)(engine::Hand& hand);
    Scene(const char* name, Build build, float seconds = 0);  // `seconds`: how long it runs before its picture is taken
    Scene(const char* name, Paint paint);                     // a scene that is painted without objects
    // `play`: what is done before its picture is taken.
    Scene(const char* name, Build build, engine::Vec2 screen, Play play);

    const char* name;
    Build build = nullptr;
    Paint paint = nullptr;
    float seconds = 0;
    engine::Vec2 screen{540, 960};
    Play play = nullptr;
};

std::shared_ptr<engine::Font> Font();  // the game's own
void Write(engine::Painter& painter, const char* text, engine::Rect box, float size = 20);

// A round fruit with a shine in one colour, drawn here so that the gallery needs no pictures.
engine::SpritePtr Ball(engine::Color color);

}  // namespace gallery
