#pragma once
#include <array>

#include "base/Ordered.h"
#include "match3/core/Grid.h"
#include "match3/core/List.h"

namespace match3 {

class BoardCell;
class MatchMech;
struct MatchType;
class Tile;

// A match around a cell: how the match view and the makers of bonus tiles learn of it. The match mech uses its one
// record again for the next match, so nobody may keep it.
struct MatchDetectionData {
    explicit MatchDetectionData(MatchMech* mech) : _mech(mech) {}

    BoardCell* originCell = nullptr;
    int colorId = 0;
    OrderedSet<BoardCell*, SpareMemory> involvedCells;
    const MatchType* bestDetectedType = nullptr;

    // Starts anew. The tile need not stand in the cell.
    void Load(BoardCell* origin, const Tile* tile);
    bool TestCellMatches(const BoardCell* cell) const;

    // How many cells match in a row from the origin, which isn't counted; four at most.
    int Run(GridDir dir) const { return _runs[static_cast<size_t>(dir.id())]; }
    bool HasMatchingNeighbour() const;

private:
    int MeasureRun(GridDir dir) const;

    MatchMech* _mech;
    std::array<int, 5> _runs{};  // the answers of Run, by the ids of the main directions
};

}  // namespace match3
