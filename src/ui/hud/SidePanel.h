#pragma once
#include "engine/canvas/Layout.h"
#include "ui/framework/Panel.h"

namespace ui {

// A button in one of the columns beside the map. It is there while the columns are, and it has something to offer; else
// the others close up.
class SidePanel : public PanelVerticalGroup {
public:
    void SetWanted(bool wanted);  // says whether the panel has something to offer; at any time, for both twins
    void Show() override;
    void Hide() override;
    void HideImmediate() override;

private:
    bool _isWanted = false, _isCalled = false;
};

// Puts its children in a column, from the corner that its alignment names. Where the height is used up the next
// column begins, further inward.
class ColumnLayout final : public engine::LayoutGroup {
public:
    void Fields(engine::FieldList& list) override;

private:
    void Arrange() override;
    engine::Vec2 Wanted(float width) override;

    float _spacing = 0;
};

}  // namespace ui
