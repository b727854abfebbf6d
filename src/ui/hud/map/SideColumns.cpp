/*
 * Makes the two column roots and fills them with twin side panels, one for each layout. Create has
 * to run before Add, which looks for the columns inside the roots.
 */
#include "ui/hud/map/SideColumns.h"

#include <array>

#include "ui/hud/SidePanel.h"

namespace ui {

SideColumns::~SideColumns() {
    for (const auto& columns : {_vertical, _horizontal})
        if (columns) Destroy(columns.Get());
}

void SideColumns::Create(engine::Object& layer) {
    auto& ui = *game::assets::GameAssetsController::Instance()->MainUi();
    _vertical = ui.InstantiateObject("MapColumnsVertical", &layer);
    _horizontal = ui.InstantiateObject("MapColumnsHorizontal", &layer);
}

void SideColumns::Add(Side side, PanelSet& panels, std::initializer_list<const char*> names) {
    // Indexed by Side, so the names must keep the enum's order: LowerRight is 2.
    const char* column = std::array{"Left", "Right", "LowerRight"}[static_cast<size_t>(side)];
    for (const char* name : names) {
        const auto twins = panels.Add<SidePanel>(name, *_vertical->Find(column), *_horizontal->Find(column));
        for (const auto& panel : twins.Both()) panel->HideImmediate();
    }
}

}  // namespace ui
