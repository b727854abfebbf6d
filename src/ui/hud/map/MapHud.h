#pragma once
#include "ui/framework/WindowsHider.h"
#include "ui/hud/map/GamePanel.h"
#include "ui/hud/map/PlatformFriendsFeedPanel.h"
#include "ui/hud/map/SideColumns.h"

namespace ui {

// What stands around the map, and around the place of the endless event: the player's face, lives and keys above, below
// the way to the next level, and columns of buttons at both edges. While the list of places or the rankings are open,
// only the bar stays with them, and the place waits behind a dimmer; a tap there closes them.
class MapHud {
public:
    MapHud();
    ~MapHud();
    Life life;
    void Show();
    void Hide();
    // Closes the open list of places or rankings; false if none was open. A tap beside one closes only what it may.
    bool CloseSubPanel(bool byTapBeside = false);
    // Makes the friends' ribbon, once; it comes and goes with the panels of a lying screen.
    PlatformFriendsFeedPanel& CreateFriendsFeedPanel();

private:
    void ShowPanels();
    void HidePanels();
    void ArrangeAroundBar();
    void TakeOverSubPanel();  // opens the same list in the panel that fits the screen now that it was turned
    void LockMap(bool locked);
    void RecordList(const BasePanel& panel, const char* status) const;

    Subscriptions _listeners;  // declared first, so that they go last: panels still tell of their end
    SideColumns _columns;
    PanelSet _bar, _panels, _ofMap;  // the bar, the other panels of both places, and those that only the map has
    engine::Ref<WindowsHider> _hider;
    Twins<GamePanel> _game;
    engine::Ref<PlatformFriendsFeedPanel> _friends;
    bool _isWanted = false, _isMapLocked = false, _isTurning = false;
};

}  // namespace ui
