#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "base/Event.h"
#include "match3/core/CellList.h"
#include "match3/core/Grid.h"

// What mechs do for others. The hub and the mechanics find each role among the round's mechs and ask all that play it,
// in the order of the registry. Questions change nothing.
namespace match3 {

class BaseInputAction;
class BoardCell;
struct Hit;
class M3CountRelation;
class Tile;
class TileGenerationSource;
struct CountRelationStateData;
struct Goal;
struct MatchDetectionData;
struct TileStateData;

// ---- Tiles and cells

class IFixTilesInCellAffectMech {
public:
    virtual bool AllowsFixTilesInCell(BoardCell* targetCell) = 0;
};

class ITileMovingAffectMech {
public:
    virtual bool AllowsTileMoving(Tile* tileToMove, BoardCell* fromCell, BoardCell* toCell) = 0;
    virtual bool TestCellIsGoodForTileMovingOut(Tile* tileToMove, BoardCell* fromCell) = 0;
};

class IUnfixTileFromCellAffectMech {
public:
    virtual bool AllowsUnfixTileFromCell(BoardCell* fromCell) = 0;
};

class ICellActivityAffectMech {
public:
    virtual bool AllowsActivityAtCell(BoardCell* targetCell) = 0;
};

class ITileTransformAffectMech {
public:
    virtual bool AllowsTileTransformation(Tile* tileToTransform, int targetMechId) = 0;
};

class IBlockerMech {
public:
    virtual bool IsCellBlocked(const BoardCell* cell) = 0;
};

class ITileFixStateReactMech {
public:
    virtual void OnTileFixedInCell(Tile* fixedTile, BoardCell* fixedCell) = 0;
    virtual void OnTileUnfixedFromCell(Tile* unfixedTile, BoardCell* unfixedCell) = 0;
};

class ITileKillListenMech {
public:
    virtual void OnBeforeTileKill(Tile* tileToKill, bool isSilent) = 0;
};

class IBoardTileListListenMech {
public:
    virtual void OnBoardTileAdded(Tile* addedTile) = 0;
    virtual void OnBoardTileRemoved(Tile* removedTile) = 0;
};

class ITileCreateReactMech {
public:
    virtual void OnTileCreated(Tile* createdTile) = 0;
};

// Something may be possible now that wasn't before.
class ITileMovingPossibilityReactMech {
public:
    virtual void ReactOnTileMovingAffected(Tile* tile) = 0;
    virtual void ReactOnMovingFromCellAffected(BoardCell* fromCell) = 0;
    virtual void ReactOnMovingToCellAffected(BoardCell* toCell) = 0;
};

class IFixTilesInCellPossibilityReactMech {
public:
    virtual int ReactOnFixTilesInCellAffectedPriority() = 0;  // the highest reacts first
    virtual void ReactOnFixTilesInCellAffected(BoardCell* targetCell) = 0;
};

class IUnfixTileFromCellPossibilityReactMech {
public:
    virtual void ReactOnUnfixTileFromCellAffected(BoardCell* fromCell) = 0;
};

// ---- Time

class IUpdatableMech {
public:
    virtual void Update(int passedTime) = 0;  // called every 10 ms of model time
};

class IStabilityReactMech {
public:
    virtual int StabilityReactPriority() = 0;  // the highest reacts first
    virtual void ReactOnStability() = 0;       // the board rests; whoever starts something ends the round of questions
};

class IInputListenMech {
public:
    virtual void OnInputActionExecuted(const BaseInputAction& action) = 0;
};

// ---- Whole-board undo. Saved state names tiles by reference (0: none), since a restore makes new ones.

struct MechState : InSpareMemory {
    virtual ~MechState() = default;
};

class ISaveStateHelper {
public:
    virtual int SaveTileRef(Tile* tile) = 0;
    virtual CountRelationStateData SaveCountRelation(const M3CountRelation& countRelationToSave) = 0;
};

class ILoadStateHelper {
public:
    virtual Tile* LoadTileRef(int tileId) = 0;
    virtual void LoadCountRelation(M3CountRelation& countRelationToLoad, const CountRelationStateData& saved) = 0;
};

class IClearStateHelper {
public:
    virtual void ClearTileRef(Tile* tile) = 0;
};

class IStateRecoverableMech {
public:
    virtual std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) = 0;
    virtual void ClearState(IClearStateHelper& helper) = 0;  // the mech hands over every tile that it owns
    virtual void LoadState(const MechState& state, ILoadStateHelper& helper) = 0;
};

class ITileProvideMech {
public:
    virtual std::unique_ptr<TileStateData> SaveTileState(Tile* tile) = 0;
    virtual Tile* CreateTileFromState(const TileStateData& stateData) = 0;
};

// ---- The player's moves

class INearbyPosActionAffectMech {
public:
    virtual bool TestAllowsNearbyPosAction(BoardCell* fromCell, BoardCell* toCell) = 0;
    virtual bool TestCellIsGoodForNearbyPosAction(BoardCell* fromCell) = 0;
};

class INearbyPosActionReactMech {
public:
    virtual int NearbyPosActionReactPriority() = 0;
    virtual bool WillPerformNearbyPosActionWithGuaranteedTurnRegardlessTileColors(BoardCell* fromCell,
                                                                                  BoardCell* toCell) = 0;
    virtual bool TryPerformNearbyPosAction(BoardCell* fromCell, BoardCell* toCell) = 0;
};

class ISwapResultAffectMech {
public:
    virtual bool IsWillAffectTileOnSwapResult(Tile* tile, BoardCell* hypotheticalCell) = 0;
    virtual void PerformAffectTileOnSwapResult(Tile* tile, BoardCell* boardCell) = 0;  // fixes the tile in that cell
};

