#pragma once
#include "game/assets/PreloadedBundle.h"
#include "game/meta/events/EventController.h"

namespace game::meta {

// The levels without end that wait behind the last one of the saga. They are the saga's own, drawn by hardness, which
// comes in waves. Time plays no part: it lasts as long as the player stands at the last level.
class AutoEventController final : public EventController {
public:
    AutoEventController() : EventController(EventType::AutoEvent) {}

    bool IsActive() const override;
    bool IsReadyToShow() const override;

    library::Row<library::LevelLibItem> GetAutoEventLevel() const;  // the level to be won next; null if there is none
    // The number of that level, from 1.
    int CurrentLevelEventIndex() const { return _derivedSaveItem->currentPlayedLevelIndex; }
    void SetLevelComplete();
    int LastLevelStarsCount = 0;  // the stars of the last level that was won

    // The event's pictures; null until they load.
    assets::AssetFactoryPtr Factory() const { return _pictures.Factory(); }

    bool TryOn(int64_t time) override;
    bool TryOff(int64_t time) override;
    void LoadBundles() override;
    void ResetSaveData() override;

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override;
    void Init() override;

private:
    bool TurnOnEvent() override;
    void CheckData();
    void FindLevels();
    void SetCurrentLevel();
    int TryGetLevelIdForPlay(library::ELevelHardness hardness);
    std::vector<int>* LevelsOf(library::ELevelHardness hardness);

    player::AutoEventItem* _derivedSaveItem = nullptr;
    std::vector<int> _easy, _medium, _hard;
    bool _canGetLevels = false;  // whether the saga has levels of any hardness that is asked for

    assets::PreloadedBundle _pictures;
    bool _lacksBundle = false;  // it has been reported that the tables have no pictures
};

}  // namespace game::meta
