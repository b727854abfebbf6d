#pragma once
#include "game/library/rewards/ChestsLibrary.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/ProgressData.h"

namespace game::player {

// Two kinds of chests: one that stars fill, and one that waits at every so many levels. All that are full are taken at
// once: whoever shows the reward draws it first, gives it, and then marks them as taken.
class ChestsController final : public PlayerSubcontroller {
public:
    using EChestType = library::EChestType;

    Event<> OnForLevelChestChange, OnForStarsChestChange;  // told when chests of that kind were taken

    bool CanShowByTargeting(EChestType chestType) const;
    bool CanShowForStarsChest() const { return CanShowByTargeting(EChestType::stars); }
    bool CanShowForLevelProgressChest() const;
    int CanTakeStarsChestsCount() const;
    int CanTakeLevelProgressChestsCount() const;
    bool CanTakeDrop(EChestType chestType) const { return CountToTake(chestType) > 0; }
    // What full chests of that kind hold, drawn anew each time.
    std::vector<shared::DropData> GetDropForChests(EChestType chestType) const;
    void SetTakeChest(EChestType chestType);

    std::string CountStarsForPanel() const;  // the stars in the chest, such as "5/30"
    int CurrentTakenStars() const { return _chestsData->newStarsGet; }
    int CountStarsForOpenChest() const;
    int NearestChestLevelProgress() const;  // the level at which the next chest waits

    // What the panels have shown last, so that they can animate the difference.
    bool LastIsCompleteStateChestForStars = false, LastIsCompleteStateChestForLevel = false;
    int LastStarsShowCount = 0;
    void SetLastShowCountAndCompletStateForStarsChest();
    void SetLastShowCountAndCompletStateForLevelProgressChest();
    bool ComicsShowed = false;  // whether stars fly or a comic is shown: then no chest is opened

    void ReloadData(PlayerData& newData) override;
    void Clear() override;
    void Init() override;
    void Dispose() override { Clear(); }

private:
    int CountToTake(EChestType chestType) const;
    void OnStarsChange(int addStarsCount);
    void FindMilestones();

    ChestsData* _chestsData = nullptr;
    std::vector<int> _milestones;  // the levels at which chests wait, from the first on
    Subscription _stars;
};

}  // namespace game::player