class ITurnAffectMech {  // a mech with moves of the player that count as turns
public:
    virtual Event<BoardCell*, BoardCell*>& TurnAffectActionSucceeded() = 0;
};

class ITurnReactMech {
public:
    virtual void ReactOnTurn() = 0;
};

// ---- Hits and matches. A reactor sets all its answers; in test mode it changes nothing.

class ICellHitReactMech {
public:
    virtual int CellHitReactPriority() = 0;  // below 0: after the tile
    virtual void ReactOnCellHit(BoardCell* cell, const Hit* hit, bool testMode, bool& hitStopped,
                                bool& hitCausedChanges) = 0;
};

class IAnyTileHitReactMech {
public:
    virtual void ReactOnAnyTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitStopped,
                                   bool& hitCausedChanges) = 0;
};

class IOwnTileHitReactMech {
public:
    virtual void ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                                   bool& hitCausedNewCellHits) = 0;
};

class IWeakHitSenseMech {  // a mech that feels the weak hits on cells beside a match
public:
    virtual ~IWeakHitSenseMech() = default;
};

class IMatchAffectMech {
public:
    virtual bool AllowsMatchAtCell(const BoardCell* targetCell) = 0;
};

class IMatchBonusTileCreateMech {
public:
    virtual Tile* TryCreateTileForMatch(const MatchDetectionData& data) = 0;
};

class ILineHitWaveAffectMech {
public:
    virtual bool StopsLineHitWaveAtCell(BoardCell* cell) = 0;
};

class ISecondaryBlowPerformMech {
public:
    virtual void PerformSecondaryBlow(Tile* targetTile) = 0;
};

class IMagicTimeBlowTileMech {
public:
    virtual Tile* CreateTileForMagicTime() = 0;
    virtual void TriggerTileForMagicTime(Tile* targetTile) = 0;
};

// ---- Goals

class IGoalProvideMech {
public:
    virtual std::optional<float> GetRoundGoalProgress(int subId) = 0;  // nothing if the level has no such goal
};

class ITileGoalProvideMech : public IGoalProvideMech {
public:
    virtual bool TestTileIsGoalTarget(const Tile* tile) = 0;  // whether this tile counts towards an open goal
};

class IGoalDestinationMech {
public:
    virtual void OnGoalProgressChanged(const Goal& changedGoal) = 0;  // called for goals whose destination is this mech
};

class IGoalReactMech {
public:
    virtual void ReactOnRoundGoalProgressChanged() = 0;
};

// ---- Supply of tiles

class ITileGenerationSourceProvideMech {
public:
    virtual TileGenerationSource* GetTileGenerationSource(int variantSubId) = 0;
};

class ILegacyTileGenerateMech {
public:
    virtual int LegacyModeGenerationOrder() = 0;
    virtual Tile* TryGenerateTileInLegacyMode() = 0;
};

class ISimpleTileSpawnAtStartAffectMech {
public:
    virtual bool AllowsSimpleTileSpawnAtStart(BoardCell* spawnCell) = 0;
};

class IStartBoostSpawnAffectMech {
public:
    virtual bool AllowsStartBoostSpawnAtCell(BoardCell* cell, bool extraSpawnMode) = 0;
};

class IPainterAffectMech {
public:
    virtual std::vector<int> GetPainterAllowedColorIds() = 0;
};

// ---- What board elements ask of others, and others of them

class IGravityRouteAffectMech {
public:
    virtual bool TestAllowsGravityRoute(BoardCell* fromCell, BoardCell* toCell) = 0;
    // Raised when this mech may answer anew whether tiles can pass the cell.
    virtual Event<BoardCell*>& CellGravityRouteAllowedEvent() = 0;
};

class IShuffleAffectMech {
public:
    virtual bool AllowsShuffleWithCell(BoardCell* cell) = 0;
};

class IPawBoostAffectMech {
public:
    virtual bool AllowsPawSwapWithCell(BoardCell* cell) = 0;
};

class ISandGrowthAffectMech {
public:
    virtual bool AllowsSandGrowth(BoardCell* toCell) = 0;
};

class ISnitchSpawnAffectMech {
public:
    virtual bool AllowsSnitchSpawn(BoardCell* toCell) = 0;
};

class IMouseMoveAffectMech {
public:
    virtual bool AllowsMouseMoving(BoardCell* toCell) = 0;
};

class IRotatorAffectMech {
public:
    virtual bool AllowsCellRotation(BoardCell* cell) = 0;
};

class IMouseMech {
public:
    virtual void CheckCell(BoardCell* targetCell) = 0;
    virtual void OnMouseMovingAffected(BoardCell* toCell) = 0;
};

class IPortalMech {
public:
    struct Portal {
        GridEdge InEdge, OutEdge;
    };
    virtual const std::vector<Portal>& Portals() const = 0;
    virtual std::optional<GridCell> GetPosBehindPortalEdge(const GridEdge& edge) const = 0;
};

class ISandMech {
public:
    virtual CellList sandCells() const = 0;
    virtual void RemoveSandFromCell(BoardCell* cell) = 0;
    virtual void DisableGrowth() = 0;
    virtual bool HasStuffForBroom() const = 0;
    virtual Event<>& ChangeDestroyedElementsCount() = 0;
};

class ISnitchMech {
public:
    virtual bool OnSnitchFailAnswered(bool continueSelected) = 0;  // false if nothing was asked
};

class ITimerBombMech {
public:
    virtual bool OnTimerBombFailAnswered(bool continueSelected) = 0;
    virtual void SetBombTimersForDebug(int count) = 0;
};

}  // namespace match3
