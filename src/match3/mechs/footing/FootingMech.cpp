/*
 * Keeps the floors of a level as a set of grid edges and bars straight falls through them. In
 * level blocks a floor is a marked cell, which stands for that cell's top edge.
 */
#include "match3/mechs/footing/FootingMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {
struct FootingBlock {
    std::vector<int> elements;
    FIELDS(elements)
    void Import(FootingLevelMech& data, const BlockArea& area) const {
        for (const GridCell& cell : area.Marks(elements)) data.FootingEdges.push_back(cell.TopEdge());
    }
};
}  // namespace

std::vector<BlockVersion> FootingBlocks() { return {{1, BlockImporterOf<FootingBlock, FootingLevelMech>::Create}}; }

void FootingMech::Load(BaseLevel* level) {
    for (const GridEdge& edge : level->GetMech<FootingLevelMech>()->FootingEdges) _footingEdges.insert(edge);
}

bool FootingMech::TestAllowsGravityRoute(BoardCell* fromCell, BoardCell* toCell) {
    // For a fall from row 2 to row 5, a floor under row 2 or on top of row 5 bars the way; one
    // between rows 3 and 4 doesn't.
    const GridCell from = fromCell->Pos(), to = toCell->Pos();
    if (from.col != to.col || from.row >= to.row) return true;  // only straight down
    // On a way past a hole only its two ends count.
    return std::none_of(_footingEdges.begin(), _footingEdges.end(),
                        [&](const GridEdge& edge) { return edge == from.BottomEdge() || edge == to.TopEdge(); });
}

}  // namespace match3
