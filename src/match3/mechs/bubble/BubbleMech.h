/*
 * Holds the level settings, the listener and the mech for bubbles around tiles. The map from tile
 * to level is the central state: having an entry means being wrapped, and the questions about
 * sand, snitches and tile changes are answered from it. Cells are judged by their fixed tile,
 * which is why a bubble moves along with its tile without any update here.
 */
#pragma once
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/M3CountRelation.h"
#include "match3/core/Roles.h"
#include "match3/mechs/element/ElementGoal.h"

namespace match3 {

class BubbleLevelMech : public BaseLevelMech {
public:
    // Hits needed to burst a new bubble; at 0 or below there are no bubbles, whatever the other
    // settings say.
    int BubbleLevel = 0;
    std::vector<GridCell> BubblePoses;
    int MaxBubblesOnBoard = 0;  // below 1: no limit
    // Chance for each new plain colour tile; 0 leaves just the placed bubbles.
    float GenerationProbability = 0;
};
std::vector<BlockVersion> BubbleBlocks();

class IBubbleMechListener {
public:
    // The level is the one left after the hit, so at least 1; the final hit calls only
    // OnBubbleDestroyed.
    virtual void OnBubbleLevelChanged(Tile* parentTile, int bubbleLevel) = 0;
    // By now the tile is gone from BubbleLevelsByTile.
    virtual void OnBubbleDestroyed(Tile* parentTile) = 0;

protected:
    // Protected, so a listener can't be deleted through this interface: the mech doesn't own it.
    ~IBubbleMechListener() = default;
};

// Bubbles wrap plain tiles, travel with them and take their hits. New tiles may come in bubbles too.
class BubbleMech : public BaseMech,
                   public ITileKillListenMech,
                   public ITileCreateReactMech,
                   public IAnyTileHitReactMech,
                   public ISandGrowthAffectMech,
                   public ISnitchSpawnAffectMech,
                   public IGoalProvideMech,
                   public ITileTransformAffectMech,
                   public IStateRecoverableMech,
                   public IStartBoostSpawnAffectMech {
public:
    IBubbleMechListener* listener = nullptr;
    const auto& BubbleLevelsByTile() const { return _bubbleLevelsByTile; }

    void Load(BaseLevel* level) override;
    int TryPostLoad(BaseLevel* level) override;
    void OnBeforeTileKill(Tile* tileToKill, bool isSilent) override;
    void OnTileCreated(Tile* createdTile) override;
    void ReactOnAnyTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitStopped,
                           bool& hitCausedChanges) override;
    bool AllowsSandGrowth(BoardCell* toCell) override { return !HoldsBubble(toCell); }
    bool AllowsSnitchSpawn(BoardCell* toCell) override { return !HoldsBubble(toCell); }
    std::optional<float> GetRoundGoalProgress(int subId) override { return _goal.Progress(subId); }
    bool AllowsTileTransformation(Tile* tile, int) override { return !_bubbleLevelsByTile.contains(tile); }
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    // The counters are left alone here, since LoadState overwrites them.
    void ClearState(IClearStateHelper&) override { _bubbleLevelsByTile.clear(); }
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;
    bool AllowsStartBoostSpawnAtCell(BoardCell* cell, bool extraSpawnMode) override;

private:
    struct StateData;
    bool HoldsBubble(const BoardCell* cell) const;
    void AddBubble(Tile* tile);
    void Burst(Tile* tile);

    // Levels are 1 or more; an entry is erased instead of reaching 0.
    OrderedMap<Tile*, int> _bubbleLevelsByTile;
    M3CountRelation _bubbleCreationProgress;     // bubbles made so far, of those that the goal asks for
    M3CountRelation _onBoardBubbleCountBalance;  // bubbles on the board, of those that there may be at once
    // Needed after loading too: AllowsStartBoostSpawnAtCell still looks them up.
    std::vector<GridCell> _bubblePoses;
    int _initialBubbleLevel = 0;
    float _generationProbability = 0;
    ElementGoal<BubbleMech> _goal{this};
};

}  // namespace match3
