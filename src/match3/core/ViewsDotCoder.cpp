/*
 * Packs the membership of a node's four cells into bits: up right and down left alone give 2 + 4 =
 * 6.
 */
#include "match3/core/ViewsDotCoder.h"

namespace match3 {

int ViewsDotCoder::GetDotCodeInArea(const OrderedSet<GridCell>& areaPoses, const GridNode& node) {
    int code = 0, bit = 1;
    for (const GridCell& cell : {node.UpLeftCell(), node.UpRightCell(), node.DownLeftCell(), node.DownRightCell()}) {
        if (areaPoses.contains(cell)) code |= bit;
        bit *= 2;
    }
    return code;
}

}  // namespace match3
