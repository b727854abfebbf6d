#pragma once
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"
#include "match3/mechs/gravity/GravityCell.h"
#include "match3/mechs/gravity/RouteManager.h"
#include "match3/mechs/gravity/Stoppers.h"

namespace match3 {

class GravityMoveProcess;

class IGravityMechListener {
public:
    virtual ~IGravityMechListener() = default;
    virtual void OnGravityMoveProcessStarted(GravityMoveProcess* process) = 0;
    // Called before the tile is fixed in its cell, and when it dies on the way.
    virtual void OnGravityMoveProcessFinished(GravityMoveProcess* process) = 0;
};

// Lets tiles fall: decides which tile goes where next, moves them every model step, and keeps others out of their way.
class GravityMech : public BaseMech,
                    public IUpdatableMech,
                    public ITileFixStateReactMech,
                    public ITileMovingPossibilityReactMech,
                    public ITileMovingAffectMech,
                    public ITileKillListenMech,
                    public IFixTilesInCellAffectMech,
                    public IMouseMoveAffectMech,
                    public IFixTilesInCellPossibilityReactMech,
                    public IStabilityReactMech,
                    public IStateRecoverableMech {
public:
    IGravityMechListener* listener = nullptr;

    void Load(BaseLevel* level) override;
    int TryPostLoad(BaseLevel* level) override;
    void Start() override;
    void Dispose() override;

    // All falls that are going on, in the order in which they started.
    const List<GravityMoveProcess*>& moveProcesses() const { return _moveProcesses; }

    // Lets a tile from outside the board fall into the cell.
    void StartOuterMoveProcess(Tile* tileToMove, BoardCell* toBoardCell);

    // For elements that tiles pass behind. Adding counts at load only, before the passages are built.
    void AddCellPassThroughAbility(BoardCell* cell);
    void RemoveCellPassThroughAbility(BoardCell* cell);

    void Update(int passedTime) override;
    void OnTileFixedInCell(Tile* fixedTile, BoardCell* fixedCell) override;
    void OnTileUnfixedFromCell(Tile* unfixedTile, BoardCell* unfixedCell) override;
    void ReactOnTileMovingAffected(Tile* tile) override;
    void ReactOnMovingFromCellAffected(BoardCell* fromCell) override;
    void ReactOnMovingToCellAffected(BoardCell* toCell) override;
    bool AllowsTileMoving(Tile* tileToMove, BoardCell* fromCell, BoardCell* toCell) override;
    bool TestCellIsGoodForTileMovingOut(Tile* tileToMove, BoardCell* fromCell) override;
    void OnBeforeTileKill(Tile* tileToKill, bool isSilent) override;
    bool AllowsFixTilesInCell(BoardCell* targetCell) override;
    bool AllowsMouseMoving(BoardCell* toCell) override;
    int ReactOnFixTilesInCellAffectedPriority() override { return -100; }
    void ReactOnFixTilesInCellAffected(BoardCell* targetCell) override;
    // The highest: gravity is done before anything else looks at the board.
    int StabilityReactPriority() override { return 1000; }
    void ReactOnStability() override;
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper& helper) override;
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

    // The next three are for gravity's own parts.
    void TryStartMoveProcessFromCell(GravityCell* from);
    void OnRouteToCellFound(GravityCell* cell);
    void OnProcessReachedDestCell(GravityMoveProcess* process);

private:
    struct StateData;

    void TryStartMoveProcessToCell(GravityCell* to);
    bool TryProlongMoveProcess(GravityMoveProcess* process);
    std::array<RouteLink*, 2> InDrawnOrder(const SecondaryLinks& links);

    bool CanFall(const GravityCell& from);
    bool TestMoveProcessAllowed(Tile* tile, const GravityCell* from, const GravityCell* to);
    bool TryStartMoveProcess(GravityCell* from, GravityCell* to);
    void StartMoveProcess(Tile* tile, GravityCell* from, GravityCell* to);
    bool TryProlongMoveProcessToCell(GravityMoveProcess* process, GravityCell* to);
    void FinishMoveProcess(GravityMoveProcess* process);
    void OnMoveProcessDone(const GravityMoveProcess& process, int tileId);
    GravityMoveProcess* FindMoveProcess(const Tile* tile) const;

    Stoppers _stoppers{this};
    RouteManager _routeManager{this, &_stoppers};
    std::vector<GravityCell> _cells;  // gravity's record of each board cell, in the order of the board's cells
    List<GravityMoveProcess*> _moveProcesses;
    IMouseMech* _mouseMech = nullptr;
    bool _isUpdating = false;
    bool _isTestingForProlong = false;
    bool _isStartingMoveProcess = false;
};

}  // namespace match3
