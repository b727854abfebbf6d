/*
 * Carries what the mechanics of a round share: the existing tiles, the unfixed ones, the cell
 * locks and a count of instabilities. Load collects the mechanics that are asked for permission,
 * saved or told of rest, Start those that are notified of changes, and Clear drops them all. Tiles
 * enter through LoadTile and AddTileOnBoard and leave through KillTile. Locks and scheduled work
 * keep the count above zero; when it falls to zero, waiting actions run, then the mechanics may
 * react, and the listener hears of rest only if none of that began something new.
 */
#include "match3/core/MechApi.h"

#include <algorithm>

#include "base/Log.h"
#include "match3/core/BoardCell.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApiStateData.h"
#include "match3/core/Roles.h"
#include "match3/core/Tile.h"
#include "match3/mechs/board/BoardMech.h"
#include "match3/mechs/bomb/BombMech.h"
#include "match3/mechs/boost/BoostMech.h"
#include "match3/mechs/catbomb/CatBombMech.h"
#include "match3/mechs/coin/CoinMech.h"
#include "match3/mechs/colorbomb/ColorBombMech.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/gravity/GravityMech.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/magictime/MagicTimeMech.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/nearbypos/NearbyPosActionMech.h"
#include "match3/mechs/painter/PainterMech.h"
#include "match3/mechs/praise/PraiseMech.h"
#include "match3/mechs/score/ScoreMech.h"
#include "match3/mechs/secondaryblow/SecondaryBlowMech.h"
#include "match3/mechs/shuffle/ShuffleMech.h"
#include "match3/mechs/simpletile/SimpleTileMech.h"
#include "match3/mechs/spawn/SpawnMech.h"
#include "match3/mechs/startboost/StartBoostMech.h"
#include "match3/mechs/swap/SwapMech.h"
#include "match3/mechs/turn/TurnMech.h"

