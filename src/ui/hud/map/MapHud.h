#pragma once
#include "ui/framework/WindowsHider.h"
#include "ui/hud/map/GamePanel.h"
#include "ui/hud/map/SideColumns.h"

namespace ui {

// What stands around the map: the player's face, lives and keys above, below the way to the next level, and a column of
// buttons at each edge. While the list of places or the rankings are open, the map waits behind a dimmer; a tap there
// closes them.
class MapHud {
public:
    MapHud();
    ~MapHud();
    void Show() { _panels.Show(); }
    void Hide();
    bool CloseSubPanel();  // whether one was open

private:
    void TakeOverSubPanel();  // from the panel that fitted the screen before it was turned
    void LockMap(bool locked);
    void RecordCompass(const BasePanel& panel, const char* status) const;

    Subscriptions _subPanels;  // gone last: panels tell of their end
    SideColumns _columns;
    PanelSet _panels;
    engine::Ref<WindowsHider> _hider;
    Twins<GamePanel> _game;
    bool _isMapLocked = false, _isTurning = false;
};

}  // namespace ui
