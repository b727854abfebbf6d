/*
 * Runs the map's screen: it loads the art of the part that holds the current zone, builds nodes,
 * statues and clouds on it, places the camera and leads on to other parts. Preparing does this
 * while the map is hidden and its items locked; activating plays what has changed. _currentZone
 * tells which part is wanted and _shownMap which one is built: where they differ, the old part is
 * torn down on leaving and the new one built on coming. _arrival carries the kind of journey to
 * the camera's first place, and UpdateMap sets it back to AtPlayer.
 */
#include "game/map/MapScene.h"

#include <cmath>
#include <numbers>

#include "core/Juggler.h"
#include "core/process/ProcessFactory.h"
#include "engine/device/OnlineStatus.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"
#include "game/assets/DownloadDispatcher.h"
#include "game/assets/GameAssetsController.h"
#include "game/assets/WebAssetBundleLoadingManager.h"
#include "game/levels/LevelImporterController.h"
#include "game/map/IMapGame.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/framework/ScreenWatcher.h"

namespace game::map {

using assets::GameAssetsController;
using engine::Rect;
using engine::Vec2;
using library::ZoneLibrary;

COMPONENT(MapScene, Component, _baseObject, _pointer, _mainCamera)

// The art ends below the top of its last piece, and above the bottom of a later part's first one: clouds close both.
static constexpr float CLOUDS_TOP_OFFSET = 5, CLOUDS_DOWN_OFFSET = 7;

bool MapScene::IsOnline() { return engine::OnlineStatus::Instance()->IsOnline(); }
bool MapScene::IsInReach(const library::LevelLibItem& level) {
    return IsOnline() || levels::LevelImporterController::Instance()->HasLevel(level);
}

// ---- The scene's steps

std::shared_ptr<core::Process> MapScene::PerformCreateInitProcess() {
    // The list is indexed by the level's number and may have gaps. Without a level or a zone for
    // the number, the map begins with the first zone.
    const auto& levels = library::LevelLibrary::Instance()->LevelsByOrder();
    const auto order = static_cast<size_t>(IMapGame::Instance()->CurrentLevelOrder());
    if (order < levels.size() && levels[order])
        _currentZone = ZoneLibrary::Instance()->GetZoneByLevel(levels[order]->id);
    if (!_currentZone) _currentZone = ZoneLibrary::Instance()->FirstZone();
    _cameraController = std::make_unique<map::CameraController>(*_mainCamera);
    _moveEnd = _cameraController->OnCameraMoveEnd.Add([this] { OnCameraMoveEnd(); });
    return core::ProcessFactory::CreateEmpty();
}

void MapScene::PerformPrepareToActivate(core::Action onDone) {
    _screen =
        ui::ScreenWatcher::Instance()->OnRectDimensionsChanged.Add([this] { _cameraController->ResetCameraData(); });
    _baseObject->SetActive(false);
    _hasToldOfMissing = false;
    // Art that is still there from the last visit is used again; only another part is built anew.
    // In the first case the camera moves here only after a journey, as UpdateMap looks after the
    // player's own return.
    LoadMap([this, onDone = std::move(onDone)] {
        if (_shownMap != _currentZone->pictureMap) {
            InitMap();
        } else {
            _cameraController->Activate(_bounds);
            _items->ShowItems();
            if (_arrival != Arrival::AtPlayer) MoveCameraOnInit();
        }
        // Stays so until PerformActivate, so nothing can be touched during the transition.
        _items->LockItemsWithExcept(nullptr);
        _lastShownZone = _currentZone;
        onDone();
    });
}

void MapScene::PerformActivate() {
    _baseObject->SetActive(true);
    // Set before UpdateMap, which may start a camera move and take it back. If that move is still
    // running below, OnCameraMoveEnd raises the event in place of this method.
    _isReadyForInteraction = true;
    UpdateMap();
    _items->UnlockAllItems();
    IMapGame::Instance()->ShowMapUI();
    if (_isReadyForInteraction) ReadyForInteractionEvent();
    IMapGame::Instance()->ShowMapPopups();
    if (_comics.IsExpected())
        core::Juggler::InvokeAfterWaitFrame(
            this, [this] { _comics.TryShowComics(); }, 1);
    ui::ScreenWatcher::Instance()->SetMainCamera(*_mainCamera);
}

void MapScene::PerformPrepareToDeactivate() {
    _screen = nullptr;
    LockAll(false);  // who waits for the camera has nothing to show any more
    IMapGame::Instance()->HideMapUI();
    _cameraController->Deactivate();
}

void MapScene::PerformDeactivate() {
    // ChangeZone has set the new zone by now if the player travels to another part. On the way
    // into a level both are the same, and the art stays for the return.
    if (_shownMap != _currentZone->pictureMap) ClearMap();
    _baseObject->SetActive(false);
}

// Windows that are open close after it.
void MapScene::PerformDispose() {
    _cameraController->Deactivate();
    // Drops the wait for closing windows too, so their closing no longer calls into the comics.
    _comics = {};
    ClearMap();
}

// ---- A part of the map

static library::Row<shared::BundleLibItem> BundleOf(const library::ZoneLibItem& zone) {
    return library::BundleLibrary::Instance()->GetItem(zone.pictureMap);
}

// Not yet on the device, but in the network.
static bool HasToCome(const library::Row<shared::BundleLibItem>& bundle) {
    GameAssetsController& assets = *GameAssetsController::Instance();
    return bundle && MapScene::IsOnline() && !assets.HasBundle(*bundle) &&
           !assets.GetAssetFactory(bundle.get())->IsLoaded();
}

// The player may close the window before all is there: the way goes on then, too.
void MapScene::LoadMap(core::Action onDone) {
    if (const auto bundle = BundleOf(*_currentZone); HasToCome(bundle))
        DownloadMap(bundle, [this, onDone = std::move(onDone)](bool) {
            assets::WebAssetBundleLoadingManager::Instance()->Start();
            PreloadMap(onDone);
        });
    else
        PreloadMap(std::move(onDone));
}

void MapScene::PreloadMap(core::Action onDone) {
    // Subscriptions of an earlier try go first, or its error would be answered along with the new
    // one. The new ones are made before the loading begins, so no result is missed.
    _loading.clear();
    _mapFactory = GameAssetsController::Instance()->GetAssetFactory(BundleOf(*_currentZone).get());
    if (!_mapFactory) return OnPartMissing(std::move(onDone));
    _loading += _mapFactory->OnError([this, onDone] { OnPartMissing(onDone); });
    // A bundle that loads but has no "location" in it counts as missing, because InitMap builds
    // the part from that object.
    _loading += _mapFactory->OnPreloadAllAssets(
        [this, onDone] { _mapFactory->Contains("location") ? onDone() : OnPartMissing(onDone); });
    _mapFactory->PreloadAllAssets();
}

// The player hears of it, and it is tried once more. Then another part is shown.
void MapScene::OnPartMissing(core::Action onDone) {
    _loading.clear();
    // The first miss shows the alert and loads again. From the second on another part takes its
    // place; if there is none, the alert comes again.
    if (const auto other = _hasToldOfMissing ? ZoneInItsPlace() : nullptr) {
        _currentZone = other;
        _arrival = Arrival::AtPlayer;
        return PreloadMap(std::move(onDone));
    }
    _hasToldOfMissing = true;
    IMapGame::Instance()->OpenInternetAlert(While(this, [this, onDone] { LoadMap(onDone); }));
}

// The part that the map had, or the nearest earlier one on the device.
library::Row<library::ZoneLibItem> MapScene::ZoneInItsPlace() {
    // The last shown zone is offered once only. If that one fails as well, the search below goes
    // to ever lower orders, so it comes to an end.
    auto last = std::exchange(_lastShownZone, nullptr);
    if (last && last->pictureMap != _currentZone->pictureMap) return last;
    library::Row<library::ZoneLibItem> nearest;
    // For a missing zone of order 12, with the bundles of zones 5 and 9 on the device, this finds
    // 9.
    for (const auto& zone : ZoneLibrary::Instance()->EnumerateItems()) {
        const auto bundle = BundleOf(*zone);
        if (zone->order < _currentZone->order && zone->pictureMap != _currentZone->pictureMap && bundle &&
            GameAssetsController::Instance()->HasBundle(*bundle) && (!nearest || nearest->order < zone->order))
            nearest = zone;
    }
    return nearest;
}

void MapScene::DownloadMap(const library::Row<shared::BundleLibItem>& bundle,
                           std::function<void(bool plays)> onClosed) {
    assets::AssetsDownloadDispatcher::Instance()->AddAsset(*bundle);  // the window tells of it at once
    IMapGame::Instance()->OpenBundlesDownload(While(this, [this] { RepeatDownloads(); }),
                                              While(this, std::move(onClosed)));
    BeginDownload(bundle);
}

// Tells the book how it goes, whether the window is open or not.
void MapScene::BeginDownload(const library::Row<shared::BundleLibItem>& bundle) {
    auto* book = assets::AssetsDownloadDispatcher::Instance();
    book->AddAsset(*bundle);
    assets::WebAssetBundleLoadingManager::Instance()->Start();
    const auto factory = GameAssetsController::Instance()->GetAssetFactory(bundle.get());
    // One set for each bundle: a repeated download replaces the earlier subscriptions, so progress
    // isn't told twice.
    Subscriptions& download = _downloads[bundle->id];
    download.clear();
    download += factory->OnProgressChange.Add([=](float progress) { book->SetProgressChange(*bundle, progress); });
    download += factory->OnReady([=] { book->SetDownloaded(*bundle); });
    download += factory->OnError([=, this] {
        _failedDownloads.push_back(bundle);
        book->SetError(*bundle);
    });
}

void MapScene::RepeatDownloads() {
    // The list is emptied before the loop, as a download that fails again adds itself to it.
    for (const auto& bundle : std::exchange(_failedDownloads, {})) BeginDownload(bundle);
}

// The order counts. ClearMap resets _shownMap, so it runs before the new value is set. The bounds
// are measured on the new location, the camera and the clouds need the bounds, and the first
// camera move needs the nodes.
void MapScene::InitMap() {
    ClearMap();
    _location = _mapFactory->InstantiateObject("location", &*_baseObject);
    _shownFactory = _mapFactory;
    _shownMap = _currentZone->pictureMap;
    _bounds = FindBounds();
    _cameraController->Activate(_bounds);
    _items = std::make_unique<MapClickableItemsManager>(*_location, *_currentZone);
    CreateClouds();
    MoveCameraOnInit();
}

void MapScene::ClearMap() {
    IMapGame::Instance()->SetComicsShowed(false);  // stars that are still landing go with it
    // The items go before the objects they stand on, and the factory after the objects that use
    // its pictures. With _shownMap at 0, the next visit builds the part anew.
    _items.reset();
    _shownMap = 0;
    if (_location) Destroy(_location.Get());  // with the pointer and the clouds
    // Its pictures take more memory than all the rest.
    if (_shownFactory) GameAssetsController::Instance()->DestroyAssetFactory(std::exchange(_shownFactory, nullptr));
}

bool MapScene::IsFirstMap() const { return ZoneLibrary::Instance()->GetFirstZoneOfMap(*_currentZone)->order < 2; }

Rect MapScene::FindBounds() const {
    const auto& pieces = _location->Find("Decors/Bg")->Children();  // from the bottom to the top
    const auto& first = *pieces.front()->Get<engine::SpriteRenderer>();
    const auto& last = *pieces.back()->Get<engine::SpriteRenderer>();
    const Rect low = first.WorldBounds(), high = last.WorldBounds();
    // The upper border of the last sprite, in world units, less what the clouds may cover. With a
    // border of 800 pixels at 100 pixels per unit, 8 - 5 = 3 units are cut off the top.
    const float hidden = last.Sprite()->border.top / last.Sprite()->pixelsPerUnit - CLOUDS_TOP_OFFSET;
    // Only later parts reach below their first piece: with its lower edge at -10, the bounds begin
    // at -17.
    const float bottom = low.y - (IsFirstMap() ? 0 : CLOUDS_DOWN_OFFSET), top = high.y + high.height - hidden;
    return {low.x, bottom, high.x + high.width - low.x, top - bottom};
}

void MapScene::CreateClouds() {
    engine::Object& bg = *_location->Find("Decors/Bg");
    auto put = [&](const char* name, float y) {
        if (engine::Object* clouds = GameAssetsController::Instance()->MainUi()->InstantiateObject(name, &bg, true))
            clouds->transform.SetWorldPosition({0, y, 0});
    };
    // The offsets cancel those in FindBounds, so the clouds sit by the edge of the art: 1 unit
    // above the last sprite's border line, and half a unit below the first piece.
    put("CloudsTop", _bounds.y + _bounds.height - CLOUDS_TOP_OFFSET + 1);
    if (!IsFirstMap()) put("CloudsBottom", _bounds.y + CLOUDS_DOWN_OFFSET - 0.5f);
}

// ---- Coming back

// New stars and nodes are played once the camera is where they are.
void MapScene::UpdateMap() {
    PutPointer(_items->LastUnlockedPillow());
    const Pillow* played = _items->LastPlayedPillow();
    // Reading it also resets it, so a journey counts for one visit. After one the camera stays
    // where MoveCameraOnInit has sent it, and the items update at once.
    const bool hasTravelled = std::exchange(_arrival, Arrival::AtPlayer) != Arrival::AtPlayer;
    auto update = [this] { _items->UpdateItems(); };
    if (!played || hasTravelled) return update();
    // Kept for FollowCat, which compares it with the camera's goal to learn whether the player has
    // scrolled away.
    _starsSeenFrom = played->Middle();
    MoveCameraToPoint(_starsSeenFrom, true, update);
}

// It sets out when the last star has landed, and arrives as the new level has its colours.
static void WalkOnceSeen(engine::Object& cat, Vec2 from, const core::Action& onSetOut) {
    constexpr float LastStar = 0.9f, Arrival = 2, HopHeight = 0.6f, InFront = -0.5f;
    constexpr int Hops = 3;
    // Goes from `from` to the node's own origin as part runs from 0 to 1, with three hops on the
    // way. Halfway, sin(1.5 pi) is -1, so the cat is at the full 0.6 above the middle of its path.
    // The depth turns 0 only on arrival, and IsAtRest reads that.
    auto stand = [&cat, from](float part) {
        const float height = HopHeight * std::abs(std::sin(part * Hops * std::numbers::pi_v<float>));
        cat.transform.SetPosition({from.x * (1 - part), from.y * (1 - part) + height, part < 1 ? InFront : 0});
    };
    stand(0);
    // The cat already waits at its start; the look is repeated until nothing covers the map, so
    // the walk isn't missed.
    if (IMapGame::Instance()->IsMapCovered()) {
        core::Juggler::InvokeAfterWaitFrame(
            &cat, [=, &cat] { WalkOnceSeen(cat, from, onSetOut); }, 1);
        return;
    }
    // The walk takes 2 - 0.9 = 1.1 seconds after a delay of 0.9, and onSetOut comes at that same
    // 0.9.
    engine::Animate(Arrival - LastStar, stand).SetEase(engine::Ease::Linear).SetDelay(LastStar).SetOwner(&cat);
    core::Juggler::Invoke(&cat, LastStar, onSetOut);
}

void MapScene::PutPointer(Pillow* pillow) {
    if (_pointerOnMap) Destroy(_pointerOnMap.Get());
    if (!pillow) return;
    // The pointer hangs on the node, so the walker's positions are relative to it and zero means
    // arrived.
    _pointerOnMap = &_pointer->Instantiate(pillow->object);
    LetCatWalkTo(*pillow);
}

bool MapScene::IsAtRest() const {
    const bool isCatThere = !_pointerOnMap || _pointerOnMap->Find("Walker")->transform.Position().z == 0;
    return !IsActive() || (_isReadyForInteraction && isCatThere && !_comics.IsExpected());
}

// From the level that was to be won before. After a change of place that one isn't there: the cat comes from below.
void MapScene::LetCatWalkTo(const Pillow& pillow) {
    constexpr Vec2 FromBelow{0, -6};
    const int before = std::exchange(_levelOfCat, pillow.LibItem().id);
    // No walk on the first visit, when no level is noted yet, nor while the level is still the
    // same.
    if (before == 0 || before == _levelOfCat) return;
    const Pillow* last = _items->GetPillowByLevel(before);
    // With the old node at (3, 10) and the new one at (5, 14), the walk starts from (-2, -4).
    WalkOnceSeen(*_pointerOnMap->Find("Walker"), last ? last->Place() - pillow.Place() : FromBelow,
                 While(this, [this, to = pillow.Middle()] { FollowCat(to); }));
}

// Unless somebody looks elsewhere by now.
void MapScene::FollowCat(Vec2 to) {
    if (_cameraController->Goal() == _starsSeenFrom) MoveCameraToPoint(to, false);
}

// ---- The camera

void MapScene::MoveCameraToPoint(Vec2 point, bool immediately, core::Action onDone, float onDoneDelay) {
    // Both the flag and the waiting action are set before the camera is asked, so that a move
    // which ends within the call finds them in place.
    _isReadyForInteraction = false;
    if (onDone) _waiting.push_back({std::move(onDone), onDoneDelay});
    _cameraController->MoveCameraToPoint(point, immediately);
}

// Whoever hears that the map is ready may move the camera again, and so come back here.
void MapScene::OnCameraMoveEnd() {
    // Raised before anyone is told, since a listener that starts a new move lowers it again and
    // that must last.
    _isReadyForInteraction = true;
    for (const auto& one : std::exchange(_waiting, {})) core::Juggler::Invoke(this, one.delay, one.onDone);
    ReadyForInteractionEvent();
}

void MapScene::MoveCameraOnInit(bool immediately) {
    const ZoneLibrary& zones = *ZoneLibrary::Instance();
    const Pillow* pillow = nullptr;
    switch (_arrival) {
        // Coming from above shows the last level of the part's highest zone, coming from below the
        // first level of its lowest.
        case Arrival::FromAbove:
            pillow = _items->GetPillowByLevel(zones.GetMaxLevelInZone(*zones.GetLastZoneOfMap(*_currentZone)));
            break;
        case Arrival::FromBelow:
            pillow = _items->GetPillowByLevel(zones.GetMinLevelInZone(*zones.GetFirstZoneOfMap(*_currentZone)));
            break;
        case Arrival::AtZone: pillow = _items->GetPillowByLevel(zones.GetMinLevelInZone(*_currentZone)); break;
        // The node to be won next may lie in another part. Then the last played one serves, and
        // after it the last level of the current zone. Without any node the camera isn't moved.
        case Arrival::AtPlayer:
        case Arrival::ByCompass:
            pillow = _items->LastUnlockedPillow();
            if (!pillow) pillow = _items->LastPlayedPillow();
            if (!pillow) pillow = _items->GetPillowByLevel(zones.GetMaxLevelInZone(*_currentZone));
            break;
    }
    if (pillow) MoveCameraToPoint(pillow->Middle(), immediately);
}

Pillow* MapScene::GetUsualLevelPillow(int levelOrder) const {
    const auto& levels = library::LevelLibrary::Instance()->LevelsByOrder();
    // A negative number becomes a huge one here and fails the size check, so it gives null like
    // one past the end.
    const auto place = static_cast<size_t>(levelOrder);
    return _items && place < levels.size() && levels[place] ? _items->GetPillowByLevel(levels[place]->id) : nullptr;
}

void MapScene::LockAll(bool locked) {
    _cameraController->LockRaycast(locked);
    IMapGame::Instance()->LockCanvas(locked);
}

// ---- Travelling

static bool CanBeShown(const library::ZoneLibItem& zone) {
    const auto bundle = BundleOf(zone);
    return MapScene::IsOnline() || (bundle && GameAssetsController::Instance()->HasBundle(*bundle));
}

// Makes `zone` the current one and goes there: by a camera glide within the part, or by a
// transition to another. With `changeOnlyState` only the zone is noted, with no movement, window
// or download.
void MapScene::ChangeZone(const library::Row<library::ZoneLibItem>& zone, EChangeZoneType type, bool changeOnlyState) {
    const bool isOnThisMap = zone->pictureMap == _currentZone->pictureMap;
    IMapGame& game = *IMapGame::Instance();
    if (!changeOnlyState && !game.IsMapBeingPlayed()) return;  // a transition leads somewhere already
    if (!isOnThisMap && !CanBeShown(*zone)) {
        // The journey doesn't take place, so the arrival that a caller such as GoToNeighbour has
        // set mustn't steer the next visit.
        _arrival = Arrival::AtPlayer;
        if (!changeOnlyState) game.OpenInternetAlert({});
        return;
    }
    if (const auto bundle = BundleOf(*zone); !isOnThisMap && !changeOnlyState && HasToCome(bundle)) {
        // The arrival is put aside while the download window is open and given back only if the
        // player goes on. Closing the window otherwise leaves the map as if no journey had been
        // asked for.
        const Arrival arrival = std::exchange(_arrival, Arrival::AtPlayer);
        return DownloadMap(bundle, [=, this](bool plays) {
            if (!plays) return;
            _arrival = arrival;
            ChangeZone(zone, type, false);
        });
    }
    _currentZone = zone;
    if (!changeOnlyState && isOnThisMap) {
        const int level = ZoneLibrary::Instance()->GetMinLevelInZone(*zone);
        if (const Pillow* pillow = _items->GetPillowByLevel(level)) MoveCameraToPoint(pillow->Place(), false);
    } else if (!changeOnlyState) {
        // Tells this visit from a plain return: the camera starts by the same rule, but UpdateMap
        // sees a journey and doesn't jump to the last played node.
        if (_arrival == Arrival::AtPlayer) _arrival = Arrival::ByCompass;
        switch (type) {
            case EChangeZoneType::Manual: game.OnChangeLocationManual(); break;
            case EChangeZoneType::LastLevel: game.OnChangeLocationLastLevel(); break;
            case EChangeZoneType::Navigator: game.OnChangeLocationNavigator(); break;
        }
    }
}

void MapScene::ComeUpAt(const library::Row<library::ZoneLibItem>& zone) {
    IMapGame& game = *IMapGame::Instance();
    // Asked here because ChangeZone gives up without an alert when it changes only the state.
    if (zone->pictureMap != _currentZone->pictureMap && !CanBeShown(*zone)) return game.OpenInternetAlert({});
    ChangeZone(zone, EChangeZoneType::Navigator, true);
    // Set after ChangeZone, which may reset it.
    _arrival = Arrival::AtZone;
    game.OnChangeLocationManual();
}

void MapScene::GoToNeighbour(EChangeZoneType type, int step) {
    const ZoneLibrary& zones = *ZoneLibrary::Instance();
    // In a part with zones 4 to 6, a step of 1 leads to zone 7 and a step of -1 to zone 3,
    // whichever zone is current.
    const auto edge = step > 0 ? zones.GetLastZoneOfMap(*_currentZone) : zones.GetFirstZoneOfMap(*_currentZone);
    const auto next = zones.GetItemByOrder(edge->order + step);
    // Checked before _arrival is touched: ChangeZone would also return during a transition, but
    // would leave the new arrival behind.
    if (!next || !IMapGame::Instance()->IsMapBeingPlayed()) return;
    _arrival = step > 0 ? Arrival::FromBelow : Arrival::FromAbove;
    services::GameAnalyticsController::LogEvent(services::CloudsMetaData({.id = static_cast<uint32_t>(next->id)}));
    ChangeZone(next, type, false);
}

}  // namespace game::map
