#pragma once
#include "ui/framework/WindowsHider.h"
#include "ui/hud/PanelSet.h"
#include "ui/hud/map/BundleUpdatePanel.h"
#include "ui/hud/map/GamePanel.h"

namespace ui {

// What stands around the map: lives and keys above, below the way to the next level. While the list of places is open,
// the map waits behind a dimmer; a tap there closes it.
class MapHud {
public:
    MapHud();
    ~MapHud();
    void Show() { _panels.Show(); }
    void Hide();
    bool CloseNavigator();  // whether it was open

private:
    void LockMap(bool locked);

    Subscriptions _navigator;  // gone last: panels tell of their end
    PanelSet _panels;
    Twins<BundleUpdatePanel> _update;
    Subscription _downloads;
    engine::Ref<WindowsHider> _hider;
    Twins<GamePanel> _game;
    bool _isMapLocked = false;
};

}  // namespace ui
