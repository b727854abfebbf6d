#pragma once
#include <string_view>

#include "engine/Math.h"

namespace engine {

class Texture;
struct Sprite;
class Font;

// How the pixels of a quad are made. Each is one small program of its own.
enum class Shade { Picture, Grey, Text, Disc };

// What drawable components draw with, inside the drawing phase: it collects quads and sends them in as few calls as
// their order allows. Coordinates are in the space set by SetTransform.
class Painter {
public:
    virtual ~Painter() = default;

    virtual void SetTransform(const Affine& toWorld) = 0;
    virtual void SetOpacity(float opacity) = 0;  // multiplies the alpha of all that follows

    virtual void Quad(const Sprite& sprite, const Rect& place, Color color, Shade shade = Shade::Picture) = 0;
    virtual void Quad(const Texture& texture, const Rect& part, const Rect& place, Color color,
                      Shade shade = Shade::Picture) = 0;

    virtual void PushMask(const Rect& place) = 0;                        // a rectangle
    virtual void PushMask(const Sprite& sprite, const Rect& place) = 0;  // the alpha of a picture
    virtual void PopMask() = 0;
};

}  // namespace engine
