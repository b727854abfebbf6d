/*
 * Builds what surrounds the map and decides which parts of it are seen. Showing or hiding switches
 * the bar first; the other two sets are then derived from the bar, the lock and the place being
 * played. A list that opens from the bar reports it through its events, which lock the map, raise
 * the dimmer and have the rest arranged a little later. Turning the screen moves an open list to
 * the bar of the other orientation.
 */
#include "ui/hud/map/MapHud.h"

#include "core/Juggler.h"
#include "game/map/IMapGame.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/rewards/GameHudDropController.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/UiCanvas.h"
#include "ui/hud/map/LivesPanel.h"
#include "ui/windows/shop/BankWindow.h"

namespace ui {

MapHud::MapHud() {
    engine::Object& layer = UiCanvas::Instance()->UiLowerLayer();
    _ofMap.Add("NavigatorOnMapPanel", layer);
    for (const char* name : {"ProfilePanel", "LivesPanel"}) _panels.Add(name, layer);
    const auto keys = _panels.Add<HardCurrencyPanel>("HardCurrencyPanel", layer);
    _panels.Add("SettingsPanel", layer);
    using Side = SideColumns::Side;
    _columns.Create(layer);
    // The left column takes three calls because the chest for levels belongs to another set: it
    // goes away in the endless event while its neighbours stay.
    _columns.Add(Side::Left, _panels, {"StatuePanel"});
    _columns.Add(Side::Left, _ofMap, {"ChestForLevelPanel"});
    _columns.Add(Side::Left, _panels, {"PostPanel", "AutoEventPanel"});
    _columns.Add(Side::Right, _panels, {"FullscreenPanel", "ChestForStarsPanel", "AdvPanel"});
    _columns.Add(Side::LowerRight, _panels,
                 {"BundleUpdatePanel", "SlotPanel", "WithImageSpecialOfferPanel", "PiggySpecialOfferPanel",
                  "SingleSpecialOfferPanel", "FirstPaySpecialOfferPanel"});
    _hider = &WindowsHider::Create(layer);
    _game = _bar.Add<GamePanel>("GamePanel", layer);
    _bar.Add("PopUpMessagePanel", UiCanvas::Instance()->UiUpperLayer());  // windows use it, too

    for (const auto& panel : keys.Both())
        _listeners += panel->AddCurrencyButton().OnClick.Add([](auto&) { OpenBankWindow("main_location", "market"); });
    // Both twins are wired, since either may be on the screen after a turn.
    for (const auto& panel : _game.Both()) {
        _listeners += panel->BankBtn().OnClick.Add([](auto&) { OpenBankWindow("main_location", "bantik"); });
        for (SubPanel* opened : panel->SubPanels()) {
            _listeners += opened->OnShowing.Add([this](BasePanel& shown) {
                RecordList(shown, "open");
                LockMap(true);
            });
            _listeners += opened->OnDisabling.Add([this](BasePanel& closed) {
                RecordList(closed, "close");
                LockMap(false);
            });
        }
    }
    // Their place may be left before the shop closes.
    _listeners += BankWindow::OnCoversScreen.Add([this](bool isCovered) {
        if (_isWanted) isCovered ? HidePanels() : ShowPanels();
    });
    _listeners += _hider->OnHiderClick.Add([this] { CloseSubPanel(true); });
    _listeners += ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { TakeOverSubPanel(); });
}

MapHud::~MapHud() {
    // Cleared before the teardown below, so that panels closing from here on no longer reach
    // RecordList and LockMap through these listeners.
    _listeners.clear();
    LockMap(false);
    if (_hider) Destroy(&_hider->object);
    if (_friends) _friends->Dispose();
}

// ---- Coming and going

void MapHud::Show() {
    _isWanted = true;
    ShowPanels();
}

void MapHud::Hide() {
    _isWanted = false;
    // Closing a list puts off a call of ArrangeAroundBar. The bar is hidden right after, so that
    // later call finds nothing to bring back.
    CloseSubPanel();
    HidePanels();
}

void MapHud::ShowPanels() {
    _bar.Show();
    ArrangeAroundBar();
}

