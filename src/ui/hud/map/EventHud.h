#pragma once
#include "ui/hud/map/SideColumns.h"

namespace ui {

// What stands around the place of the endless event.
class EventHud {
public:
    EventHud();
    void Show() { _panels.Show(); }
    void Hide() { _panels.Hide(); }

private:
    SideColumns _columns;
    PanelSet _panels;
};

}  // namespace ui
