/*
 * Fades in two arrows where the map's camera stands at an end and a neighbouring map can be gone
 * to. Show subscribes to the camera's borders, and a change runs SetArrows, which compares zone
 * orders from the library; a tap goes through Go to the scene.
 */
#include "ui/hud/map/NavigatorOnMapPanel.h"

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"
#include "game/map/MapScene.h"
#include "game/meta/ads/GameAdsController.h"

namespace ui {

using game::library::ZoneLibItem;
using game::library::ZoneLibrary;
using game::map::MapScene;

COMPONENT(NavigatorOnMapPanel, Panel, _topButton, _bottomButton)

static bool HasNextMap(const ZoneLibItem& zone) {
    const auto reached = ZoneLibrary::Instance()->GetAllZonesBeforeLevel(true);
    // The last reached zone tells how far the player is: if this map ends at order 12, reaching 12
    // gives no arrow and reaching 13 does.
    return !reached.empty() && ZoneLibrary::Instance()->GetLastZoneOfMap(zone)->order < reached.back()->order;
}

static bool HasPrevMap(const ZoneLibItem& zone) { return ZoneLibrary::Instance()->GetFirstZoneOfMap(zone)->order > 1; }

static void SetSeen(const IconButton& arrow, bool seen) {
    auto& group = *arrow.object.Get<engine::OpacityGroup>();
    // The input flag doubles as the memory of the last state, so a repeated call doesn't start the
    // fade anew.
    if (group.CatchesInput() == seen) return;
    group.SetCatchesInput(seen);
    core::DOFadeDbg(&group, "NavigatorOnMapPanel", seen ? 1 : 0, 0.2f);
}

static void Go(void (MapScene::*toNeighbour)(MapScene::EChangeZoneType)) {
    game::meta::GameAdsController::Instance()->NeedShowOnNavigationAds = true;
    (MapScene::Instance()->*toNeighbour)(MapScene::EChangeZoneType::Manual);
}

void NavigatorOnMapPanel::AttachListeners() {
    listeners += _topButton->OnClick.Add([](auto&) { Go(&MapScene::NextMap); });
    listeners += _bottomButton->OnClick.Add([](auto&) { Go(&MapScene::PrevMap); });
}

void NavigatorOnMapPanel::Show() {
    if (MapScene* map = MapScene::Instance())
        _borders = map->CameraController().OnBordersChanged.Add([this] { SetArrows(); });
    SetArrows();
    Panel::Show();
}

void NavigatorOnMapPanel::SetArrows() {
    const MapScene* map = MapScene::Instance();
    SetSeen(*_topButton, map && map->CameraController().IsAtTop() && HasNextMap(map->CurrentZone()));
    SetSeen(*_bottomButton, map && map->CameraController().IsAtBottom() && HasPrevMap(map->CurrentZone()));
}

}  // namespace ui