// An open list goes and comes with its bar.
void MapHud::HidePanels() {
    _bar.Hide();
    ArrangeAroundBar();
}

// Beside an open list there is nothing.
void MapHud::ArrangeAroundBar() {
    // Read afresh on each call, so a call put off by LockMap goes by the state at the time it
    // runs. Bar up and no list open in the endless event: the common panels show and those of the
    // map hide. With a list open both sets hide.
    const bool isFree = _bar.IsShown() && !_isMapLocked;
    const bool isMapFree = isFree && game::map::IMapGame::Instance()->IsMapBeingPlayed();
    // Called before the sets are hidden, while the panels that receive drops can still be up.
    if (!isFree) GameHudDropController::Instance()->Land();
    isFree ? _panels.Show() : _panels.Hide();
    isMapFree ? _ofMap.Show() : _ofMap.Hide();
}

PlatformFriendsFeedPanel& MapHud::CreateFriendsFeedPanel() {
    if (_friends) return *_friends;
    _friends = &ui::CreateFriendsFeedPanel();
    GamePanel& lying = *_game.horizontal;
    _listeners += lying.OnShowing.Add([this](BasePanel&) { _friends->Show(); });
    _listeners += lying.OnHiding.Add([this](BasePanel&) { _friends->Hide(); });
    _listeners += lying.OnHided.Add([this](BasePanel&) { _friends->HideImmediate(); });
    // If the lying bar is already up, its OnShowing has passed and would not bring the ribbon.
    if (IsThere(lying)) _friends->Show();
    return *_friends;
}

// ---- The lists that the bar opens

bool MapHud::CloseSubPanel(bool byTapBeside) {
    bool wasOpen = false;
    for (const auto& panel : _game.Both())
        for (SubPanel* opened : panel->SubPanels()) {
            if (!IsThere(*opened) || (byTapBeside && !opened->ClosedByHiderClick())) continue;
            // The list is closed from outside its button, so the button has to be set back as
            // well. Here true goes with a closed list and false with an open one, as in
            // TakeOverSubPanel.
            opened->ShowBtn().ChangeState(true, false);
            opened->Disable();
            wasOpen = true;
        }
    return wasOpen;
}

void MapHud::TakeOverSubPanel() {
    // The same index means the same list in both arrays, because SubPanels gives the places first
    // and the rankings second.
    const auto before = _game.Other().SubPanels(), now = _game->SubPanels();
    // Closing one twin's list and opening the other's would otherwise be recorded as the player's
    // doing.
    _isTurning = true;
    for (size_t i = 0; i < now.size(); ++i) {
        if (!IsThere(*before[i])) continue;
        CloseSubPanel();
        now[i]->ShowBtn().ChangeState(false, true);
        break;
    }
    _isTurning = false;
}

// Only of the places is it told that their list closes.
void MapHud::RecordList(const BasePanel& panel, const char* status) const {
    using services::GameAnalyticsController;
    if (_isTurning) return;
    if (dynamic_cast<const Navigator*>(&panel)) {
        GameAnalyticsController::LogEvent(services::CompasMetaData({.status = status}));
    } else if (status == std::string_view("open")) {
        GameAnalyticsController::LogEvent(services::LeaderBoardMetaData({.status = status}));
        TopPanel::RecordTab();
    }
}

void MapHud::LockMap(bool locked) {
    // A repeated call with the same state ends here, so the dimmer and the camera lock are taken
    // and given back in pairs.
    if (std::exchange(_isMapLocked, locked) == locked) return;
    locked ? _hider->TryShow() : _hider->TryHide(false);
    // Not at once: between two lists nothing comes up.
    core::Juggler::InvokeAfterWaitFrame(
        this, [this] { ArrangeAroundBar(); }, 0);
    IMapCamera* camera = IMapCamera::Instance();
    // Without a camera there is no interaction to lock, but the dimmer and the panels have been
    // dealt with above.
    if (!camera) return;
    locked ? camera->AddInteractionLock(this) : camera->RemoveInteractionLock(this);
}

}  // namespace ui
