#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/draw/Painter.h"

namespace engine {

// A sprite that fills its rectangle. Without one it is a plain box in its colour.
class Picture : public Graphic {
public:
    enum class Kind : uint8_t {
        Simple,  // the whole sprite, stretched
        Sliced,  // its corners keep their size, its edges and middle are stretched
        Tiled,   // repeated
        Filled,  // only a part of it is seen, for bars that fill up
    };

    const SpritePtr& Sprite() const { return _sprite; }
    void SetSprite(SpritePtr sprite);
    // Shows this sprite in place of the picture's own, which comes back with null.
    void SetOverrideSprite(SpritePtr sprite);
    bool FillsUp() const { return _kind == Kind::Filled; }
    float Fill() const { return _fill; }  // how much of a filled picture is seen: 0 to 1
    void SetFill(float fill) { _fill = fill; }
    float Grey() const { return _grey; }  // 0: the picture has its colours, 1: it is grey
    void SetGrey(float grey) { _grey = grey; }

    void Fields(FieldList& list) override;

private:
    void Draw(Painter& painter, const Rect& area) override;
    Vec2 Wanted(float width) override;
    const SpritePtr& Seen() const { return _overrideSprite ? _overrideSprite : _sprite; }
    Rect Covering(const Rect& place) const;
    // How large a pixel of the sprite is on the canvas, where a hundred units make one of the world's.
    float PixelSize() const;

    SpritePtr _sprite, _overrideSprite;
    Kind _kind = Kind::Simple;
    FillFrom _fillFrom = FillFrom::Left;
    bool _keepsShape = false;  // the picture isn't distorted: it is as large as fits into its rectangle
    bool _covers = false;      // it grows about its pivot, then moves, until nothing of its parent is left beside it
    float _fill = 1, _grey = 0;
    float _scale = 1;  // the size of corners and tiles, as a part of their natural size
    bool _glows = false;
};

// A texture that game code draws into, or a part of it.
class TexturePicture : public Graphic {
public:
    void SetTexture(std::shared_ptr<const engine::Texture> texture) { _texture = std::move(texture); }

    void Fields(FieldList& list) override;

private:
    void Draw(Painter& painter, const Rect& area) override;
    Vec2 Wanted(float width) override;

    std::shared_ptr<const Texture> _texture;
    Rect _part{0, 0, 1, 1};  // which part of the texture is shown, from 0 to 1
    Shade _shade = Shade::Picture;
};

}  // namespace engine
