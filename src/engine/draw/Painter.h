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
    Grey,   // grey as far as `amount` says: 0: in its colours, 1: without any
    Light,  // a mask: black pixels are drawn in the given colour, white ones let see what lies below
};

struct Material {
    Shade shade = Shade::Picture;
    float amount = 0;
    bool glow = false;  // whether the picture adds its light to what lies below, in place of covering it

    void Fields(FieldList& list);
    bool operator==(const Material&) const = default;
};

enum class FillFrom : uint8_t { Left, Right, Bottom, Top };

// What drawable things draw with while a frame or a texture is painted. It collects quads and hands them over in as few
// calls as their order allows.
class Painter {
public:
    Painter();  // called by the window
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    // The rectangle of the coordinates that is shown by what is painted, and its size in pixels.
    void SetSpace(const Rect& space);
    const Rect& Space() const;
    Vec2 Pixels() const;

    // Places all that follows. A mask keeps the transform with which it was set.
    void SetTransform(const Affine& toSpace);
    const Affine& Transform() const;
    void SetOpacity(float opacity);  // multiplies the alpha of all that follows
    float Opacity() const;

    void Clear(Color color);

    // `place` may have a negative size: it mirrors the picture.
    void Picture(const Sprite& sprite, const Rect& place, Color color = {}, const Material& material = {});
    void Picture(const Texture& texture, const Rect& part, const Rect& place, Color color = {},
                 const Material& material = {});  // `part` in pixels
    // Corners keep their size, edges and middle are stretched. `scale` is the size of a picture's pixel. In a place
    // that is too small for the borders they shrink.
    void Sliced(const Sprite& sprite, const Rect& place, float scale, Color color = {}, const Material& material = {});
    void Tiled(const Sprite& sprite, const Rect& place, float scale, Color color = {}, const Material& material = {});
    void Filled(const Sprite& sprite, const Rect& place, FillFrom from, float amount, Color color = {},
                const Material& material = {});
    void Box(const Rect& place, Color color);  // fills the place with one colour

    // Until PopMask all that follows is drawn only inside this place. Of masks inside each other all hold.
    void PushMask(const Rect& place);
    void PushMask(const Sprite& sprite, const Rect& place);  // as the one above, and as opaque as the sprite is there
    void PopMask();

private:
    friend class Text;
    friend class Texture;
    friend class Window;
    struct LetterQuad {
        Rect part, place;  // the letter's picture in the letter sheet, and where it goes
        float slant;       // how far the letter's top leans to the right
        float edge;  // the distance in the field at which the letter ends: 0.5 is its own edge, less makes it fatter
        float softness;
    };
    void Draw(const LetterQuad& letter, Color color);
    void Picture(const Texture& texture, const Rect& part, const Rect& place, Color color, const Material& material,
                 float sharper);  // how much sharper than the card would choose: 1 is one size of copies up
    void Into(unsigned frame, int width, int height, const Rect& space, const std::function<void(Painter&)>& paint,
              bool hasPixels = true);  // false: all work is done, but no pixels are made
    // The texture is about to be deleted: whatever shows it and waits to be drawn is drawn now.
    void Finish(const Texture& texture);
    int TakeCalls();  // how many draw calls there were since the last time this was asked

    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace engine
