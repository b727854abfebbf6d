#pragma once
#include <array>

#include "match3/core/CellList.h"
#include "match3/core/Grid.h"

namespace match3 {

class BoardCell;
struct MatchDetectionData;

// A shape that tiles of one colour can form. There is one object of each, compared by address.
struct MatchType {
    const char* name;

    // Add the cells of the shape to the data; true if there was one. The first finds it only with its corner, junction
    // or middle in the origin cell, the second wherever the origin stands in it.
    bool (*DetectAroundCell)(MatchDetectionData& data);
    bool (*DetectAroundCellDeeply)(MatchDetectionData& data);

    // The cells that complete the shape with a tile of that colour that moves into the cell; empty if it makes none.
    // What stands behind the moved tile doesn't count.
    CellList (*CheckColorsForMoveToCellInDirAndGetFixedCells)(BoardCell* destCell, GridDir dir, int colorId);
};

extern const MatchType Row5MatchType, ShapeLMatchType, ShapeTMatchType, Row4MatchType, Row3MatchType;

// All shapes of matches, the best first.
inline constexpr std::array MatchTypes{&Row5MatchType, &ShapeLMatchType, &ShapeTMatchType, &Row4MatchType,
                                       &Row3MatchType};

}  // namespace match3
