#pragma once
#include "match3/core/CellList.h"

namespace match3 {

// Sorts cells into rings around the centre, each ring by angle. Cells whose distances differ by half a cell at most
// count as one ring, so the order isn't transitive and depends on how it is sorted: rounds are only equal everywhere
// because this procedure is the only one.
void SortInRings(CellList& cells, const BoardCell* center);

}  // namespace match3
