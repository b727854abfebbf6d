/*
 * Moves one tile along a fall that may span several cells. Load starts the clock and the first
 * leg; Update turns the total time into a distance, and once that reaches the target asks the
 * mech, which may call ProlongToCell or finish the process. Legs share one clock and one running
 * distance, so speed carries over between them.
 */
#include "match3/mechs/gravity/GravityMoveProcess.h"

#include "match3/core/BoardCell.h"
#include "match3/core/M3Math.h"
#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"
#include "match3/mechs/gravity/GravityCell.h"
#include "match3/mechs/gravity/GravityMech.h"

namespace match3 {

static constexpr float MAX_VEL = 0.012f;  // cells a ms
static constexpr float ACC = 0.0001f;     // cells a ms²
static constexpr float ACC_PHASE_TIME = MAX_VEL / ACC;
static constexpr float ACC_DIV_2 = ACC / 2;
static constexpr float ACC_PHASE_DIST = ACC_DIV_2 * (ACC_PHASE_TIME * ACC_PHASE_TIME);
static_assert(ACC_PHASE_TIME == 120.00000762939453 && ACC_PHASE_DIST == 0.7200000882148743f);

// The product is rounded before the addition.
static float FallDistance(float time) {
    // At 120 ms the tile has covered 0.72 cells. A one-cell fall lasts about 143 ms, as the other
    // 0.28 cells take 0.28 / 0.012 ms.
    const float steady = (time - ACC_PHASE_TIME) * MAX_VEL;
    return time < ACC_PHASE_TIME ? time * time * ACC_DIV_2 : ACC_PHASE_DIST + steady;
}

static GridPoint StartPointOf(const GravityCell* cell) {
    const GridCell& pos = cell->boardCell->Pos();
    return {static_cast<float>(pos.row), static_cast<float>(pos.col)};
}

void GravityMoveProcess::Load(GravityMech* mech, Tile* tileToMove, GravityCell* from, GravityCell* dest) {
    _mech = mech;
    tile = tileToMove;
    _passedTime = 0;
    _startTime = mech->api->LevelRoundPassedTime();
    isFinished = false;
    _targetDist = 0;
    StartLeg(tile->Pos, from, dest);
}

void GravityMoveProcess::ProlongToCell(GravityCell* next) { StartLeg(StartPointOf(destCell), destCell, next); }

void GravityMoveProcess::StartLeg(GridPoint startPos, GravityCell* from, GravityCell* dest) {
    fromCell = from;
    destCell = dest;
    _isPortal = from && from->PrimaryDestCell() == dest && from->downIsPortal;
    _inAfterPortalStage = false;
    _currentPhaseStartPos = startPos;
    // Must be read before _targetDist grows: the old target is where this leg begins.
    _completeDist = _targetDist;
    if (_isPortal) {
        _currentPhaseDelta = StartPointOf(from) - startPos + GridVectorF{0.5f, 0};
        _currentPhaseDist = 0.5f;
        _targetDist += 1;
        return;
    }
    _currentPhaseDelta = StartPointOf(dest) - startPos;
    if (_currentPhaseDelta.deltaCol == 0)
        _currentPhaseDist = M3Math::Abs(_currentPhaseDelta.deltaRow);
    else
        _currentPhaseDist = _currentPhaseDelta.deltaRow == 0 ? 1 : M3Math::SQRT_2;
    _targetDist += _currentPhaseDist;
}

void GravityMoveProcess::GoToAfterPortalStage() {
    _inAfterPortalStage = true;
    // _completeDist stays as it was, so half of this phase counts as done: at 0.5 into the leg the
    // tile appears half a cell above the dest cell.
    _currentPhaseStartPos = StartPointOf(destCell) - GridVectorF{1, 0};
    _currentPhaseDelta = {1, 0};
    _currentPhaseDist = 1;
}

void GravityMoveProcess::Update(int passedTime) {
    _passedTime += passedTime;
    const float distance = FallDistance(static_cast<float>(_passedTime));
    if (distance >= _targetDist) _mech->OnProcessReachedDestCell(this);
    // A prolonged process goes on with the same distance, so what it overshot counts towards the
    // new leg.
    if (isFinished) return;
    if (_isPortal && !_inAfterPortalStage && distance - _completeDist >= 0.5f) GoToAfterPortalStage();
    tile->Move(PositionAt(distance));
}

GridPoint GravityMoveProcess::GetExpectedTilePosition(double roundPassedTime) const {
    return PositionAt(FallDistance(static_cast<float>(roundPassedTime - _startTime)));
}

GridPoint GravityMoveProcess::PositionAt(float distance) const {
    return _currentPhaseStartPos + _currentPhaseDelta * ((distance - _completeDist) / _currentPhaseDist);
}

}  // namespace match3
