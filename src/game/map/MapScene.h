#pragma once
#include <memory>

#include "base/InstanceOf.h"
#include "engine/draw/Camera.h"
#include "game/assets/IAssetFactory.h"
#include "game/library/BundleLibrary.h"
#include "game/map/CameraController.h"
#include "game/map/ComicsController.h"
#include "game/map/MapClickableItemsManager.h"
#include "game/scenes/BaseScene.h"

namespace game::map {

// The saga's map. It shows one part at a time: all zones that are drawn on one picture, from a bundle of their own.
// Where the player goes on to another part, the way leads through a transition, and this scene is prepared anew.
class MapScene final : public scenes::BaseScene {
public:
    static constexpr const char* SCENE_NAME = "Map";
    enum class EChangeZoneType { Manual, LastLevel, Navigator };

    static MapScene* Instance() { return InstanceOf<MapScene>::Current(); }
    MapScene() : BaseScene(SCENE_NAME) {}

    const library::ZoneLibItem& CurrentZone() const { return *_currentZone; }
    map::CameraController& CameraController() const { return *_cameraController; }
    const engine::Camera& MainCamera() const { return *_mainCamera; }
    ComicsController& Comics() { return _comics; }
    // Whether the camera stands still, and all is shown.
    bool IsReadyForInteraction() const { return _isReadyForInteraction; }
    Event<> ReadyForInteractionEvent;
    // Whether, besides, the cat has arrived and no new place is about to open. Nobody waits for a map that was left.
    bool IsAtRest() const;
    static bool IsOnline();
    // Whether the level's file is on the device, or a network could bring it.
    static bool IsInReach(const library::LevelLibItem& level);

    // The node of that level; null if the shown part of the map has none.
    Pillow* GetUsualLevelPillow(int levelOrder) const;
    engine::Object* Cat() const { return _pointerOnMap ? _pointerOnMap->Find("Walker/Cat") : nullptr; }
    Statue* GetStatue(int statueId) const { return _items ? _items->GetStatueById(statueId) : nullptr; }

    // `onDone` comes so many seconds after the camera has arrived, in a later frame at the earliest.
    void MoveCameraToPoint(engine::Vec2 point, bool immediately, core::Action onDone = {}, float onDoneDelay = 0);
    void MoveCameraOnInit(bool immediately = true);

    // Without a transition the map shows the zone when it is prepared the next time. Where the part isn't on the
    // device, the map stays as it is until the player has waited for it and wants to go on.
    void ChangeZone(const library::Row<library::ZoneLibItem>& zone, EChangeZoneType type, bool changeOnlyState);
    // Leads to this zone from the scene that is being played.
    void ComeUpAt(const library::Row<library::ZoneLibItem>& zone);
    void NextMap(EChangeZoneType type) { GoToNeighbour(type, 1); }
    void PrevMap(EChangeZoneType type) { GoToNeighbour(type, -1); }
    void RepeatDownloads();  // asks again for parts of the map that couldn't be had

    void LockAll(bool locked);  // locks nodes, statues and the panels around the map
    void LockItemsWithExcept(const MapClickableItem* item) { _items->LockItemsWithExcept(item); }
    void UnlockAllItems() {
        if (_items) _items->UnlockAllItems();
    }

    void Fields(engine::FieldList& list) override;

private:
    // Where the camera begins on a new part. By compass it stays at the player's level: no new stars are to be seen.
    enum class Arrival { AtPlayer, ByCompass, AtZone, FromBelow, FromAbove };

    std::shared_ptr<core::Process> PerformCreateInitProcess() override;
    void PerformPrepareToActivate(core::Action onDone) override;
    void PerformActivate() override;
    void PerformPrepareToDeactivate() override;
    void PerformDeactivate() override;
    void PerformDispose() override;

    void LoadMap(core::Action onDone);
    void PreloadMap(core::Action onDone);
    void OnPartMissing(core::Action onDone);
    library::Row<library::ZoneLibItem> ZoneInItsPlace();
    void DownloadMap(const library::Row<shared::BundleLibItem>& bundle, std::function<void(bool plays)> onClosed);
    void BeginDownload(const library::Row<shared::BundleLibItem>& bundle);
    void InitMap();
    void ClearMap();
    engine::Rect FindBounds() const;
    void CreateClouds();
    void UpdateMap();
    void PutPointer(Pillow* pillow);
    void LetCatWalkTo(const Pillow& pillow);
    void FollowCat(engine::Vec2 to);
    void OnCameraMoveEnd();
    void GoToNeighbour(EChangeZoneType type, int step);
    bool IsFirstMap() const;

    InstanceOf<MapScene> _instance{this};
    engine::Ref<engine::Object> _baseObject, _pointerOnMap, _location;
    // The template of the cat, which marks the level that is to be won next.
    std::shared_ptr<const engine::Template> _pointer;
    engine::Ref<engine::Camera> _mainCamera;
    std::unique_ptr<map::CameraController> _cameraController;
    std::unique_ptr<MapClickableItemsManager> _items;
    ComicsController _comics;

    library::Row<library::ZoneLibItem> _currentZone;  // the zone that is shown, or is to be shown next
    library::Row<library::ZoneLibItem> _lastShownZone;
    bool _hasToldOfMissing = false;
    int _shownMap = 0;                                   // the pictureMap of `_location`; 0: there is none yet
    assets::AssetFactoryPtr _mapFactory, _shownFactory;  // the pictures of the current zone, and those of `_location`
    engine::Rect _bounds;
    Arrival _arrival = Arrival::AtPlayer;
    struct WaitsForCamera {
        core::Action onDone;
        float delay;
    };
    std::vector<WaitsForCamera> _waiting;
    int _levelOfCat = 0;  // the level at which the cat was last seen, on whichever part of the map
    engine::Vec2 _starsSeenFrom;
    bool _isReadyForInteraction = false;
    Subscription _screen, _moveEnd;
    Subscriptions _loading;
    OrderedMap<int, Subscriptions> _downloads;  // listeners to downloads, by the ids of the bundles
    std::vector<library::Row<shared::BundleLibItem>> _failedDownloads;
};

}  // namespace game::map
