/*
 * Tests for each shape of a match in three ways. The two detectors read a MatchDetectionData and
 * add what they find to its involvedCells, a set, so shapes that overlap merge there. The plain
 * ones go by the runs alone and don't test the origin's own tile, so they also serve a tile that
 * isn't there yet; the deep ones for L and T do test it. The third way looks around a cell into
 * which a tile would move and returns the cells of the first pattern that fits.
 */
#include "match3/mechs/match/MatchType.h"

#include <algorithm>
#include <initializer_list>

#include "match3/core/BoardCell.h"
#include "match3/core/Tile.h"
#include "match3/mechs/match/MatchDetectionData.h"

// The order in which cells are added is the order in which they are struck, and decides where a bonus tile comes.

namespace match3 {

// Null once the walk leaves the board, which the colour tests take as no match; a count of 0 gives
// the cell itself.
static BoardCell* Step(BoardCell* cell, GridDir dir, int count) {
    for (; cell && count > 0; --count) cell = cell->GetAdjCell(dir);
    return cell;
}

static bool AddCells(MatchDetectionData& data, std::initializer_list<BoardCell*> cells) {
    for (BoardCell* cell : cells) data.involvedCells.insert(cell);
    return true;
}

static bool AddIfAllMatch(MatchDetectionData& data, std::initializer_list<BoardCell*> cells) {
    return std::all_of(cells.begin(), cells.end(), [&data](BoardCell* cell) { return data.TestCellMatches(cell); }) &&
           AddCells(data, cells);
}

// ---- The shape has its corner, junction or middle in the origin

static bool DetectRow3(MatchDetectionData& data) {
    bool found = false;
    for (GridDir dir : {GridDir::LEFT, GridDir::UP}) {
        const GridDir back = dir.BackDir();
        BoardCell *near = Step(data.originCell, dir, 1), *backNear = Step(data.originCell, back, 1);
        // Runs of 1 to the left and 2 to the right fit twice, with the origin as the middle and as
        // the left end. The set then holds left, right and second right, as the right one isn't
        // added again.
        if (data.Run(dir) >= 1 && data.Run(back) >= 1) found = AddCells(data, {near, backNear});
        if (data.Run(dir) >= 2) found = AddCells(data, {near, Step(near, dir, 1)});
        if (data.Run(back) >= 2) found = AddCells(data, {backNear, Step(backNear, back, 1)});
    }
    return found;
}

static bool DetectRow4(MatchDetectionData& data) {
    bool found = false;
    for (GridDir dir : {GridDir::LEFT, GridDir::UP}) {
        const GridDir back = dir.BackDir();
        // The origin must be one of the two inner cells. At the end of a four, with runs of 0 and
        // 3, this finds nothing and DetectRow3 adds just two of the cells.
        if (data.Run(dir) < 1 || data.Run(back) < 1) continue;
        BoardCell *near = Step(data.originCell, dir, 1), *backNear = Step(data.originCell, back, 1);
        if (data.Run(dir) >= 2) found = AddCells(data, {near, backNear, Step(near, dir, 1)});
        if (data.Run(back) >= 2) found = AddCells(data, {near, backNear, Step(backNear, back, 1)});
    }
    return found;
}

static bool DetectRow5(MatchDetectionData& data) {
    bool found = false;
    for (GridDir dir : {GridDir::LEFT, GridDir::UP}) {
        const GridDir back = dir.BackDir();
        // Only the exact middle will do: runs of 1 and 3 also make five, but are left to the deep
        // test.
        if (data.Run(dir) < 2 || data.Run(back) < 2) continue;
        BoardCell *near = Step(data.originCell, dir, 1), *backNear = Step(data.originCell, back, 1);
        found = AddCells(data, {near, backNear, Step(near, dir, 1), Step(backNear, back, 1)});
    }
    return found;
}

static bool DetectShapeL(MatchDetectionData& data) {
    bool found = false;
    // The corners don't exclude each other: with two like cells on all four sides every corner
    // fits, and eight cells are added.
    for (GridDir side : {GridDir::LEFT, GridDir::RIGHT})
        for (GridDir way : {GridDir::UP, GridDir::DOWN})
            if (data.Run(side) >= 2 && data.Run(way) >= 2)
                found = AddCells(data, {Step(data.originCell, side, 1), Step(data.originCell, side, 2),
                                        Step(data.originCell, way, 1), Step(data.originCell, way, 2)});
    return found;
}

static bool DetectShapeT(MatchDetectionData& data) {
    bool found = false;
    for (GridDir stem : {GridDir::LEFT, GridDir::RIGHT, GridDir::UP, GridDir::DOWN}) {
        const GridDir bar = stem.Orient() == GridOrient::HOR ? GridDir::UP : GridDir::LEFT;
        if (data.Run(stem) >= 2 && data.Run(bar) >= 1 && data.Run(bar.BackDir()) >= 1)
            found = AddCells(data, {Step(data.originCell, stem, 1), Step(data.originCell, stem, 2),
                                    Step(data.originCell, bar, 1), Step(data.originCell, bar.BackDir(), 1)});
    }
    return found;
}

// ---- The origin stands anywhere in the shape

// Lines through the origin; of longer ones, `length - 1` cells on each side of it.
static bool DetectLineDeeply(MatchDetectionData& data, int length) {
    bool found = false;
    for (GridDir dir : {GridDir::RIGHT, GridDir::DOWN}) {
        // With length 4, a run of 1 behind and 4 ahead: ahead is cut to 3, and 1 + 3 + 1 is
        // enough. The walk from one behind to three ahead adds four cells and skips the origin at
        // i = 0.
        const int back = std::min(data.Run(dir.BackDir()), length - 1);
        const int ahead = std::min(data.Run(dir), length - 1);
        if (back + ahead + 1 < length) continue;
        BoardCell* cell = Step(data.originCell, dir.BackDir(), back);
        for (int i = -back; i <= ahead; ++i, cell = cell->GetAdjCell(dir))
            if (i != 0) data.involvedCells.insert(cell);
        found = true;
    }
    return found;
}
static bool DetectRow4Deeply(MatchDetectionData& data) { return DetectLineDeeply(data, 4); }
static bool DetectRow5Deeply(MatchDetectionData& data) { return DetectLineDeeply(data, 5); }

// Tries five corners for each of the four turnings, so the origin may be the corner, or the middle
// or end of either leg. The corner isn't added here: when it isn't the origin, it lies in a row of
// three with it, and DetectRow3, which is tried later, adds it.
static bool DetectShapeLDeeply(MatchDetectionData& data) {
    bool found = false;
    for (GridDir way : {GridDir::UP, GridDir::DOWN})
        for (GridDir side : {GridDir::RIGHT, GridDir::LEFT})
            for (BoardCell* corner :
                 {data.originCell, Step(data.originCell, way.BackDir(), 1), Step(data.originCell, way.BackDir(), 2),
                  Step(data.originCell, side.BackDir(), 1), Step(data.originCell, side.BackDir(), 2)})
                if (data.TestCellMatches(corner))
                    found |= AddIfAllMatch(data, {Step(corner, way, 1), Step(corner, way, 2), Step(corner, side, 1),
                                                  Step(corner, side, 2)});
    return found;
}

static bool DetectShapeTDeeply(MatchDetectionData& data) {
    bool found = false;
    for (GridDir stem : {GridDir::UP, GridDir::DOWN, GridDir::RIGHT, GridDir::LEFT}) {
        // The origin may be the junction, the middle or end of the stem, or either end of the bar.
        const GridDir bar = stem.Cw90Dir();
        for (BoardCell* junction :
             {data.originCell, Step(data.originCell, stem.BackDir(), 1), Step(data.originCell, stem.BackDir(), 2),
              Step(data.originCell, bar, 1), Step(data.originCell, bar.BackDir(), 1)})
            if (data.TestCellMatches(junction))
                found |= AddIfAllMatch(data, {Step(junction, stem, 1), Step(junction, stem, 2), Step(junction, bar, 1),
                                              Step(junction, bar.BackDir(), 1)});
    }
    return found;
}

// ---- What a move would complete

// The cells around the one a tile moves into, ahead of it and to its sides.
class MoveSurroundings {
public:
    MoveSurroundings(BoardCell* dest, GridDir dir, int colorId) : _dest(dest), _dir(dir), _colorId(colorId) {}

