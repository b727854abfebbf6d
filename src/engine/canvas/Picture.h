#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/draw/Painter.h"

namespace engine {

// A sprite that fills its rectangle. Without one it is a plain box in its colour.
class Picture : public Graphic {
public:
    // As it is; corners kept, edges and middle stretched; repeated; or only a part, for bars that fill up.
    enum class Kind : uint8_t { Simple, Sliced, Tiled, Filled };

    const SpritePtr& Sprite() const { return _sprite; }
    void SetSprite(SpritePtr sprite);
    void SetOverrideSprite(SpritePtr sprite);  // shown in place of its own, which comes back with null
    void SetNativeSize();                      // as large as the picture is
    void SetKind(Kind kind) { _kind = kind; }
    bool FillsUp() const { return _kind == Kind::Filled; }
    float Fill() const { return _fill; }  // 0 to 1
    void SetFill(float fill) { _fill = fill; }
    float Grey() const { return _grey; }  // 0: in its colours, 1: without any
    void SetGrey(float grey) { _grey = grey; }

    void Fields(FieldList& list) override;

private:
    void Draw(Painter& painter, const Rect& area) override;
    Vec2 Wanted(float width) override;
    const SpritePtr& Seen() const { return _overrideSprite ? _overrideSprite : _sprite; }
    float PixelSize() const;  // on the canvas, where a hundred units make one of the world's

    SpritePtr _sprite, _overrideSprite;
    Kind _kind = Kind::Simple;
    FillFrom _fillFrom = FillFrom::Left;
    bool _keepsShape = false;  // as large as it fits without being distorted
    float _fill = 1, _grey = 0;
    float _scale = 1;  // of corners and tiles, beside their natural size
    bool _glows = false;
};

// A texture that game code draws into, or a part of it.
class TexturePicture : public Graphic {
public:
    void SetTexture(std::shared_ptr<const engine::Texture> texture) { _texture = std::move(texture); }
    void SetPart(const Rect& part) { _part = part; }  // of the texture, 0 to 1
    void SetShade(Shade shade) { _shade = shade; }

    void Fields(FieldList& list) override;

private:
    void Draw(Painter& painter, const Rect& area) override;
    Vec2 Wanted(float width) override;

    std::shared_ptr<const Texture> _texture;
    Rect _part{0, 0, 1, 1};
    Shade _shade = Shade::Picture;
};

}  // namespace engine
