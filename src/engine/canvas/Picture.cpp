/*
 * Draws sprites and textures into the rectangles of their canvas objects. A sprite's area is first
 * fitted to its shape, then grown over the parent, each only where the picture is set to do so,
 * and then goes to the painter in the way its kind needs. A new sprite outdates the layout, as it
 * may want another size.
 */
#include "engine/canvas/Picture.h"

#include <algorithm>

#include "engine/scene/Fields.h"

namespace engine {

void Picture::SetSprite(SpritePtr sprite) {
    _sprite = std::move(sprite);
    ContentChanged();
}

void Picture::SetOverrideSprite(SpritePtr sprite) {
    _overrideSprite = std::move(sprite);
    ContentChanged();
}

// Needs a sprite, so callers check Seen() first. At a scale of 1, a sprite with 200 pixels per
// unit gets half a canvas unit for each pixel.
float Picture::PixelSize() const { return _scale * 100 / Seen()->pixelsPerUnit; }

Vec2 Picture::Wanted(float width) {
    if (!Seen()) return {};
    const Vec2 size = Seen()->part.Size() * PixelSize();
    // A given width decides the height only if the shape is kept: 200 by 100 at a width of 50
    // wants 50 by 25.
    return width > 0 && _keepsShape ? size * (width / size.x) : size;
}

// The smaller ratio counts, as the larger would overflow the other side: a 50 by 50 sprite in 200
// by 100 grows by 2, not 4, and stands in the middle.
static Rect Within(const Rect& area, Vec2 size) {
    const Vec2 fitted = size * std::min(area.width / size.x, area.height / size.y);
    const Vec2 corner = area.Center() - fitted * 0.5f;
    return {corner.x, corner.y, fitted.x, fitted.y};
}

Rect Picture::Covering(const Rect& place) const {
    const Rect parent = rectangle.Parent()->Area();
    const Vec2 min = parent.Min() - object.transform.Position().xy();
    const float scale = std::max({1.f, parent.width / place.width, parent.height / place.height});
    const Vec2 size = place.Size() * scale, gap = min + parent.Size() - size;
    // The size is at least the parent's, so `gap` is never above `min`, and a corner between the
    // two leaves no edge of the parent bare.
    return {std::min(min.x, std::max(gap.x, place.x * scale)), std::min(min.y, std::max(gap.y, place.y * scale)),
            size.x, size.y};
}

// A filled picture with borders keeps them at both ends; where it is shorter than these, all of it is squeezed.
static void DrawBar(Painter& painter, const Sprite& sprite, const Rect& area, FillFrom from, float fill, float scale,
                    Color color, const Material& material) {
    const bool isAcross = from == FillFrom::Left || from == FillFrom::Right;
    const Border& border = sprite.border;
    const float all = isAcross ? area.width : area.height, length = all * std::clamp(fill, 0.f, 1.f);
    const float ends = scale * (isAcross ? border.left + border.right : border.bottom + border.top);
    // From the right or the top, a bar starts late by what is missing: 200 wide and a quarter
    // full, it begins at 150.
    const float begin = from == FillFrom::Right || from == FillFrom::Top ? all - length : 0;
    const Rect place =
        isAcross ? Rect{area.x + begin, area.y, length, area.height} : Rect{area.x, area.y + begin, area.width, length};
    if (length == 0) return;
    length > ends ? painter.Sliced(sprite, place, scale, color, material)
                  : painter.Picture(sprite, place, color, material);
}

void Picture::Draw(Painter& painter, const Rect& area) {
    const engine::Color color = ShownColor();
    if (!Seen()) return painter.Box(area, color);
    const Material material{_grey > 0 ? Shade::Grey : Shade::Picture, _grey, _glows};
    const Rect own = _keepsShape ? Within(area, Seen()->part.Size()) : area, place = _covers ? Covering(own) : own;
    switch (_kind) {
        case Kind::Simple: return painter.Picture(*Seen(), place, color, material);
        case Kind::Sliced: return painter.Sliced(*Seen(), place, PixelSize(), color, material);
        case Kind::Tiled: return painter.Tiled(*Seen(), place, PixelSize(), color, material);
        case Kind::Filled:
            if (Seen()->border == Border()) return painter.Filled(*Seen(), place, _fillFrom, _fill, color, material);
            return DrawBar(painter, *Seen(), place, _fillFrom, _fill, PixelSize(), color, material);
    }
}

Vec2 TexturePicture::Wanted(float) {
    return _texture ? Vec2{static_cast<float>(_texture->Width()), static_cast<float>(_texture->Height())} : Vec2();
}

void TexturePicture::Draw(Painter& painter, const Rect& area) {
    if (!_texture) return;
    const Vec2 size = Wanted(0);
    // From shares to pixels: {0.5, 0, 0.5, 1} of a 256 by 128 texture is {128, 0, 128, 128}.
    const Rect part{_part.x * size.x, _part.y * size.y, _part.width * size.x, _part.height * size.y};
    painter.Picture(*_texture, part, area, ShownColor(), {_shade, 1});
}

COMPONENT(Picture, Graphic, Optional(_sprite), _kind, _fillFrom, _keepsShape, _covers, _fill, _grey, _scale, _glows)
COMPONENT(TexturePicture, Graphic, Optional(_texture), _part, _shade)

}  // namespace engine
