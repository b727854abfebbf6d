#pragma once
#include <memory>
#include <vector>

#include "match3/core/CellList.h"
#include "match3/core/GridRect.h"
#include "match3/core/LevelRound.h"
#include "match3/core/LevelRoundTimeLine.h"
#include "match3/core/M3Exception.h"
#include "match3/core/M3Randomizer.h"

namespace match3 {

class BaseM3Pool;
class BoardMech;
class MechApiStateData;
class Tile;

class IFixTilesInCellAffectMech;
class IFixTilesInCellPossibilityReactMech;
class IBlockerMech;
class IBoardTileListListenMech;
class ICellActivityAffectMech;
class IStabilityReactMech;
class IStateRecoverableMech;
class ITileCreateReactMech;
class ITileFixStateReactMech;
class ITileKillListenMech;
class ITileMovingAffectMech;
class ITileMovingPossibilityReactMech;
class ITileTransformAffectMech;
class IUnfixTileFromCellAffectMech;
class IUnfixTileFromCellPossibilityReactMech;

class InputMech;
class NearbyPosActionMech;
class GravityMech;
class SwapMech;
class GoalMech;
class TurnMech;
class FinishMech;
class MagicTimeMech;
class HitMech;
class PraiseMech;
class GeneratorMech;
class SpawnMech;
class MatchMech;
class ShuffleMech;
class PainterMech;
class ScoreMech;
class SimpleTileMech;
class LineMech;
class BombMech;
class ColorBombMech;
class CoinMech;
class CatBombMech;
class SecondaryBlowMech;
class BoostMech;
class StartBoostMech;

class IMechApiListener {
public:
    virtual void OnSystemBecomeStable() = 0;
    virtual void OnSystemBecomeUnstable() = 0;

protected:
    ~IMechApiListener() = default;
};

// The hub of a round: through it mechs create, move and kill tiles, ask all that have a say, tell all that want to
// know, schedule work, and keep the count of what still moves. When that count is back at 0 the board rests.
class MechApi final : private LevelRoundTimeLine::IListener {
public:
    explicit MechApi(LevelRound* levelRound);
    ~MechApi();

    IMechApiListener* listener = nullptr;

    // The round's mechs that others call by name; there while a level is loaded.
    match3::InputMech* InputMech = nullptr;
    match3::NearbyPosActionMech* NearbyPosActionMech = nullptr;
    match3::GravityMech* GravityMech = nullptr;
    match3::SwapMech* SwapMech = nullptr;
    match3::GoalMech* GoalMech = nullptr;
    match3::TurnMech* TurnMech = nullptr;
    match3::FinishMech* FinishMech = nullptr;
    match3::MagicTimeMech* MagicTimeMech = nullptr;
    match3::HitMech* HitMech = nullptr;
    match3::PraiseMech* PraiseMech = nullptr;
    match3::GeneratorMech* GeneratorMech = nullptr;
    match3::SpawnMech* SpawnMech = nullptr;
    match3::MatchMech* MatchMech = nullptr;
    match3::ShuffleMech* ShuffleMech = nullptr;
    match3::PainterMech* PainterMech = nullptr;
    match3::ScoreMech* ScoreMech = nullptr;
    match3::SimpleTileMech* SimpleTileMech = nullptr;
    match3::LineMech* LineMech = nullptr;
    match3::BombMech* BombMech = nullptr;
    match3::ColorBombMech* ColorBombMech = nullptr;
    match3::CoinMech* CoinMech = nullptr;
    match3::CatBombMech* CatBombMech = nullptr;
    match3::SecondaryBlowMech* SecondaryBlowMech = nullptr;
    match3::BoostMech* BoostMech = nullptr;
    match3::StartBoostMech* StartBoostMech = nullptr;

    // The other mechs are found by what they are; null if the round has none.
    template <class T>
    T* FindMech() const {
        return _levelRound->FindMech<T>();
    }
    template <class T>
    T* FindMech(int mechId) const {
        return _levelRound->FindMech<T>(mechId);
    }
    template <class T>
    std::vector<T*> GetMechsOfType() const {
        return _levelRound->GetMechsOfType<T>();
    }

    M3Randomizer& Random() { return _random; }
    int LevelRoundPassedTime() const { return _levelRound->PassedTime(); }

    // ---- The board
    const GridRect& BoardArea() const;
    const CellList& BoardCells() const;         // all cells of the board's area, row by row, disabled ones, too
    const CellList& EnabledBoardCells() const;  // in the order of the level file
    const List<Tile*>& BoardTiles() const;
    BoardCell* GetBoardCell(const GridCell& pos) const;  // null outside the area
    BoardCell* GetNearestToTileCell(const Tile* tile) const;

    // ---- Tiles
    template <class T, class Pool>
    T* CreateTile(BaseMech* parentMech, Pool* pool, bool isColorType, bool hasColor, int colorId) {
        T* tile = pool->GetItem();
        LoadTile(tile, parentMech, pool, isColorType, hasColor, colorId);
        return tile;
    }
    void LoadTileInCell(Tile* tile, const GridCell& pos);  // of the level file, while mechs load
    void AddTileOnBoard(Tile* tile);
    void KillTile(Tile* tile, bool isSilent, bool ignoreUnfixTileNotification = false);  // silent: without a show
    void FixTileInCell(Tile* tile, BoardCell* cell, bool ignoreNotification = false);
    void UnfixTileFromCell(Tile* tile, bool ignoreNotification = false);
    void ReleaseTile(Tile* tile, BaseM3Pool* pool);  // gives a tile back to its pool; only Tile::Release calls this
    const List<Tile*>& EnumerateExistentTiles() const { return _existentTiles; }  // oldest first

