/*
 * Holds a text with its format, measures it for layouts and lays it out for drawing and for
 * finding links. Changes of text or format pass through FieldsChanged().
 */
#include "engine/canvas/Label.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"

namespace engine {

void Label::SetText(std::string text) {
    if (text == _text) return;
    _text = std::move(text);
    FieldsChanged();
}

void Label::SetFormat(const TextFormat& format) {
    if (format == _format) return;
    _format = format;
    FieldsChanged();
}

void Label::FieldsChanged() {
    // Otherwise Wanted() would return the old text's size for the same width.
    _wantedWidth = -1;
    ContentChanged();
}

Vec2 Label::Wanted(float width) {
    // Only the last width is remembered; asking for 0, 200 and 0 again measures three times.
    if (std::exchange(_wantedWidth, width) != width) _wanted = engine::Text::PreferredSize(_text, _format, width);
    return _wanted;
}

const engine::Text& Label::Laid() const {
    _laid.Set(_text, _format, rectangle.Size());
    return _laid;
}

std::string_view Label::LinkAt(Vec2 screenPoint) const {
    return Laid().LinkAt(rectangle.ScreenToLocal(screenPoint) - rectangle.Area().Min());
}

void Label::Draw(Painter& painter, const Rect& area) { Laid().Draw(painter, area.Min(), ShownColor(), _material); }

void Label::Fields(FieldList& list) {
    Graphic::Fields(list);
    list.All("text", _text);
    _format.Fields(list);
    _material.Fields(list);
}
COMPONENT(Label)

}  // namespace engine
