/*
 * Holds the level data, the listener and the mech for chests. The inherited cell map keeps the
 * hits that each chest still needs, and Covers on it answers the questions about spawning, gravity
 * and fixing tiles. When the last hit erases the entry, those bans end together.
 */
#pragma once
#include <vector>

#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/mechs/element/CellElementMech.h"
#include "match3/mechs/element/CellLayers.h"
#include "match3/mechs/element/ElementGoal.h"

namespace match3 {

class ChestLevelMech : public BaseLevelMech {
public:
    // Passed along with each chest entry when the level block is read.
    static constexpr int MAX_CHEST_LEVEL = 3;
    std::vector<CellLayers> Chests;
};
std::vector<BlockVersion> ChestBlocks();

class IChestMechListener {
public:
    // Gets the level that is left, 1 or more; the last hit calls OnChestDestroyed instead.
    virtual void OnChestLevelChanged(BoardCell* chestCell, int chestLevel) = 0;
    // Called before the goal has counted the chest.
    virtual void OnChestDestroyed(BoardCell* chestCell, bool forGoal) = 0;

protected:
    ~IChestMechListener() = default;
};

// Chests fill their cell. Every hit opens one a little further, and the last one for good.
class ChestMech : public CellElementMech<int>,
                  public ISimpleTileSpawnAtStartAffectMech,
                  public IGravityRouteAffectMech,
                  public ICellHitReactMech,
                  public IWeakHitSenseMech,
                  public IGoalProvideMech,
                  public IFixTilesInCellAffectMech {
public:
    IChestMechListener* listener = nullptr;
    // A destroyed chest has no entry here, so no level below 1 remains.
    const auto& chestLevelsByCell() const { return _cells; }

    void Load(BaseLevel* level) override;
    bool AllowsSimpleTileSpawnAtStart(BoardCell* spawnCell) override { return !Covers(spawnCell); }
    Event<BoardCell*>& CellGravityRouteAllowedEvent() override { return _cellGravityRouteAllowed; }
    // Only the target is asked: no tile can be fixed in a chest's cell, so none has to leave it.
    bool TestAllowsGravityRoute(BoardCell*, BoardCell* toCell) override { return !Covers(toCell); }
    int CellHitReactPriority() override { return 0; }
    void ReactOnCellHit(BoardCell* cell, const Hit* hit, bool testMode, bool& hitStopped,
                        bool& hitCausedChanges) override;
    std::optional<float> GetRoundGoalProgress(int subId) override { return _goal.Progress(subId); }
    bool AllowsFixTilesInCell(BoardCell* targetCell) override { return !Covers(targetCell); }

private:
    void Destroy(BoardCell* cell);
    ElementGoal<ChestMech> _goal{this};
    // Raised after the chest's entry is erased, so that the route into the cell already tests as
    // allowed.
    Event<BoardCell*> _cellGravityRouteAllowed;
};

}  // namespace match3
