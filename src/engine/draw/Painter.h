#pragma once
#include <memory>

#include "engine/Math.h"
#include "engine/draw/Sprite.h"

namespace engine {

// How a picture's pixels are made. Each is a small program of its own: neighbours in drawing order that share one and
// their texture go to the graphics card in one call.
enum class Shade : uint8_t {
    Picture,
    Grey,   // `amount` 0: as it is, 1: without colour
    Light,  // a mask: black pixels are drawn in the given colour, white ones let see what lies below
};

struct Material {
    Shade shade = Shade::Picture;
    float amount = 0;
    bool glow = false;  // adds its light to what lies below
    bool operator==(const Material&) const = default;
};

enum class FillFrom : uint8_t { Left, Right, Bottom, Top };

// What drawable things draw with while a frame or a texture is painted. It collects quads and hands them over in as few
// calls as their order allows.
class Painter {
public:
    Painter();  // needs the window's graphics; one is enough
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    // From the coordinates of what follows to the space that is painted. Masks take it with them.
    void SetTransform(const Affine& toSpace);
    const Affine& Transform() const;
    void SetOpacity(float opacity);  // multiplies the alpha of all that follows
    float Opacity() const;

    void Clear(Color color);

    // `place` may have a negative size: it mirrors the picture.
    void Picture(const Sprite& sprite, const Rect& place, Color color = {}, const Material& material = {});
    void Picture(const Texture& texture, const Rect& part, const Rect& place, Color color = {},
                 const Material& material = {});  // `part` in pixels
    // Corners keep their size, edges and middle are stretched. `scale` is the size of a picture's pixel.
    void Sliced(const Sprite& sprite, const Rect& place, float scale, Color color = {}, const Material& material = {});
    void Tiled(const Sprite& sprite, const Rect& place, float scale, Color color = {}, const Material& material = {});
    void Filled(const Sprite& sprite, const Rect& place, FillFrom from, float amount, Color color = {},
                const Material& material = {});
    void Box(const Rect& place, Color color);   // in one colour
    void Disc(const Rect& place, Color color);  // soft at its edge

    // What follows is drawn only there, until PopMask. Masks inside each other both hold.
    void PushMask(const Rect& place);
    void PushMask(const Sprite& sprite, const Rect& place);  // as opaque as the picture is
    void PopMask();

private:
    friend class Text;
    friend class Texture;
    friend class Window;
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace engine
