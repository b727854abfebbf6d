/*
 * Keeps the list of renderers that cameras share in step with which ones are enabled, works out
 * their bounds in the world, and paints sprites and texts through the painter.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"

namespace engine {

void Renderer::Enabled() { Camera::Renderers().push_back(this); }

void Renderer::Disabled() {
    auto& renderers = Camera::Renderers();
    auto place = std::find(renderers.begin(), renderers.end(), this);
    if (place == renderers.end()) return;
    *place = renderers.back();  // their order is worked out when they are drawn
    renderers.pop_back();
}

Rect Renderer::WorldBounds() const {
    const Rect own = Bounds();
    const Affine& toWorld = object.transform.ToWorld();
    const Vec2 middle = toWorld * own.Center();
    // Both sides add their share to the width and the height, whatever its sign: a box of 2 by 1
    // turned by 90 degrees becomes 1 wide and 2 high.
    const Vec2 size{std::abs(toWorld.a) * own.width + std::abs(toWorld.c) * own.height,
                    std::abs(toWorld.b) * own.width + std::abs(toWorld.d) * own.height};
    return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

void SpriteRenderer::Draw(Painter& painter) {
    if (_sprite) painter.Picture(*_sprite, _sprite->Bounds(), _color, _material);
}

void TextRenderer::Draw(Painter& painter) {
    // The setters only store their values, so text, format and box are handed over anew before
    // each drawing.
    _laid.Set(_text, _format, _box);
    _laid.Draw(painter, Bounds().Min(), _color, _material);
}

COMPONENT_FIELDS(Renderer, Component, _color)
COMPONENT(SpriteRenderer, Renderer, Optional(_sprite), _material.shade, _material.amount, _material.glow)

void TextRenderer::Fields(FieldList& list) {
    Renderer::Fields(list);
    list.All("text, box", _text, _box);
    _format.Fields(list);
    _material.Fields(list);
}
COMPONENT(TextRenderer)

}  // namespace engine
