#include "ui/hud/map/MapHud.h"

#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

MapHud::MapHud() {
    engine::Object& layer = UiCanvas::Instance()->UiLowerLayer();
    for (const char* name : {"NavigatorOnMapPanel", "ProfilePanel", "LivesPanel", "HardCurrencyPanel", "SettingsPanel"})
        _panels.Add(name, layer);
    _columns.Fill(layer, _panels,
                  {"StatuePanel", "ChestForStarsPanel", "ChestForLevelPanel", "AdvPanel", "AutoEventPanel"},
                  {"FullscreenPanel", "PostPanel", "BundleUpdatePanel", "SlotPanel", "WithImageSpecialOfferPanel",
                   "PiggySpecialOfferPanel", "SingleSpecialOfferPanel", "FirstPaySpecialOfferPanel"});
    _hider = &WindowsHider::Create(layer);
    _game = _panels.Add<GamePanel>("GamePanel", layer);
    for (const auto& panel : _game.Both())
        for (SubPanel* opened : panel->SubPanels()) {
            _subPanels += opened->OnShowing.Add([this](BasePanel& shown) {
                RecordCompass(shown, "open");
                LockMap(true);
            });
            _subPanels += opened->OnDisabling.Add([this](BasePanel& closed) {
                RecordCompass(closed, "close");
                LockMap(false);
            });
        }
    _panels.Add("PopUpMessagePanel", UiCanvas::Instance()->UiUpperLayer());  // windows use it, too
    _subPanels += _hider->OnHiderClick.Add([this] { CloseSubPanel(); });
    _subPanels += ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { TakeOverSubPanel(); });
}

MapHud::~MapHud() {
    _subPanels.clear();
    LockMap(false);
    if (_hider) Destroy(&_hider->object);
}

void MapHud::Hide() {
    CloseSubPanel();
    _panels.Hide();
}

bool MapHud::CloseSubPanel() {
    bool wasOpen = false;
    for (const auto& panel : _game.Both())
        for (SubPanel* opened : panel->SubPanels()) {
            if (!IsThere(*opened)) continue;
            opened->ShowBtn().ChangeState(true, false);
            opened->Disable();
            wasOpen = true;
        }
    return wasOpen;
}

void MapHud::TakeOverSubPanel() {
    const auto before = _game.Other().SubPanels(), now = _game->SubPanels();
    _isTurning = true;
    for (size_t i = 0; i < now.size(); ++i) {
        if (!IsThere(*before[i])) continue;
        CloseSubPanel();
        now[i]->ShowBtn().ChangeState(false, true);
        break;
    }
    _isTurning = false;
}

void MapHud::RecordCompass(const BasePanel& panel, const char* status) const {
    if (!_isTurning && dynamic_cast<const Navigator*>(&panel))
        services::GameAnalyticsController::LogEvent(services::CompasMetaData({.status = status}));
}

void MapHud::LockMap(bool locked) {
    if (std::exchange(_isMapLocked, locked) == locked) return;
    locked ? _hider->TryShow() : _hider->TryHide(false);
    IMapCamera* camera = IMapCamera::Instance();
    if (!camera) return;
    locked ? camera->AddInteractionLock(this) : camera->RemoveInteractionLock(this);
}

}  // namespace ui