    BoardCell* Ahead(int steps) const { return Step(_dest, _dir, steps); }
    BoardCell* Right(int steps) const { return Step(_dest, _right, steps); }
    BoardCell* Left(int steps) const { return Step(_dest, _left, steps); }

    // The first of the alternatives whose cells all hold the colour, or nothing.
    template <size_t Size>
    CellList First(std::initializer_list<std::array<BoardCell*, Size>> alternatives) const {
        // The order is the preference, as the first that fits is returned, without the destination
        // cell.
        for (const auto& cells : alternatives)
            if (std::all_of(cells.begin(), cells.end(), [this](const BoardCell* cell) { return HasColor(cell); }))
                return {cells.begin(), cells.end()};
        return {};
    }

private:
    // Unlike TestCellMatches this compares only the colour id, and an empty cell reads as 0.
    bool HasColor(const BoardCell* cell) const {
        return cell && (cell->fixedTile ? cell->fixedTile->ColorId : 0) == _colorId;
    }

    BoardCell* _dest;
    // Members are set in the order of their declaration, so _dir has to stand before the two sides
    // that are turned from it.
    GridDir _dir, _right = _dir.Cw90Dir(), _left = _dir.Ccw90Dir();
    int _colorId;
};

static CellList CompleteRow3(BoardCell* dest, GridDir dir, int colorId) {
    const MoveSurroundings at(dest, dir, colorId);
    return at.First<2>(
        {{at.Right(1), at.Left(1)}, {at.Right(1), at.Right(2)}, {at.Left(1), at.Left(2)}, {at.Ahead(1), at.Ahead(2)}});
}

static CellList CompleteRow4(BoardCell* dest, GridDir dir, int colorId) {
    const MoveSurroundings at(dest, dir, colorId);
    // Only fours across the move, with the tile as an inner cell: if it came to an end, the other
    // three would already be a row of their own.
    return at.First<3>({{at.Right(1), at.Left(1), at.Right(2)}, {at.Right(1), at.Left(1), at.Left(2)}});
}

static CellList CompleteRow5(BoardCell* dest, GridDir dir, int colorId) {
    const MoveSurroundings at(dest, dir, colorId);
    return at.First<4>({{at.Right(1), at.Right(2), at.Left(1), at.Left(2)}});
}

static CellList CompleteShapeL(BoardCell* dest, GridDir dir, int colorId) {
    const MoveSurroundings at(dest, dir, colorId);
    return at.First<4>(
        {{at.Ahead(1), at.Ahead(2), at.Right(1), at.Right(2)}, {at.Ahead(1), at.Ahead(2), at.Left(1), at.Left(2)}});
}

static CellList CompleteShapeT(BoardCell* dest, GridDir dir, int colorId) {
    const MoveSurroundings at(dest, dir, colorId);
    // The stem can only lie ahead: if it lay to a side, the bar would need the cell behind the
    // tile, which doesn't count.
    return at.First<4>({{at.Ahead(1), at.Ahead(2), at.Right(1), at.Left(1)}});
}

const MatchType Row5MatchType{"row5", DetectRow5, DetectRow5Deeply, CompleteRow5};
const MatchType ShapeLMatchType{"shape-L", DetectShapeL, DetectShapeLDeeply, CompleteShapeL};
const MatchType ShapeTMatchType{"shape-T", DetectShapeT, DetectShapeTDeeply, CompleteShapeT};
const MatchType Row4MatchType{"row4", DetectRow4, DetectRow4Deeply, CompleteRow4};
// DetectRow3 tries the ends as well as the middle, so it serves as the deep test too.
const MatchType Row3MatchType{"row3", DetectRow3, DetectRow3, CompleteRow3};

}  // namespace match3
