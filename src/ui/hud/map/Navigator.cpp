/*
 * Fills the list of places and takes the player to the chosen one. Show collects the zones and
 * gives the scroll their number; the scroll then asks for rows by index, and each row loads the
 * zone at that index. A row keeps its navigator and zone, so that its buttons end in ChangeZone,
 * which closes the list and moves the map, or brings the map up from the endless event.
 */
#include "ui/hud/map/Navigator.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/ControlLibrary.h"
#include "game/library/texts/HudTexts.h"
#include "game/map/IMapGame.h"
#include "game/map/MapScene.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/player/Player.h"
#include "game/player/progress/StatuesController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace ui {

using game::library::LevelLibrary;
using game::library::Row;
using game::library::ZoneLibItem;
using game::library::ZoneLibrary;
using game::map::MapScene;

COMPONENT(NavigatorItem, Component, _order, _levels, _mapLabel, _starsCount, _statue, _lockedStatueIco, _goButton,
          _comicsButton, _opacityGroup)
COMPONENT(Navigator, SubPanel, _title, _scroll)

// ---- A place

void NavigatorItem::Created() {
    // Attached once, but the zone is read at the click, so a row that is loaded again leads to its
    // new place.
    for (const auto& button : {_goButton, _comicsButton})
        listening += button->OnClick.Add([this](auto&) { _navigator->ChangeZone(_libItem); });
}

static bool IsReached(const ZoneLibItem& zone) {
    // If the last zone in this list has order 4, zone 4 counts as reached and zone 5 does not.
    // With an empty list no zone is reached.
    const auto reached = ZoneLibrary::Instance()->GetAllZonesBeforeLevel(true);
    return !reached.empty() && zone.order <= reached.back()->order;
}

void NavigatorItem::Load(Navigator& navigator, const Row<ZoneLibItem>& zone) {
    _navigator = &navigator;
    _libItem = zone;
    const bool isReached = IsReached(*zone);
    // The zone that PrepareZones adds as a preview is not reached yet: its row is dimmed, its go
    // button locked and its comics button hidden.
    _opacityGroup->SetOpacity(isReached ? 1 : 0.7f);
    isReached ? _goButton->Unlock() : _goButton->Lock();
    _comicsButton->object.SetActive(isReached);
    SetText();
    SetSprite();
}

void NavigatorItem::SetText() const {
    const ZoneLibrary& zones = *ZoneLibrary::Instance();
    const std::vector<int> levels = zones.GetUsualLevelsInZone(*_libItem);
    auto order = [](int id) {
        // Players see the point number of a level, not its id. An id that the library lacks gives
        // 0.
        const auto level = LevelLibrary::Instance()->GetItem(id);
        return level ? level->pointId : 0;
    };
    int stars = 0;
    for (const int id : levels)
        if (const auto level = LevelLibrary::Instance()->GetItem(id))
            stars += game::map::IMapGame::Instance()->GetStars(*level);
    _order->SetText(std::to_string(_libItem->order));
    _mapLabel->SetText(_libItem->title);
    _levels->SetText(
        fmt::format("{}-{}", order(zones.GetMinLevelInZone(*_libItem)), order(zones.GetMaxLevelInZone(*_libItem))));
    // Three stars per level: ten levels with 24 stars won read "24/30". A level missing from the
    // library adds no stars but still counts in the total.
    _starsCount->SetText(fmt::format("{}/{}", stars, levels.size() * 3));
}

void NavigatorItem::SetSprite() const {
    const auto statue = game::library::StatueLibrary::Instance()->GetInZone(*_libItem);
    _statue->object.SetActive(statue != nullptr);
    if (!statue) return;
    const game::player::Player* player = game::player::Player::Instance();
    // Without a player the statue counts as not collected, and the locked icon is used.
    const bool isCollected = player && player->Statues()->IsCollected(statue->id);
    _statue->SetSprite(isCollected ? game::assets::GameAssetsController::Instance()->GetSpriteFromAtlasByName(
                                         "StatuesSmall", fmt::format("relic_{}", statue->id))
                                   : _lockedStatueIco);
}

// ---- All of them

void Navigator::Load() { _title->SetText(game::library::Texts<game::library::HudTexts>()->gamePanel.navigatorHint); }

void Navigator::AttachListeners() {
    SubPanel::AttachListeners();
    listeners += _scroll->OnFill.Add([this](int index, engine::Object& row) {
        row.Get<NavigatorItem>()->Load(*this, _zones[static_cast<size_t>(index)]);
    });
}

void Navigator::Show() {
    SubPanel::Show();
    // The zones have to be ready before InitData, because filling a row indexes into them. They
    // are collected on each show, as progress may have added some.
    PrepareZones();
    _scroll->InitData(static_cast<int>(_zones.size()));
}

void Navigator::PrepareZones() {
    _zones = ZoneLibrary::Instance()->GetAllZonesBeforeLevel(true);
    if (_zones.empty()) return;
    // One zone beyond the reached ones is added if its first level is within the client's last
    // level. With zone 4 reached and zone 5 starting at point 81, a lastLevel of 80 leaves it out
    // and 81 lets it in.
    if (const auto next = ZoneLibrary::Instance()->GetItemByOrder(_zones.back()->order + 1)) {
        const auto level = LevelLibrary::Instance()->GetItem(ZoneLibrary::Instance()->GetMinLevelInZone(*next));
        if (level && level->pointId <= game::library::ControlLibrary::Instance()->Client()->lastLevel)
            _zones.push_back(next);
    }
    // Puts the furthest zone on top: 1, 2, 3 becomes 3, 2, 1. This has to come last, since the
    // code above takes the furthest zone from the back.
    std::ranges::reverse(_zones);
}

void Navigator::ChangeZone(const Row<ZoneLibItem>& zone) {
    services::GameAnalyticsController::LogEvent(
        services::CompasMetaData({.status = "location", .id = static_cast<uint32_t>(zone->id)}));
    MapScene& map = *MapScene::Instance();
    // Compares the pictures, not the ids: another zone on the same picture is not elsewhere,
    // though it still goes through ChangeZone below.
    const bool isElsewhere = zone->pictureMap != map.CurrentZone().pictureMap;
    game::meta::GameAdsController::Instance()->NeedShowOnNavigationAds = isElsewhere;
    // From the endless event the map itself has to come up first, so neither closing the list nor
    // comparing ids is done here.
    if (!game::map::IMapGame::Instance()->IsMapBeingPlayed()) return map.ComeUpAt(zone);
    // The list closes before the camera moves; MapHud listens for this and gives back its lock on
    // the camera.
    ShowBtn().ChangeState(true, false);
    Disable();
    // The player is in this zone already, so moving the camera is enough.
    if (zone->id == map.CurrentZone().id) return map.MoveCameraOnInit(false);
    map.ChangeZone(zone, MapScene::EChangeZoneType::Navigator, false);
}

}  // namespace ui
