#pragma once
#include "ui/hud/PanelSet.h"

namespace ui {

// What stands around the map: lives and keys above, below the way to the next level.
class MapHud {
public:
    MapHud();
    void Show() { _panels.Show(); }
    void Hide() { _panels.Hide(); }

private:
    PanelSet _panels;
};

}  // namespace ui
