#include "ui/hud/map/MapHud.h"

#include "ui/framework/GameWindowManager.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

MapHud::MapHud() {
    engine::Object& layer = UiCanvas::Instance()->UiLowerLayer();
    for (const char* name : {"NavigatorOnMapPanel", "LivesPanel", "HardCurrencyPanel"}) _panels.Add(name, layer);
    _columns.Fill(layer, _panels, {}, {"FullscreenPanel", "BundleUpdatePanel"});
    _hider = &WindowsHider::Create(layer);
    _game = _panels.Add<GamePanel>("GamePanel", layer);
    for (const auto& panel : _game.Both()) {
        _navigator += panel->Navigator().OnShowing.Add([this](BasePanel&) { LockMap(true); });
        _navigator += panel->Navigator().OnDisabling.Add([this](BasePanel&) { LockMap(false); });
    }
    _navigator += _hider->OnHiderClick.Add([this] { CloseNavigator(); });
    _navigator += ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) {
        if (!IsThere(_game->Navigator()) && CloseNavigator()) _game->Navigator().ShowBtn().ChangeState(false, true);
    });
}

MapHud::~MapHud() {
    _navigator.clear();
    LockMap(false);
    if (_hider) Destroy(&_hider->object);
}

void MapHud::Hide() {
    CloseNavigator();
    _panels.Hide();
}

bool MapHud::CloseNavigator() {
    bool wasOpen = false;
    for (const auto& panel : _game.Both()) {
        Navigator& navigator = panel->Navigator();
        if (!IsThere(navigator)) continue;
        navigator.ShowBtn().ChangeState(true, false);
        navigator.Disable();
        wasOpen = true;
    }
    return wasOpen;
}

void MapHud::LockMap(bool locked) {
    if (std::exchange(_isMapLocked, locked) == locked) return;
    locked ? _hider->TryShow() : _hider->TryHide(false);
    IMapCamera* camera = IMapCamera::Instance();
    if (!camera) return;
    locked ? camera->AddInteractionLock(this) : camera->RemoveInteractionLock(this);
}

}  // namespace ui
