/*
 * Declares the tablets' level data, the listener that follows their breaking, and the mech that
 * closes a covered cell to the rest of the game. The permission methods all put the same question,
 * Covers, so tile fixing, gravity, mouse, sand, paw swaps, spawning and shuffles agree on which
 * cells are closed. Load fills the map of layers and hits shrink it.
 */
#pragma once
#include <vector>

#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/mechs/element/CellElementMech.h"
#include "match3/mechs/element/CellLayers.h"

namespace match3 {

class TabletLevelMech : public BaseLevelMech {
public:
    // The import passes this to the reader of each entry as the highest level.
    static constexpr int MAX_TABLET_LEVEL = 3;
    std::vector<CellLayers> Tablets;
};
std::vector<BlockVersion> TabletBlocks();

class ITabletMechListener {
public:
    // The level is what remains after the hit, at least 1; the last layer is told by
    // OnTabletDestroyed alone.
    virtual void OnTabletLevelChanged(BoardCell* tabletCell, int tabletLevel) = 0;
    virtual void OnTabletDestroyed(BoardCell* tabletCell) = 0;

protected:
    // Not public, so nobody can delete a listener through this interface; the mech merely borrows
    // it.
    ~ITabletMechListener() = default;
};

// Tablets are stone: nothing enters their cell or passes through it until hits have broken all their layers.
class TabletMech : public CellElementMech<int>,
                   public IGravityRouteAffectMech,
                   public ICellHitReactMech,
                   public IWeakHitSenseMech,
                   public IMouseMoveAffectMech,
                   public ISandGrowthAffectMech,
                   public IFixTilesInCellAffectMech,
                   public IPawBoostAffectMech,
                   public ISimpleTileSpawnAtStartAffectMech,
                   public IUnfixTileFromCellAffectMech,
                   public IShuffleAffectMech {
public:
    ITabletMechListener* listener = nullptr;
    const auto& tabletLevelsByCell() const { return _cells; }

    void Load(BaseLevel* level) override;
    Event<BoardCell*>& CellGravityRouteAllowedEvent() override { return _cellGravityRouteAllowed; }
    // Both ends count: a tile can neither fall into a covered cell nor out of one.
    bool TestAllowsGravityRoute(BoardCell* from, BoardCell* to) override { return !Covers(from) && !Covers(to); }
    int CellHitReactPriority() override { return 40; }
    void ReactOnCellHit(BoardCell* cell, const Hit* hit, bool testMode, bool& hitStopped,
                        bool& hitCausedChanges) override;
    bool AllowsMouseMoving(BoardCell* toCell) override { return !Covers(toCell); }
    bool AllowsSandGrowth(BoardCell* toCell) override { return !Covers(toCell); }
    bool AllowsFixTilesInCell(BoardCell* targetCell) override { return !Covers(targetCell); }
    bool AllowsPawSwapWithCell(BoardCell* cell) override { return !Covers(cell); }
    bool AllowsSimpleTileSpawnAtStart(BoardCell* spawnCell) override { return !Covers(spawnCell); }
    bool AllowsUnfixTileFromCell(BoardCell* fromCell) override { return !Covers(fromCell); }
    bool AllowsShuffleWithCell(BoardCell* cell) override { return !Covers(cell); }

private:
    void Destroy(BoardCell* cell);
    // Null if Load finds no such mech, so Destroy checks it before use.
    IMouseMech* _mouseMech = nullptr;
    Event<BoardCell*> _cellGravityRouteAllowed;
};

}  // namespace match3
