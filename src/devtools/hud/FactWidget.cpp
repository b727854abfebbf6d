/*
 * Places a line of text in the first free row and rewrites it whenever the tool's period has run
 * out. The row is chosen once, on opening; later only the text changes.
 */
#include "devtools/hud/FactWidget.h"

#include "devtools/hud/HUDNode.h"
#include "engine/Clock.h"
#include "engine/scene/Fields.h"

namespace devtools {

COMPONENT(FactWidget, HUDWidget, _text, _body)

void FactWidget::Initialize() {
    constexpr float Gap = 8;
    _line = FreeLine();
    // Row 0 stays where the panel was made; with a height of 40, row 2 moves down by 2 * (40 + 8)
    // = 96.
    const float way = static_cast<float>(_line) * (rectangle.Size().y + Gap);
    rectangle.SetAnchoredPosition(rectangle.AnchoredPosition() - engine::Vec2{0, way});
    KeepInside(rectangle);
    Draw();
}

int FactWidget::FreeLine() const {
    int line = 0;
    // This widget is among the children too, but its own row is still -1 and matches none.
    const auto isTaken = [&](const engine::Object* panel) {
        const auto* other = panel->Get<FactWidget>();
        return other && other->_line == line;
    };
    while (std::ranges::any_of(object.Parent()->Children(), isTaken)) ++line;
    return line;
}

std::string FactWidget::Fact() { return ParentNode->tool->text(); }

void FactWidget::Draw() {
    // The wait starts at zero, so the first Draw writes at once.
    _wait -= engine::Clock::Instance().Delta();
    if (_wait > 0) return;
    _wait = ParentNode->tool->period;
    _text->SetText(ParentNode->tool->title + "  <b>" + Fact() + "</b>");
}

}  // namespace devtools
