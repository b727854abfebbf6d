#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/draw/Text.h"

namespace engine {

// Text in its rectangle.
class Label : public Graphic {
public:
    const std::string& Text() const { return _text; }
    void SetText(std::string text);
    const TextFormat& Format() const { return _format; }
    void SetFormat(const TextFormat& format);
    const TextMaterial& Material() const { return _material; }
    void SetMaterial(const TextMaterial& material) { _material = material; }

    // The text's size in lines of that width, or in one line if it is 0.
    Vec2 PreferredSize(float width = 0) { return Wanted(width); }
    const engine::Text& Laid() const;                 // the text as it stands in its rectangle now
    std::string_view LinkAt(Vec2 screenPoint) const;  // the id of the link at that point; empty if there is none

    void Fields(FieldList& list) override;
    void FieldsChanged() override;

private:
    void Draw(Painter& painter, const Rect& area) override;
    Vec2 Wanted(float width) override;

    std::string _text;
    TextFormat _format;
    TextMaterial _material;
    mutable engine::Text _laid;
    Vec2 _wanted;  // the text's size at _wantedWidth; below 0 if it isn't known yet
    float _wantedWidth = -1;
};

}  // namespace engine
