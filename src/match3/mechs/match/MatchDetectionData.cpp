/*
 * Fills the record of a match around one cell: Load takes the cell and a colour, then counts how
 * many like cells follow in each main direction, and the shape tests start from these counts.
 */
#include "match3/mechs/match/MatchDetectionData.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/Tile.h"
#include "match3/mechs/match/MatchMech.h"

namespace match3 {

void MatchDetectionData::Load(BoardCell* origin, const Tile* tile) {
    originCell = origin;
    colorId = tile->ColorId;
    involvedCells.clear();
    bestDetectedType = nullptr;
    // Measured last, since MeasureRun reads the cell and the colour set above.
    for (GridDir dir : GridDir::MAIN_4_DIRS) _runs[static_cast<size_t>(dir.id())] = MeasureRun(dir);
}

bool MatchDetectionData::TestCellMatches(const BoardCell* cell) const {
    const Tile* tile = cell ? cell->fixedTile : nullptr;
    return tile && tile->hasColor && tile->ColorId == colorId && _mech->AllowsMatchAtCell(cell);
}

int MatchDetectionData::MeasureRun(GridDir dir) const {
    int run = 0;
    // A missing neighbour fails the test, so the walk ends at the board's edge.
    for (BoardCell* cell = originCell->GetAdjCell(dir); run < 4 && TestCellMatches(cell); ++run)
        cell = cell->GetAdjCell(dir);
    return run;
}

bool MatchDetectionData::HasMatchingNeighbour() const {
    return std::any_of(_runs.begin(), _runs.end(), [](int run) { return run > 0; });
}

}  // namespace match3
