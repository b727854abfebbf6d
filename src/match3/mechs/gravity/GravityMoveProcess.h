#pragma once
#include "match3/core/Grid.h"

namespace match3 {

struct GravityCell;
class GravityMech;
class Tile;

// One falling tile. It gains speed for 120 ms, keeps it from cell to cell, and is fixed in the last one. Distances are
// in cells, times in milliseconds of the round.
class GravityMoveProcess {
public:
    // Without a from-cell the tile enters from outside the board.
    void Load(GravityMech* mech, Tile* tileToMove, GravityCell* from, GravityCell* dest);
    void Update(int passedTime);
    void ProlongToCell(GravityCell* next);

    // Where the tile should be drawn; the view asks each frame with its own, smoother time.
    GridPoint GetExpectedTilePosition(double roundPassedTime) const;

    Tile* tile = nullptr;  // the falling tile; null once it was killed on the way
    GravityCell* fromCell = nullptr;
    GravityCell* destCell = nullptr;
    bool isFinished = false;

private:
    void StartLeg(GridPoint startPos, GravityCell* from, GravityCell* dest);
    void GoToAfterPortalStage();
    GridPoint PositionAt(float distance) const;

    GravityMech* _mech = nullptr;
    int _passedTime = 0;
    int _startTime = 0;
    float _targetDist = 0;    // the distance from the start of the fall to the current dest cell
    float _completeDist = 0;  // the part of that distance that lies before the current leg

    // A leg has one phase, or two if it crosses a portal: half a cell down into it, and out of it into the dest cell.
    float _currentPhaseDist = 0;
    GridPoint _currentPhaseStartPos;
    GridVectorF _currentPhaseDelta;
    bool _isPortal = false;
    bool _inAfterPortalStage = false;
};

}  // namespace match3