    // ---- Whether something is allowed: the first that refuses decides
    bool AllowsTileMoving(Tile* tileToMove, BoardCell* fromCell, BoardCell* toCell) const;
    bool AllowsFixTilesInCell(BoardCell* targetCell, bool ignoreTempLocks = false, bool ignoreFixedTile = false) const;
    bool AllowsUnfixTileFromCell(BoardCell* fromCell) const;
    bool AllowsActivityAtCell(BoardCell* targetCell) const;
    bool AllowsTileTransformation(Tile* tileToTransform, int targetMechId) const;
    bool IsCellBlockedByAnyBlocker(const BoardCell* cell) const;
    bool TestOnBoardTurnsAvailable() const;  // whether the player has a move
    bool TestColorUnrelatedOnBoardTurnsAvailable() const;

    // ---- Something may be possible now that wasn't before
    void OnTileMovingAffected(Tile* tile);
    void OnMovingFromCellAffected(BoardCell* fromCell);
    void OnMovingToCellAffected(BoardCell* toCell);
    void OnFixTilesInCellAffected(BoardCell* targetCell);
    void OnUnfixTileFromCellAffected(BoardCell* fromCell);
    void OnCellOpened(BoardCell* cell);  // all of it: an element that shut the cell has gone

    // ---- Cells that nothing may enter or leave; each lock holds the board from resting
    void AddCellLockWithInstability(BoardCell* targetCell);
    void RemoveCellLockWithInstability(BoardCell* targetCell);
    void AddCellsLockWithInstability(const CellList& targetCells);
    void RemoveCellsLockWithInstability(const CellList& targetCells);
    void AddTemporaryCellLockWithInstability(BoardCell* targetCell, int delay);
    void ScheduleCellsUnlock(int delay, CellList targetCells);

    // ---- Time and rest. A delay below 1 runs the action inside the call.
    void ScheduleAction(int delay, TaskAction action) { _timeLine->AddAction(delay, std::move(action)); }
    void ScheduleActionWithInstability(int delay, TaskAction action);
    void SheduleUntilStabilisedAction(TaskAction action);  // does this at the board's next rest
    void AddInstability();
    // The last one to be removed lets the board rest, and all that waits for a rest happens inside this call.
    void RemoveInstability();
    bool SystemIsStable() const { return _instabilityCount == 0; }
    bool IsAskingStabilityReactors() const { return _midStabilityInProgress; }

    // ---- Undo
    std::unique_ptr<MechApiStateData> SaveState();
    void LoadState(MechApiStateData& stateData);

    // ---- For the level's statistics
    void OnAssistActionUsed() { _assistActionWasUsed = true; }
    void OnFreeAssistActionUsed() { _freeAssistActionWasUsed = true; }
    bool AssistActionWasUsed() const { return _assistActionWasUsed; }
    bool FreeAssistActionWasUsed() const { return _freeAssistActionWasUsed; }

private:
    friend class LevelRound;
    void Load();   // called before any mech loads
    void Start();  // after all have loaded: from now on everybody is told of everything
    void Clear();

    void LoadTile(Tile* tile, BaseMech* parentMech, BaseM3Pool* pool, bool isColorType, bool hasColor, int colorId);
    void OnTimeLineTaskListBecomeEmpty() override { RemoveInstability(); }
    void OnTimeLineTaskListBecomeNotEmpty() override { AddInstability(); }
    bool RunActionsAfterStabilisation();

    LevelRound* _levelRound;
    LevelRoundTimeLine* _timeLine;
    M3Randomizer _random;
    BoardMech* _boardMech = nullptr;
    List<Tile*> _existentTiles;
    List<Tile*> _unfixedTiles;  // tiles that are on the board and in no cell, such as falling ones
    int _tileIdCounter = 0;

    std::vector<ITileFixStateReactMech*> _tileFixStateReactMechs;
    std::vector<ITileMovingAffectMech*> _tileMovingAffectMechs;
    std::vector<ITileMovingPossibilityReactMech*> _tileMovingPossibilityReactMechs;
    std::vector<IFixTilesInCellAffectMech*> _fixTilesInCellAffectMechs;
    std::vector<IFixTilesInCellPossibilityReactMech*> _fixTilesInCellPossibilityReactMechs;
    std::vector<IUnfixTileFromCellAffectMech*> _unfixTileFromCellAffectMechs;
    std::vector<IUnfixTileFromCellPossibilityReactMech*> _unfixTileFromCellPossibilityReactMechs;
    std::vector<ITileKillListenMech*> _tileKillListenMechs;
    std::vector<IBoardTileListListenMech*> _boardTileListListenMechs;
    std::vector<ITileCreateReactMech*> _tileCreateReactMechs;
    std::vector<IStabilityReactMech*> _stabilityReactMechs;
    std::vector<ICellActivityAffectMech*> _cellActivityAffectMechs;
    std::vector<ITileTransformAffectMech*> _tileTransformAffectMechs;
    std::vector<IStateRecoverableMech*> _stateRecoverableMechs;
    std::vector<IBlockerMech*> _blockerMechs;

    int _instabilityCount = 0;
    bool _midStabilityInProgress = false;
    List<TaskAction> _actionsAfterStabilisation;
    bool _assistActionWasUsed = false;
    bool _freeAssistActionWasUsed = false;
};

}  // namespace match3
