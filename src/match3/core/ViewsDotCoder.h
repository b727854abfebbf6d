#pragma once
#include "base/Ordered.h"
#include "match3/core/Grid.h"

namespace match3 {

// For views that draw the border of an area: which piece belongs at a node.
struct ViewsDotCoder {
    // The cells around the node that are in the area: 1 up left, 2 up right, 4 down left, 8 down right.
    static int GetDotCodeInArea(const OrderedSet<GridCell>& areaPoses, const GridNode& node);
};

}  // namespace match3
