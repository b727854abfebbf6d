#pragma once
#include <memory>

#include "engine/Math.h"
#include "engine/draw/Sprite.h"

namespace engine {

class FieldList;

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

    void Fields(FieldList& list);
    bool operator==(const Material&) const = default;
};

enum class FillFrom : uint8_t { Left, Right, Bottom, Top };

// What drawable things draw with while a frame or a texture is painted. It collects quads and hands them over in as few
// calls as their order allows.
class Painter {
public:
    Painter();  // the window makes it
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    // The rectangle of the coordinates that is shown by what is painted, and its size in pixels.
    void SetSpace(const Rect& space);
    const Rect& Space() const;
    Vec2 Pixels() const;

    void SetTransform(const Affine& toSpace);  // of what follows. Masks take it with them
    const Affine& Transform() const;
    void SetOpacity(float opacity);  // multiplies the alpha of all that follows
    float Opacity() const;

    void Clear(Color color);

    // `place` may have a negative size: it mirrors the picture.
    void Picture(const Sprite& sprite, const Rect& place, Color color = {}, const Material& material = {});
    void Picture(const Texture& texture, const Rect& part, const Rect& place, Color color = {},
                 const Material& material = {});  // `part` in pixels
    // Corners keep their size, edges and middle are stretched. `scale` is the size of a picture's pixel. Where the
    // place is smaller than its borders they overlap.
    void Sliced(const Sprite& sprite, const Rect& place, float scale, Color color = {}, const Material& material = {});
    void Tiled(const Sprite& sprite, const Rect& place, float scale, Color color = {}, const Material& material = {});
    void Filled(const Sprite& sprite, const Rect& place, FillFrom from, float amount, Color color = {},
                const Material& material = {});
    void Box(const Rect& place, Color color);  // in one colour

    // What follows is drawn only there, until PopMask. Masks inside each other both hold.
    void PushMask(const Rect& place);
    void PushMask(const Sprite& sprite, const Rect& place);  // as opaque as the picture is
    void PopMask();

private:
    friend class Text;
    friend class Texture;
    friend class Window;
    struct LetterQuad {
        Rect part, place;  // in the letter sheet; in the space
        float slant;       // how far its top leans over
        float edge;        // the distance at which it ends: 0.5 is its own edge, less is fatter
        float softness;
    };
    void Draw(const LetterQuad& letter, Color color);
    void Picture(const Texture& texture, const Rect& part, const Rect& place, Color color, const Material& material,
                 float sharper);  // in steps of half the size
    void Into(unsigned frame, int width, int height, const Rect& space, const std::function<void(Painter&)>& paint,
              bool hasPixels = true);     // else all work is done but theirs
    void Finish(const Texture& texture);  // it is about to go: what shows it is drawn now
    int TakeCalls();                      // draw calls since the last time

    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace engine
