/*
 * Finds matches of one colour where a tile settles, blows them and may leave a bonus tile in their
 * place. TryDetectMatchAtCell gathers the cells of all shapes in the one detection record; a small
 * match then waits on a timer and is detected again, others go straight to BlowMatch. The record
 * stays in use through the whole blow, until ReleaseMatchCells frees it, and a detection that
 * begins meanwhile throws. On a stable board, if a check was asked for, the best match is blown,
 * and the check asks for another.
 */
#include "match3/mechs/match/MatchMech.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/praise/PraiseMech.h"
#include "match3/mechs/score/ScoreMech.h"
#include "match3/mechs/spawn/SpawnMech.h"

namespace match3 {

static constexpr int MATCH_DELAY_TIME = 100;
static constexpr int SECONDARY_MATCH_DELAY_TIME = 100;
static constexpr int BONUS_TILE_HIT_PROTECTION_PERIOD = 100;
static constexpr size_t SMALL_MATCH_SIZE = 3;

void MatchMech::Load(BaseLevel*) {
    _mouseMech = api->FindMech<IMouseMech>();
    _tileCreators = api->GetMechsOfType<IMatchBonusTileCreateMech>();
    _matchAffectMechs = api->GetMechsOfType<IMatchAffectMech>();
    _hasWeakHitSenseMechs = !api->GetMechsOfType<IWeakHitSenseMech>().empty();
}

void MatchMech::Dispose() {
    _tileCreators.clear();
    _matchAffectMechs.clear();
}

bool MatchMech::AllowsMatchAtCell(const BoardCell* cell) const {
    return std::all_of(_matchAffectMechs.begin(), _matchAffectMechs.end(),
                       [cell](IMatchAffectMech* mech) { return mech->AllowsMatchAtCell(cell); });
}

// ---- Detection

void MatchMech::TryDetectMatchAtCell(BoardCell* originCell) {
    const Tile* tile = originCell->fixedTile;
    if (!tile || !tile->hasColor || !AllowsMatchAtCell(originCell)) return;
    if (_detectionIsInUse) throw std::logic_error("Detection data is already in use");
    _detectionIsInUse = true;
    _detectionData.Load(originCell, tile);
    if (_detectionData.HasMatchingNeighbour())
        for (const MatchType* type : MatchTypes) {
            // The types are all tried even after a hit, so the cells of every shape found join,
            // while the first hit, the best, gives the type: five in a row is row5, though row4
            // and row3 are found too.
            auto detect = _matchGrowthWaitingAllowed ? type->DetectAroundCellDeeply : type->DetectAroundCell;
            if (detect(_detectionData) && !_detectionData.bestDetectedType) _detectionData.bestDetectedType = type;
        }
    if (_detectionData.involvedCells.empty())
        _matches.erase(originCell);
    else if (!WaitsForGrowth())
        return BlowMatch();
    _detectionIsInUse = false;
}

void MatchMech::TryDetectMatchWithoutWaiting(BoardCell* originCell) {
    _matchGrowthWaitingAllowed = false;
    TryDetectMatchAtCell(originCell);
    _matchGrowthWaitingAllowed = true;
}

// A small match waits as long as it grows. If a larger one that waits has its cells it gives way, and no longer counts
// as waiting: else that one, once it has shrunk, would give way to this one in turn.
bool MatchMech::WaitsForGrowth() {
    const auto& cells = _detectionData.involvedCells;
    BoardCell* origin = _detectionData.originCell;
    const int size = static_cast<int>(cells.size());
    // Rows leave the origin out of the set, so three in a row count 2 and four count 3, and both
    // may wait; five in a row, an L or a T count at least 4 and don't.
    if (!_matchGrowthWaitingAllowed || cells.size() > SMALL_MATCH_SIZE) return false;
    for (BoardCell* cell : cells)
        if (const int* other = _matches.Get(cell); other && cell != origin && *other > size) {
            _matches.erase(origin);
            return true;
        }
    // With sizes 2, 3 and 3, the first two looks each store the size and set a timer; the third
    // finds no growth and lets the match blow.
    if (const int* before = _matches.Get(origin); before && *before >= size) return false;
    _matches[origin] = size;
    api->ScheduleActionWithInstability(MATCH_DELAY_TIME, [this, origin] { TryDetectMatchAtCell(origin); });
    return true;
}

// ---- The blow

void MatchMech::BlowMatch() {
    auto& cells = _detectionData.involvedCells;
    api->ScoreMech->IncrementMatchCount();
    api->PraiseMech->OnMatchBlow();
    cells.insert(_detectionData.originCell);
    for (BoardCell* cell : cells) api->AddCellLockWithInstability(cell);
    _cellsAreClosedToMice = true;
    if (_hasWeakHitSenseMechs) CollectAdjacentCells();
    for (BoardCell* cell : _adjCells) api->AddCellLockWithInstability(cell);
    // Chosen before the hits, which take the tiles away; TryCreateBonusTile then keeps the cells
    // that have become empty.
    CollectBonusCandidates();
    if (listener) listener->OnMatchStart(_detectionData);

    const Hit hit{Hit::Type::Strong, _detectionData.colorId};
    for (BoardCell* cell : cells) api->HitMech->HitCell(cell, &hit);
    if (!_bonusCandidates.empty()) TryCreateBonusTile();
    _cellsAreClosedToMice = false;
    // Mice were turned away from these cells during the hits, so they are called again now that
    // the cells are open.
    if (_mouseMech)
        for (BoardCell* cell : cells) _mouseMech->OnMouseMovingAffected(cell);
    if (_hasWeakHitSenseMechs) StrikeAdjacentCells();

    _tileToIgnoreWhenFixed = nullptr;
    if (listener) listener->OnMatchEnd();
    for (BoardCell* cell : cells) _matches.erase(cell);
    ReleaseMatchCells();
}

// Has to run before the hits, which may change what is blocked. Neighbours of a blocked cell are
// locked too, but get a weak hit only if they also touch an unblocked one.
void MatchMech::CollectAdjacentCells() {
    const auto& cells = _detectionData.involvedCells;
    _adjCells.clear();
    _adjNearUnblockedCells.clear();
    for (BoardCell* cell : cells) {
        const bool isBlocked = api->IsCellBlockedByAnyBlocker(cell);
        for (BoardCell* neighbour : {cell->RightCell, cell->LeftCell, cell->UpCell, cell->DownCell}) {
            if (!neighbour || cells.contains(neighbour)) continue;
            _adjCells.insert(neighbour);
            if (!isBlocked) _adjNearUnblockedCells.insert(neighbour);
        }
    }
}

void MatchMech::StrikeAdjacentCells() {
    const Hit hit{Hit::Type::Weak, _detectionData.colorId};
    for (BoardCell* cell : _adjNearUnblockedCells) api->HitMech->HitCell(cell, &hit);
    for (BoardCell* cell : _adjCells) api->RemoveCellLockWithInstability(cell);
}

// A bonus tile may come where the match takes a plain tile away.
void MatchMech::CollectBonusCandidates() {
    _bonusCandidates.clear();
    // The origin is in the set by now, so this leaves out three in a row and lets four through.
    if (_detectionData.involvedCells.size() <= SMALL_MATCH_SIZE) return;
    for (BoardCell* cell : _detectionData.involvedCells)
        if (cell->fixedTile && cell->fixedTile->ParentMech->Id() == MechId::SIMPLE_TILE)
            _bonusCandidates.push_back(cell);
}

void MatchMech::TryCreateBonusTile() {
    std::erase_if(_bonusCandidates, [](const BoardCell* cell) { return cell->fixedTile != nullptr; });
    if (_bonusCandidates.empty()) return;
    auto origin = std::find(_bonusCandidates.begin(), _bonusCandidates.end(), _detectionData.originCell);
    BoardCell* target = origin != _bonusCandidates.end() ? *origin : _bonusCandidates.front();
    Tile* tile = nullptr;
    for (size_t i = 0; !tile && i < _tileCreators.size(); ++i)
        tile = _tileCreators[i]->TryCreateTileForMatch(_detectionData);
    if (!tile) return;

    const int tileId = tile->Id;
    // The spawn may settle the tile while the record is still in use, and a detection would then
    // throw.
    _tileToIgnoreWhenFixed = tile;
    _hitProtectedTileIds.insert(tileId);
    api->SpawnMech->StartSpawnProcess(tile, target);
    // Keeps the id and not the tile, which may be gone when the time is up.
    api->ScheduleAction(BONUS_TILE_HIT_PROTECTION_PERIOD, [this, tileId] { _hitProtectedTileIds.erase(tileId); });
    if (!api->GoalMech->TestAllRoundGoalsCompleted())
        ++(_swapMode ? byUserGeneratedBoostCount : autoGeneratedBoostCount);
}

// Unlocking lets tiles settle, and the next match uses the detection data again: from here on the cells are a copy.
void MatchMech::ReleaseMatchCells() {
    BoardCell* origin = _detectionData.originCell;
    CellList cells(_detectionData.involvedCells.begin(), _detectionData.involvedCells.end());
    _detectionIsInUse = false;
    // An origin that still holds a tile, such as a new bonus tile, gets one more look before the
    // cells are unlocked.
    if (!origin->fixedTile) return api->RemoveCellsLockWithInstability(cells);
    api->ScheduleActionWithInstability(SECONDARY_MATCH_DELAY_TIME, [this, origin, cells = std::move(cells)] {
        TryDetectMatchWithoutWaiting(origin);
        api->RemoveCellsLockWithInstability(cells);
    });
}

// ---- The whole board

void MatchMech::CheckAndDestroyAnyMatchesOnBoard() {
    BoardCell* best = nullptr;
    size_t bestType = MatchTypes.size();
    for (BoardCell* cell : api->EnabledBoardCells()) {
        const Tile* tile = cell->fixedTile;
        if (!tile || !tile->hasColor || !AllowsMatchAtCell(cell)) continue;
        _testData.Load(cell, tile);
        // Only better types than the best so far are tried: after a row4, index 3, later cells are
        // tested for indices 0 to 2, and on a tie the earlier cell stays. The plain test is
        // enough, since the cells take turns as origin.
        for (size_t type = 0; type < bestType; ++type)
            if (MatchTypes[type]->DetectAroundCell(_testData)) {
                best = cell;
                bestType = type;
            }
    }
    if (!best) return;
    TryDetectMatchWithoutWaiting(best);
    _isChargedForCheckOfBoard = true;  // there may be more
}

void MatchMech::ReactOnStability() {
    // The request is cleared first, since the check sets it again when it has found a match; a
    // check that finds none ends the chain.
    if (std::exchange(_isChargedForCheckOfBoard, false)) CheckAndDestroyAnyMatchesOnBoard();
}

void MatchMech::RemoveDetectionLock() {
    if (--_detectionLockCount < 0) throw std::logic_error("lockcount failed");
}

// ---- Tiles that settle, swapped ones among them

void MatchMech::OnTileFixedInCell(Tile* fixedTile, BoardCell* fixedCell) {
    if (fixedTile != _tileToIgnoreWhenFixed && _detectionLockCount == 0) TryDetectMatchAtCell(fixedCell);
}

// Takes just the colour of the tile and reads the cells around the other cell. It has a record of
// its own, so the one of a match being blown isn't disturbed.
bool MatchMech::IsWillAffectTileOnSwapResult(Tile* tile, BoardCell* hypotheticalCell) {
    if (!tile || !tile->hasColor || !AllowsMatchAtCell(hypotheticalCell)) return false;
    _testData.Load(hypotheticalCell, tile);
    return std::any_of(MatchTypes.begin(), MatchTypes.end(),
                       [this](const MatchType* type) { return type->DetectAroundCell(_testData); });
}

// The flags hold only for what FixTileInCell sets off before it returns: a match blows without
// waiting, a bonus tile counts as the user's, and AllowsTileMoving refuses moves into or out of
// the cell.
void MatchMech::PerformAffectTileOnSwapResult(Tile* tile, BoardCell* boardCell) {
    _cellForMovingBlock = boardCell;
    _matchGrowthWaitingAllowed = false;
    _swapMode = true;
    api->FixTileInCell(tile, boardCell, false);
    _matchGrowthWaitingAllowed = true;
    _cellForMovingBlock = nullptr;
    _swapMode = false;
}

// ---- What others may do meanwhile

bool MatchMech::AllowsTileMoving(Tile*, BoardCell* fromCell, BoardCell* toCell) {
    return !_cellForMovingBlock || (fromCell != _cellForMovingBlock && toCell != _cellForMovingBlock);
}

bool MatchMech::AllowsMouseMoving(BoardCell* toCell) {
    return !_cellsAreClosedToMice || !_detectionData.involvedCells.contains(toCell);
}

// Ids stay in the set for the protection period that TryCreateBonusTile starts, so a hit just
// after the match doesn't take the new bonus tile.
bool MatchMech::CanHitTile(const Tile* tile) const { return !_hitProtectedTileIds.contains(tile->Id); }

void MatchMech::ReactOnAnyTileHit(Tile* tile, const Hit*, bool, bool& hitStopped, bool& hitCausedChanges) {
    hitStopped = !CanHitTile(tile);
    hitCausedChanges = false;
}

}  // namespace match3
