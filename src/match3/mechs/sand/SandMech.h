/*
 * Declares the level data, the listener and the mech for sand. Two kinds of cell matter: sand,
 * which comes and goes, and generators, which Load sets and which stay. Both keep tiles out, break
 * gravity routes and feed growth, but only sand can be hit or rotated. A turn charges growth and
 * the next rest spends it; changes are told through two events and the listener.
 */
#pragma once
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/CellList.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/Roles.h"
#include "match3/mechs/rotator/RotatorMech.h"
#include "match3/mechs/sand/SlotSet.h"

namespace match3 {

class SandLevelMech : public BaseLevelMech {
public:
    std::vector<GridCell> SandCells;
    std::vector<GridCell> GeneratorCells;
};
std::vector<BlockVersion> SandBlocks();

class ISandMechListener {
public:
    virtual void OnSandCellDestroyed(BoardCell* sandCell) = 0;
    virtual void OnSandCellGrown(BoardCell* sandCell) = 0;
    // A rotation reports this for each sand cell it lifts, and later OnSandCellFixedForRotation
    // where that sand comes down.
    virtual void OnSandCellUnfixedForRotation(BoardCell* fromCell) = 0;
    virtual void OnSandCellFixedForRotation(BoardCell* fromCell, BoardCell* toCell) = 0;
    virtual void OnGrowthDisabled() = 0;

protected:
    ~ISandMechListener() = default;
};

// Sand stands in cells in place of tiles. Any hit clears it; after a turn in which none was cleared it swallows a tile
// beside it. Its generators stay for good.
class SandMech : public BaseMech,
                 public ISandMech,
                 public ITurnReactMech,
                 public IStabilityReactMech,
                 public ISimpleTileSpawnAtStartAffectMech,
                 public IGravityRouteAffectMech,
                 public ICellHitReactMech,
                 public IWeakHitSenseMech,
                 public IFixTilesInCellAffectMech,
                 public IRotatorContentMech,
                 public IStateRecoverableMech {
public:
    // May stay null, as each call to it is guarded.
    ISandMechListener* listener = nullptr;
    const CellList& generatorCells() const { return _generatorCells; }
    bool growthDisabled() const { return _growthDisabled; }

    // Returns a copy without the free slots, so a caller may remove sand while walking it.
    CellList sandCells() const override { return _sandCells.Items(); }
    void RemoveSandFromCell(BoardCell* cell) override;
    void DisableGrowth() override;
    bool HasStuffForBroom() const override;
    Event<>& ChangeDestroyedElementsCount() override { return _changeDestroyedElementsCount; }

    void Load(BaseLevel* level) override;
    // No charge is set once growth is disabled, so the rest after the turn grows nothing.
    void ReactOnTurn() override { _isChargedForGrow = !_growthDisabled; }
    int StabilityReactPriority() override { return -30; }
    void ReactOnStability() override;
    bool AllowsSimpleTileSpawnAtStart(BoardCell* spawnCell) override { return !IsSandy(spawnCell); }
    Event<BoardCell*>& CellGravityRouteAllowedEvent() override { return _cellGravityRouteAllowed; }
    bool TestAllowsGravityRoute(BoardCell* from, BoardCell* to) override { return !IsSandy(from) && !IsSandy(to); }
    int CellHitReactPriority() override { return 0; }
    void ReactOnCellHit(BoardCell* cell, const Hit* hit, bool testMode, bool& hitStopped,
                        bool& hitCausedChanges) override;
    bool AllowsFixTilesInCell(BoardCell* targetCell) override { return !IsSandy(targetCell); }
    // Generators are left out, so a rotator does not carry them along.
    bool HasElementForRotation(BoardCell* targetCell) override { return _sandCells.contains(targetCell); }
    std::unique_ptr<Element> UnfixElementForRotation(BoardCell* fromCell) override;
    void FixElementForRotation(BoardCell* toCell, std::unique_ptr<Element> element) override;
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper&) override { _sandCells.clear(); }
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    struct StateData;
    struct RotatingSand;
    bool IsSandy(BoardCell* cell) const;
    bool TestCellIsEligibleForGrow(BoardCell* cell) const;
    void GrowToCell(BoardCell* target);

    SlotSet<BoardCell*> _sandCells;
    CellList _generatorCells;
    std::vector<ISandGrowthAffectMech*> _sandGrowthAffectMechs;
    // Set by a turn, taken back when sand is cleared, and spent at the next rest.
    bool _isChargedForGrow = false;
    // Once true, it goes back to false only through LoadState.
    bool _growthDisabled = false;
    // Raised when sand is cleared, growth is disabled or a state is loaded, but not when sand
    // grows or turns with a rotator.
    Event<> _changeDestroyedElementsCount;
    // Raised also where sand has just come in and closed the routes, so it says only that the
    // answer of TestAllowsGravityRoute may have changed.
    Event<BoardCell*> _cellGravityRouteAllowed;
};

}  // namespace match3
