#include "ui/hud/map/SideColumns.h"

#include "ui/hud/SidePanel.h"

namespace ui {

SideColumns::~SideColumns() {
    for (const auto& columns : {_vertical, _horizontal})
        if (columns) Destroy(columns.Get());
}

void SideColumns::Fill(engine::Object& layer, PanelSet& panels, std::initializer_list<const char*> left,
                       std::initializer_list<const char*> right) {
    auto& ui = *game::assets::GameAssetsController::Instance()->MainUi();
    _vertical = ui.InstantiateObject("MapColumnsVertical", &layer);
    _horizontal = ui.InstantiateObject("MapColumnsHorizontal", &layer);
    for (const char* name : left) Add(panels, "Left", name);
    for (const char* name : right) Add(panels, "Right", name);
}

void SideColumns::Add(PanelSet& panels, const char* side, const char* name) {
    const auto twins = panels.Add<SidePanel>(name, *_vertical->Find(side), *_horizontal->Find(side));
    for (const auto& panel : twins.Both()) panel->HideImmediate();
}

}  // namespace ui