namespace match3 {

MechApi::MechApi(LevelRound* levelRound) : _levelRound(levelRound), _timeLine(&levelRound->_timeLine) {}
MechApi::~MechApi() = default;

// ---- The life of a round

void MechApi::Load() {
    _assistActionWasUsed = _freeAssistActionWasUsed = false;
    _boardMech = FindMech<BoardMech>();
    _fixTilesInCellAffectMechs = GetMechsOfType<IFixTilesInCellAffectMech>();
    _tileMovingAffectMechs = GetMechsOfType<ITileMovingAffectMech>();
    _unfixTileFromCellAffectMechs = GetMechsOfType<IUnfixTileFromCellAffectMech>();
    _cellActivityAffectMechs = GetMechsOfType<ICellActivityAffectMech>();
    _tileTransformAffectMechs = GetMechsOfType<ITileTransformAffectMech>();
    _stateRecoverableMechs = GetMechsOfType<IStateRecoverableMech>();
    _blockerMechs = GetMechsOfType<IBlockerMech>();
    _stabilityReactMechs = GetMechsOfType<IStabilityReactMech>();
    // Highest priority first; being stable, the sort keeps the round's order among equals.
    std::stable_sort(_stabilityReactMechs.begin(), _stabilityReactMechs.end(), [](auto* left, auto* right) {
        return left->StabilityReactPriority() > right->StabilityReactPriority();
    });

    // The class to look for is taken from the type of the pointer passed in, so each member only
    // has to be named once.
    auto find = [this](auto*& mech) { mech = FindMech<std::remove_reference_t<decltype(*mech)>>(); };
    find(InputMech), find(NearbyPosActionMech), find(GravityMech), find(SwapMech), find(GoalMech), find(TurnMech);
    find(FinishMech), find(MagicTimeMech), find(HitMech), find(PraiseMech), find(GeneratorMech), find(SpawnMech);
    find(MatchMech), find(ShuffleMech), find(PainterMech), find(ScoreMech), find(SimpleTileMech), find(LineMech);
    find(BombMech), find(ColorBombMech), find(CoinMech), find(CatBombMech), find(SecondaryBlowMech), find(BoostMech);
    find(StartBoostMech);
}

void MechApi::Start() {
    // Before Start these lists are empty after a Clear, so a tile made while the mechanics load
    // reaches PainterMech but no ITileCreateReactMech.
    _tileFixStateReactMechs = GetMechsOfType<ITileFixStateReactMech>();
    _tileKillListenMechs = GetMechsOfType<ITileKillListenMech>();
    _boardTileListListenMechs = GetMechsOfType<IBoardTileListListenMech>();
    _tileMovingPossibilityReactMechs = GetMechsOfType<ITileMovingPossibilityReactMech>();
    _fixTilesInCellPossibilityReactMechs = GetMechsOfType<IFixTilesInCellPossibilityReactMech>();
    // An affected cell is offered to the highest priority first, which can fill it before the
    // others are told.
    std::stable_sort(_fixTilesInCellPossibilityReactMechs.begin(), _fixTilesInCellPossibilityReactMechs.end(),
                     [](auto* left, auto* right) {
                         return left->ReactOnFixTilesInCellAffectedPriority() >
                                right->ReactOnFixTilesInCellAffectedPriority();
                     });
    _unfixTileFromCellPossibilityReactMechs = GetMechsOfType<IUnfixTileFromCellPossibilityReactMech>();
    _tileCreateReactMechs = GetMechsOfType<ITileCreateReactMech>();
    _timeLine->listener = this;
    if (_timeLine->HasTasks()) AddInstability();  // of mechs that scheduled while they loaded
}

void MechApi::Clear() {
    // Detached first, so that the time line can't report here while the round is being taken
    // apart.
    _timeLine->listener = nullptr;
    while (!_existentTiles.empty()) _existentTiles.back()->Release();
    // These are bare pointers to tiles that have just gone back to their pools.
    _unfixedTiles.clear();
    // LoadTile counts up before it assigns, so the first tile of the next round gets 1 again.
    _tileIdCounter = 0;
    _instabilityCount = 0;
    _midStabilityInProgress = false;  // an error may have ended the round of questions halfway
    _actionsAfterStabilisation.clear();
    _assistActionWasUsed = _freeAssistActionWasUsed = false;
    _boardMech = nullptr;
    auto forget = [](auto&... mechs) { ((mechs = nullptr), ...); };
    forget(InputMech, NearbyPosActionMech, GravityMech, SwapMech, GoalMech, TurnMech, FinishMech, MagicTimeMech,
           HitMech, PraiseMech, GeneratorMech, SpawnMech, MatchMech, ShuffleMech, PainterMech, ScoreMech,
           SimpleTileMech, LineMech, BombMech, ColorBombMech, CoinMech, CatBombMech, SecondaryBlowMech, BoostMech,
           StartBoostMech);
    auto empty = [](auto&... lists) { (lists.clear(), ...); };
    empty(_tileFixStateReactMechs, _tileMovingAffectMechs, _tileMovingPossibilityReactMechs, _fixTilesInCellAffectMechs,
          _fixTilesInCellPossibilityReactMechs, _unfixTileFromCellAffectMechs, _unfixTileFromCellPossibilityReactMechs,
          _tileKillListenMechs, _boardTileListListenMechs, _tileCreateReactMechs, _stabilityReactMechs,
          _cellActivityAffectMechs, _tileTransformAffectMechs, _stateRecoverableMechs, _blockerMechs);
}

// ---- The board

const GridRect& MechApi::BoardArea() const { return _boardMech->Area(); }
// The board accessors go straight through _boardMech, so they can be used only between Load and
// Clear.
const CellList& MechApi::BoardCells() const { return _boardMech->cells(); }
const CellList& MechApi::EnabledBoardCells() const { return _boardMech->enabledCells(); }
const List<Tile*>& MechApi::BoardTiles() const { return _boardMech->tiles(); }
BoardCell* MechApi::GetBoardCell(const GridCell& pos) const { return _boardMech->GetCell(pos); }

BoardCell* MechApi::GetNearestToTileCell(const Tile* tile) const {
    // A fixed tile knows its cell; a loose one is looked up by the grid position nearest to it.
    return tile->fixedCell ? tile->fixedCell : GetBoardCell(tile->NearestGridCell());
}

// ---- Tiles

void MechApi::LoadTile(Tile* tile, BaseMech* parentMech, BaseM3Pool* pool, bool isColorType, bool hasColor,
                       int colorId) {
    // Pools hand the same object out again, so a pointer doesn't identify a tile for long. A new
    // number on each load does, and the notification loops below rely on it.
    tile->Id = ++_tileIdCounter;
    tile->ParentMech = parentMech;
    tile->_parentPool = pool;
    tile->_api = this;
    tile->ColorId = colorId;
    tile->isColorType = isColorType;
    tile->hasColor = hasColor;
    _existentTiles.push_back(tile);
    // PainterMech is called directly, before the listed mechanics, so it has to be found before
    // the first tile is loaded.
    PainterMech->OnTileCreated(tile);
    for (auto* mech : _tileCreateReactMechs) mech->OnTileCreated(tile);
}

void MechApi::ReleaseTile(Tile* tile, BaseM3Pool* pool) {
    // Most that go have come lately.
    auto found = std::find(_existentTiles.rbegin(), _existentTiles.rend(), tile);
    // The base of a reverse iterator lies one past its element: with tiles A, B, C and B found,
    // found.base() is at C and the next one's base at B. The tile must be in the list.
    _existentTiles.erase(std::next(found).base());
    pool->ReleaseTile(tile);
}

void MechApi::LoadTileInCell(Tile* tile, const GridCell& pos) { _boardMech->LoadTileInCell(tile, pos); }

void MechApi::AddTileOnBoard(Tile* tile) {
    _boardMech->AddTile(tile);
    // Keeps the rule that a board tile is in _unfixedTiles just while it has no cell.
    if (!tile->fixedCell) _unfixedTiles.push_back(tile);
    for (auto* mech : _boardTileListListenMechs) mech->OnBoardTileAdded(tile);
}

// The order matters: the cell is freed first, the kill listeners run while the tile is still on
// the board, and the list listeners run before Release, while its fields are still its own.
void MechApi::KillTile(Tile* tile, bool isSilent, bool ignoreUnfixTileNotification) {
    if (tile->fixedCell) UnfixTileFromCell(tile, ignoreUnfixTileNotification);
    // UnfixTileFromCell has just put a fixed tile into this list; a loose one was there already.
    std::erase(_unfixedTiles, tile);
    for (auto* mech : _tileKillListenMechs) mech->OnBeforeTileKill(tile, isSilent);
    _boardMech->RemoveTile(tile, isSilent);
    for (auto* mech : _boardTileListListenMechs) mech->OnBoardTileRemoved(tile);
    tile->Release();
}

void MechApi::FixTileInCell(Tile* tile, BoardCell* cell, bool ignoreNotification) {
    // Tile and cell point at each other, and both links are set before anyone is told. Ignoring
    // the notification skips only the calls, not this bookkeeping.
    tile->fixedCell = cell;
    cell->fixedTile = tile;
    tile->Move(cell->Pos());
    std::erase(_unfixedTiles, tile);
    if (ignoreNotification) return;
    // If a reactor kills tile 12 and its object comes back from the pool as tile 13 in the same
    // cell, the pointers still match but the numbers don't, and the loop stops.
    const int tileId = tile->Id;
    OnUnfixTileFromCellAffected(cell);
    for (auto* mech : _tileFixStateReactMechs) {
        if (cell->fixedTile != tile || tile->Id != tileId) break;  // a reactor has moved it on, or it died
        mech->OnTileFixedInCell(tile, cell);
    }
}

void MechApi::UnfixTileFromCell(Tile* tile, bool ignoreNotification) {
    BoardCell* cell = tile->fixedCell;
    if (cell) cell->fixedTile = nullptr;
    tile->fixedCell = nullptr;
    _unfixedTiles.push_back(tile);
    if (ignoreNotification) return;
    const int tileId = tile->Id;
    // The emptied cell is offered before the tile's own change is announced, so it may be filled
    // again by the time the loop below starts.
    if (cell) OnFixTilesInCellAffected(cell);
    for (auto* mech : _tileFixStateReactMechs) {
        // The news holds only while the old cell is empty and the tile is alive and loose; a
        // reactor that changes any of this ends the loop.
        if ((cell && cell->fixedTile) || tile->Id != tileId || tile->fixedCell) break;
        mech->OnTileUnfixedFromCell(tile, cell);
    }
}

// ---- Permissions

bool MechApi::AllowsTileMoving(Tile* tileToMove, BoardCell* fromCell, BoardCell* toCell) const {
    // Both ends have to be unlocked before the mechanics are asked. The first refusal decides, and
    // with no mechanic to ask the move is allowed.
    return fromCell->tileMovingLockCount <= 0 && toCell->tileMovingLockCount <= 0 &&
           std::all_of(_tileMovingAffectMechs.begin(), _tileMovingAffectMechs.end(),
                       [=](auto* mech) { return mech->AllowsTileMoving(tileToMove, fromCell, toCell); });
}

bool MechApi::AllowsFixTilesInCell(BoardCell* targetCell, bool ignoreTempLocks, bool ignoreFixedTile) const {
    // The two flags lift only the lock and the occupancy test; a disabled cell or a mechanic's
    // refusal still forbids it.
    return targetCell->IsEnabled() && (ignoreFixedTile || !targetCell->fixedTile) &&
           (ignoreTempLocks || targetCell->tileFixLockCount <= 0) &&
           std::all_of(_fixTilesInCellAffectMechs.begin(), _fixTilesInCellAffectMechs.end(),
                       [=](auto* mech) { return mech->AllowsFixTilesInCell(targetCell); });
}

bool MechApi::AllowsUnfixTileFromCell(BoardCell* fromCell) const {
    // Cell locks aren't looked at here; they hold back moving and fixing, not unfixing.
    return fromCell->IsEnabled() && fromCell->fixedTile &&
           std::all_of(_unfixTileFromCellAffectMechs.begin(), _unfixTileFromCellAffectMechs.end(),
                       [=](auto* mech) { return mech->AllowsUnfixTileFromCell(fromCell); });
}

bool MechApi::AllowsActivityAtCell(BoardCell* targetCell) const {
    return std::all_of(_cellActivityAffectMechs.begin(), _cellActivityAffectMechs.end(),
                       [=](auto* mech) { return mech->AllowsActivityAtCell(targetCell); });
}

bool MechApi::AllowsTileTransformation(Tile* tileToTransform, int targetMechId) const {
    return std::all_of(_tileTransformAffectMechs.begin(), _tileTransformAffectMechs.end(),
                       [=](auto* mech) { return mech->AllowsTileTransformation(tileToTransform, targetMechId); });
}

bool MechApi::IsCellBlockedByAnyBlocker(const BoardCell* cell) const {
    // One blocker is enough here, unlike the permissions above, where all have to agree. A null
    // cell counts as not blocked.
    return cell && std::any_of(_blockerMechs.begin(), _blockerMechs.end(),
                               [cell](auto* mech) { return mech->IsCellBlocked(cell); });
}

bool MechApi::TestOnBoardTurnsAvailable() const {
    return MatchMech->Checks().TestHasAnySwapMatchOnBoard() || TestColorUnrelatedOnBoardTurnsAvailable();
}

bool MechApi::TestColorUnrelatedOnBoardTurnsAvailable() const {
    // Two enabled neighbours are tried in both orders, so a trigger that depends on which cell
    // comes first isn't missed.
    for (BoardCell* cell : EnabledBoardCells())
        for (BoardCell* other : {cell->RightCell, cell->DownCell, cell->LeftCell, cell->UpCell})
            if (other && NearbyPosActionMech->WillTriggerWithGuaranteedTurnRegardlessTileColors(cell, other))
                return true;
    return false;
}

// ---- Notifications

void MechApi::OnTileMovingAffected(Tile* tile) {
    for (auto* mech : _tileMovingPossibilityReactMechs) mech->ReactOnTileMovingAffected(tile);
}
void MechApi::OnMovingFromCellAffected(BoardCell* fromCell) {
    for (auto* mech : _tileMovingPossibilityReactMechs) mech->ReactOnMovingFromCellAffected(fromCell);
}
void MechApi::OnMovingToCellAffected(BoardCell* toCell) {
    for (auto* mech : _tileMovingPossibilityReactMechs) mech->ReactOnMovingToCellAffected(toCell);
}
void MechApi::OnFixTilesInCellAffected(BoardCell* targetCell) {
    for (auto* mech : _fixTilesInCellPossibilityReactMechs) mech->ReactOnFixTilesInCellAffected(targetCell);
}
void MechApi::OnUnfixTileFromCellAffected(BoardCell* fromCell) {
    for (auto* mech : _unfixTileFromCellPossibilityReactMechs) mech->ReactOnUnfixTileFromCellAffected(fromCell);
}

void MechApi::OnCellOpened(BoardCell* cell) {
    // What may leave the cell is announced before what may come in.
    OnUnfixTileFromCellAffected(cell);
    OnMovingFromCellAffected(cell);
    OnFixTilesInCellAffected(cell);
    OnMovingToCellAffected(cell);
}

// ---- Cell locks

void MechApi::AddCellLockWithInstability(BoardCell* targetCell) {
    AddInstability();
    // Locks are counted, so of two that overlap on a cell, the first to end doesn't open it.
    ++targetCell->tileMovingLockCount;
    ++targetCell->tileFixLockCount;
}

void MechApi::RemoveCellLockWithInstability(BoardCell* targetCell) {
    // The reactors may lock the cell anew. Its moving count then goes from 1 to 2 and below only
    // back to 1, so nobody is told that moving is possible.
    if (--targetCell->tileFixLockCount == 0) OnFixTilesInCellAffected(targetCell);
    if (--targetCell->tileMovingLockCount == 0) {
        OnMovingToCellAffected(targetCell);
        // A reactor to the line above may have locked the cell again.
        if (targetCell->tileMovingLockCount == 0) OnMovingFromCellAffected(targetCell);
    }
    // Comes last, so that whatever the reactors began is already counted and rest isn't declared
    // too early.
    RemoveInstability();
}

void MechApi::AddCellsLockWithInstability(const CellList& targetCells) {
    // Each cell adds its own instability, so the system stays unstable until the last of them is
    // unlocked.
    for (BoardCell* cell : targetCells) AddCellLockWithInstability(cell);
}
void MechApi::RemoveCellsLockWithInstability(const CellList& targetCells) {
    for (BoardCell* cell : targetCells) RemoveCellLockWithInstability(cell);
}

void MechApi::AddTemporaryCellLockWithInstability(BoardCell* targetCell, int delay) {
    AddCellLockWithInstability(targetCell);
    ScheduleAction(delay, [this, targetCell] { RemoveCellLockWithInstability(targetCell); });
}

void MechApi::ScheduleCellsUnlock(int delay, CellList targetCells) {
    // Only unlocks: the cells must have been locked before, once for each call. The list is the
    // action's own copy, so the caller may change its list meanwhile.
    ScheduleAction(delay, [this, cells = std::move(targetCells)] { RemoveCellsLockWithInstability(cells); });
}

// ---- Time and rest

void MechApi::ScheduleActionWithInstability(int delay, TaskAction action) {
    // Counted at once, not when the action runs, so the system can't come to rest during the
    // delay.
    AddInstability();
    ScheduleAction(delay, std::move(action));
    // A task of its own, scheduled after the action with the same delay, gives the hold back.
    ScheduleAction(delay, [this] { RemoveInstability(); });
}

void MechApi::SheduleUntilStabilisedAction(TaskAction action) {
    // Nothing runs here, even at rest: the action waits until the instability count next falls to
    // zero.
    _actionsAfterStabilisation.push_back(std::move(action));
}

void MechApi::AddInstability() {
    // Only the step from 0 to 1 is reported. While the mechanics are being asked, the listener
    // hasn't heard of rest yet, so there is nothing to take back.
    if (_instabilityCount++ == 0 && !_midStabilityInProgress && listener) listener->OnSystemBecomeUnstable();
}

bool MechApi::RunActionsAfterStabilisation() {
    while (!_actionsAfterStabilisation.empty()) {
        // Taken off the list before it runs, so an action that adds others or causes a nested call
        // isn't run twice.
        TaskAction action = std::move(_actionsAfterStabilisation.front());
        _actionsAfterStabilisation.erase(_actionsAfterStabilisation.begin());
        action();
        // Of three waiting actions, if the second adds a lock, the third stays in the list.
        if (_instabilityCount > 0) return false;  // the others wait for the next rest
    }
    return true;
}

void MechApi::RemoveInstability() {
    if (--_instabilityCount > 0) return;
    // A reactor that locks and unlocks a cell at once takes the count from 0 to 1 and back, and
    // arrives here nested. The flag sends it back, and the loop below goes on with the next
    // mechanic.
    if (!RunActionsAfterStabilisation() || _midStabilityInProgress) return;
    logs::Info("mid stability!");
    _midStabilityInProgress = true;
    for (auto* mech : _stabilityReactMechs) {
        mech->ReactOnStability();
        // The first mechanic that starts something ends the round of questions; when the count is
        // back at zero, the questions begin again with the highest priority.
        if (_instabilityCount != 0) break;
    }
    _midStabilityInProgress = false;
    if (_instabilityCount != 0) return;
    logs::Info("Final stability!");
    if (listener) listener->OnSystemBecomeStable();
}

// ---- Undo

std::unique_ptr<MechApiStateData> MechApi::SaveState() {
    auto state = std::make_unique<MechApiStateData>();
    // Tiles are stored as references by number, since a pooled object may be another tile by the
    // time the state is loaded.
    for (Tile* tile : _unfixedTiles) state->unfixedTileIds.push_back(state->SaveTileRef(tile));
    // Data is filed under the mechanic's id, so each class with IStateRecoverableMech must be a
    // BaseMech too, or the cast gives null.
    for (auto* mech : _stateRecoverableMechs)
        state->WriteMechData(dynamic_cast<BaseMech*>(mech)->Id(), mech->SaveState(*state));
    return state;
}

void MechApi::LoadState(MechApiStateData& stateData) {
    stateData.PrepareForReading(this);
    for (Tile* tile : _unfixedTiles) stateData.ClearTileRef(tile);
    _unfixedTiles.clear();
    // All mechanics clear before any of them loads, so none restores its part among the tiles of
    // the state being left.
    for (auto* mech : _stateRecoverableMechs) mech->ClearState(stateData);
    stateData.FinalizeClearing();
    // The loose tiles are restored before the mechanics load, which therefore find _unfixedTiles
    // filled.
    for (int id : stateData.unfixedTileIds) _unfixedTiles.push_back(stateData.LoadTileRef(id));
    for (auto* mech : _stateRecoverableMechs)
        mech->LoadState(stateData.ReadMechData(dynamic_cast<BaseMech*>(mech)->Id()), stateData);
    stateData.CleanupAfterReading();
}

}  // namespace match3
