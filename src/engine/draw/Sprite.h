#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "base/Ordered.h"
#include "engine/draw/Texture.h"

namespace engine {

struct Border {  // widths of the parts of a nine-slice picture that keep their size
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const Border&) const = default;
};

// A part of a texture that is shown as one picture.
struct Sprite {
    std::string name = {};
    std::shared_ptr<const Texture> texture = {};
    Rect part = {};          // in the texture's pixels
    Vec2 pivot{0.5f, 0.5f};  // the point of the picture that stands at its object's position: 0 to 1
    Border border = {};      // the borders of a nine-slice picture, in pixels
    float pixelsPerUnit = 100;

    Vec2 Size() const { return part.Size() * (1 / pixelsPerUnit); }  // the sprite's size in units of the world
    // The sprite's rectangle, seen from its pivot.
    Rect Bounds() const { return {-pivot.x * Size().x, -pivot.y * Size().y, Size().x, Size().y}; }
};

// Whoever shows a sprite keeps it: its bundle may be unloaded meanwhile.
using SpritePtr = std::shared_ptr<const Sprite>;

SpritePtr MakeSprite(std::shared_ptr<const Texture> texture, std::string name = {});  // a sprite of the whole texture

// Named sprites on one texture. The list beside the picture is JSON; x and y count from the top left corner, as drawing
// programs do:
//
//     {"pixelsPerUnit": 100, "sprites": [
//         {"name": "tile1", "x": 4, "y": 4, "w": 112, "h": 112, "pivot": [0.5, 0.5], "border": [0, 0, 0, 0]}]}
//
// Pivot, border (left, bottom, right, top) and a sprite's own pixelsPerUnit may be left out. The picture has straight
// alpha. Each part needs a margin of its own edge pixels, or neighbours show at its edges when it is drawn small.
class Atlas {
public:
    Atlas(const Image& picture, std::string_view list);  // throws when the list is broken or names pixels outside

    static std::vector<std::string> Names(std::string_view list);  // the names of the sprites in such a list

    SpritePtr Find(std::string_view name) const;  // null if there is none
    const OrderedMap<std::string, SpritePtr>& Sprites() const { return _sprites; }

private:
    OrderedMap<std::string, SpritePtr> _sprites;
};

}  // namespace engine
