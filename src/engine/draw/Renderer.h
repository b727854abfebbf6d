#pragma once
#include "engine/Math.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Text.h"
#include "engine/scene/Component.h"

namespace engine {

// What cameras see of an object. Where things overlap, the higher layer is on top, in a layer the smaller depth, and at
// one depth what stands later in the tree.
class Renderer : public Component {
public:
    engine::Color Color() const { return _color; }
    void SetColor(engine::Color color) { _color = color; }

    virtual Rect Bounds() const = 0;  // the room that it takes, in the object's own coordinates
    Rect WorldBounds() const;         // the upright rectangle in the world that holds Bounds

    void Fields(FieldList& list) override;

protected:
    // A subclass with hooks of the same names has to call these, too.
    void Enabled() override;
    void Disabled() override;

    engine::Color _color;

private:
    friend class Camera;
    virtual void Draw(Painter& painter) = 0;  // paints in the object's own coordinates
};

// A sprite, its pivot at the object's position.
class SpriteRenderer : public Renderer {
public:
    const SpritePtr& Sprite() const { return _sprite; }
    void SetSprite(SpritePtr sprite) { _sprite = std::move(sprite); }
    const engine::Material& Material() const { return _material; }
    void SetMaterial(const engine::Material& material) { _material = material; }

    void Fields(FieldList& list) override;
    Rect Bounds() const override { return _sprite ? _sprite->Bounds() : Rect(); }

private:
    void Draw(Painter& painter) override;

    SpritePtr _sprite;
    engine::Material _material;
};

// Text on the board or the map, in a box with its middle at the object's position.
class TextRenderer : public Renderer {
public:
    const std::string& Text() const { return _text; }
    void SetText(std::string text) { _text = std::move(text); }
    const TextFormat& Format() const { return _format; }  // how the text is laid out, with sizes in units of the world
    void SetFormat(const TextFormat& format) { _format = format; }
    const TextMaterial& Material() const { return _material; }
    void SetMaterial(const TextMaterial& material) { _material = material; }
    void SetBox(Vec2 size) { _box = size; }

    void Fields(FieldList& list) override;
    Rect Bounds() const override { return {-_box.x / 2, -_box.y / 2, _box.x, _box.y}; }

private:
    void Draw(Painter& painter) override;

    std::string _text;
    TextFormat _format;
    TextMaterial _material;
    Vec2 _box{1, 1};
    engine::Text _laid;
};

}  // namespace engine
