#pragma once
#include "game/library/map/LevelLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/ProgressData.h"
#include "game/player/rewards/Drops.h"
#include "game/shared/LevelResult.h"

namespace game::player {

// How far the player has come on the map, and the stars of each level. Usual levels are won in their order; bonus
// levels hang beside them and count for themselves.
class LevelController final : public PlayerSubcontroller {
public:
    using LevelLibItem = library::LevelLibItem;

    Event<> OnCurrentLevelChanged;
    Event<const library::ZoneLibItem&> OnZoneCompleted;
    Event<int> OnUsualTotalStarsCountChange;  // told how many stars have come
    Event<const LevelLibItem&, const shared::LevelResult&> OnLevelFinished;

    int CurrentLevelOrder();  // the next level, never beyond the last one that is offered; repairs what is stored
    int RawCurrentLevelOrder() const;
    int CurrentLevelId() const;  // the id of the next level; 0 if there is none
    int LevelsCompleteCount() const { return static_cast<int>(_levelData->stars.size()); }
    uint32_t TotalStarsCount() const { return _levelData->totalStars; }
    const std::vector<uint32_t>& CurrentBonusLevelOrder() const { return _levelData->currentBonusLevelOrders; }
    const PlannedLevelInfo& PlannedLevel() const { return _levelData->plannedLevel; }
    int LastPlayedSeed() const { return _levelData->lastPlayedSeed; }
    bool IsPlayingLevel() const { return _levelData->isPlayingLevel; }
    library::Row<LevelLibItem> CurrentPlayedLevel() const { return _playedLevel; }  // the last level that was finished
    library::Row<LevelLibItem> CurrentPlayingLevel() const { return _playingLevel; }

    bool IsComplete(int levelId) const;
    bool IsAvailable(int levelId);
    int GetStars(const LevelLibItem& levelLibItem) const;
    int GetStarsForBonusLevelsByOrder(int levelOrder) const;
    bool CanGetDrop(const LevelLibItem& level) const;

    void SetPlannedLevel(const LevelLibItem& level, bool fromAutoEvent);
    void SetPlayingLevel(const LevelLibItem& levelLibItem);
    void SetPlayedLevelSeed(int seed);
    void CountPlaying(const LevelLibItem& level);  // counts one more start of the level
    void SetDropGetted(const LevelLibItem& level);
    void FinishLevel(const shared::LevelResult& result);

    Drops StartLevelAdvDrop;  // the reward for an advert that is offered at a level's start

    void ReloadData(PlayerData& newData) override;
    void Clear() override { _levelData = nullptr; }
    void Init() override { RecountStars(); }
    void Dispose() override { Clear(); }

private:
    void Win(const LevelLibItem& level, int stars);
    void WinBonusLevel(const LevelLibItem& level, int stars);
    void WinUsualLevel(const LevelLibItem& level, int stars);
    uint32_t& StarsOf(const LevelLibItem& usual);
    void RecountStars();

    LevelData* _levelData = nullptr;
    library::Row<LevelLibItem> _playedLevel, _playingLevel;
};

}  // namespace game::player
