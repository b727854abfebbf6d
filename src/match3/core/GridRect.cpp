/*
 * Builds rectangles from corners or borders, tests what lies in them, and turns indexes and sides
 * into lists of cells, nodes and edges. It all rests on four fields, a top left corner and two
 * counts: cells fill a half-open range, while nodes also stand on the last line, so 2 rows of 3
 * columns have 6 cells but 12 nodes. The edge tests are built from HasCell and HasNode, and the
 * order of Edges matches GetEdgeByIndex and IndexOfEdge, so those three must change together.
 */
#include "match3/core/GridRect.h"

#include <fmt/core.h>

#include <algorithm>
#include <cstdlib>

namespace match3 {

GridRect::GridRect(const GridNode& a, const GridNode& b)
    : GridRect(std::min(a.row, b.row), std::min(a.col, b.col), std::abs(a.row - b.row), std::abs(a.col - b.col)) {}
// Both corner cells belong to the rectangle, hence the added 1: cells (2, 3) and (0, 1) give 3
// rows and 3 columns from (0, 1).
GridRect::GridRect(const GridCell& a, const GridCell& b)
    : GridRect(std::min(a.row, b.row), std::min(a.col, b.col), std::abs(a.row - b.row) + 1,
               std::abs(a.col - b.col) + 1) {}
// Node2 is never above or left of the edge's own row and col, so one end is enough for each
// minimum and the other for each maximum.
GridRect::GridRect(const GridEdge& edge, const GridNode& node)
    : GridRect(FromBorders(std::min(edge.row, node.row), std::min(edge.col, node.col),
                           std::max(edge.Node2().row, node.row), std::max(edge.Node2().col, node.col))) {}
// The borders are not sorted: reversed ones give negative counts, and GetIntersection relies on
// that to notice a gap.
GridRect GridRect::FromBorders(int topRow, int leftCol, int bottomRow, int rightCol) {
    return {topRow, leftCol, bottomRow - topRow, rightCol - leftCol};
}

GridPoint GridRect::CenterPoint() const {
    return {static_cast<float>(row) + static_cast<float>(rowCount) * 0.5f,
            static_cast<float>(col) + static_cast<float>(colCount) * 0.5f};
}

bool GridRect::HasCell(const GridCell& cell) const {
    return cell.row >= row && cell.row < BottomRow() && cell.col >= col && cell.col < RightCol();
}
bool GridRect::HasNode(const GridNode& node) const {
    return node.row >= row && node.row <= BottomRow() && node.col >= col && node.col <= RightCol();
}
bool GridRect::HasEdge(const GridEdge& edge) const { return HasNode(edge.Node1()) && HasNode(edge.Node2()); }
bool GridRect::HasInnerEdge(const GridEdge& edge) const { return HasCell(edge.AdjCell1()) && HasCell(edge.AdjCell2()); }
// Exactly one of the two neighbouring cells is inside; with both inside the edge is an inner one.
bool GridRect::HasBoundEdge(const GridEdge& edge) const { return HasCell(edge.AdjCell1()) != HasCell(edge.AdjCell2()); }
bool GridRect::HasBoundCell(const GridCell& cell) const {
    return HasCell(cell) &&
           (cell.row == row || cell.row == BottomRow() - 1 || cell.col == col || cell.col == RightCol() - 1);
}
bool GridRect::HasCornerCell(const GridCell& cell) const {
    auto corners = CornerCells();
    return std::find(corners.begin(), corners.end(), cell) != corners.end();
}

// In 2 rows of 3 columns the horizontal edges take indexes 0 to 8. Index 10 leaves 1 after them,
// which is the vertical edge one row down in the first column.
GridEdge GridRect::GetEdgeByIndex(int index) const {
    const int horizontals = colCount * (rowCount + 1);
    if (index < horizontals) return {row + index / colCount, col + index % colCount, false};
    index -= horizontals;
    return {row + index % rowCount, col + index / rowCount, true};
}
int GridRect::IndexOfEdge(const GridEdge& edge) const {
    if (!edge.isVertical) return (edge.row - row) * colCount + edge.col - col;
    return colCount * (rowCount + 1) + (edge.col - col) * rowCount + edge.row - row;
}

std::vector<GridCell> GridRect::Cells() const {
    std::vector<GridCell> cells;
    // Without cells the loop never runs, so GetCellByIndex does not divide by a colCount of zero.
    for (int i = 0; i < CellCount(); ++i) cells.push_back(GetCellByIndex(i));
    return cells;
}
std::vector<GridCell> GridRect::RowCells(int localRow) const {
    std::vector<GridCell> cells;
    for (int i = 0; i < colCount; ++i) cells.emplace_back(row + localRow, col + i);
    return cells;
}
std::vector<GridCell> GridRect::ColCells(int localCol) const {
    std::vector<GridCell> cells;
    for (int i = 0; i < rowCount; ++i) cells.emplace_back(row + i, col + localCol);
    return cells;
}
std::vector<GridCell> GridRect::CornerCells() const {
    if (CellCount() == 0) return {};
    std::vector<GridCell> corners{TopLeftCell()};
    // With a single column or row some corners coincide, and these conditions keep a cell from
    // being listed twice.
    if (colCount >= 2) corners.push_back(TopRightCell());
    if (colCount >= 2 && rowCount >= 2) corners.push_back(BottomRightCell());
    if (rowCount >= 2) corners.push_back(BottomLeftCell());
    return corners;
}
std::vector<GridCell> GridRect::BoundCells() const {
    if (CellCount() == 0) return {};
    std::vector<GridCell> cells = RowCells(0);
    if (rowCount > 1)
        for (const GridCell& cell : RowCells(rowCount - 1)) cells.push_back(cell);
    // The corners are already in the top and bottom rows, so the sides skip the first and last
    // row, and a single column is walked once. A 3 by 3 rectangle gives 3 + 3 + 1 + 1 = 8 cells.
    for (int side = 0; side < std::min(colCount, 2); ++side)
        for (int i = 1; i < rowCount - 1; ++i) cells.emplace_back(row + i, side == 0 ? col : RightCol() - 1);
    return cells;
}

std::vector<GridNode> GridRect::Nodes() const {
    std::vector<GridNode> nodes;
    for (int r = row; r <= BottomRow(); ++r)
        for (int c = col; c <= RightCol(); ++c) nodes.push_back({r, c});
    return nodes;
}
std::vector<GridEdge> GridRect::Edges() const {
    std::vector<GridEdge> edges;
    for (int r = row; r <= BottomRow(); ++r)
        for (int c = col; c < RightCol(); ++c) edges.emplace_back(r, c, false);
    for (int c = col; c <= RightCol(); ++c)
        for (int r = row; r < BottomRow(); ++r) edges.emplace_back(r, c, true);
    return edges;
}
std::vector<GridEdge> GridRect::InnerEdges() const {
    std::vector<GridEdge> edges = Edges();
    // Filtering keeps the order of the edge indexes. Of the 17 edges in 2 rows of 3 columns, 7
    // remain.
    std::erase_if(edges, [this](const GridEdge& edge) { return !HasInnerEdge(edge); });
    return edges;
}
// The order differs from that of Edges, so a position in this list is not an edge index.
std::vector<GridEdge> GridRect::BoundEdges() const {
    std::vector<GridEdge> edges;
    for (int i = 0; i < colCount; ++i) {
        edges.emplace_back(row, col + i, false);
        edges.emplace_back(BottomRow(), col + i, false);
    }
    for (int i = 0; i < rowCount; ++i) {
        edges.emplace_back(row + i, col, true);
        edges.emplace_back(row + i, RightCol(), true);
    }
    return edges;
}

GridCell GridRect::GetNearestInnerCell(const GridCell& source) const {
    // The inner max keeps the upper bound of clamp from falling below the lower one when there are
    // no rows or columns; the answer is then the first row or column.
    return {std::clamp(source.row, row, std::max(row, BottomRow() - 1)),
            std::clamp(source.col, col, std::max(col, RightCol() - 1))};
}
GridCell GridRect::GetOppositeCornerCell(const GridCell& corner) const {
    if (corner == TopLeftCell()) return BottomRightCell();
    if (corner == TopRightCell()) return BottomLeftCell();
    if (corner == BottomLeftCell()) return TopRightCell();
    if (corner == BottomRightCell()) return TopLeftCell();
    return {};
}
std::optional<GridRect> GridRect::GetIntersection(const GridRect& other) const {
    GridRect common = FromBorders(std::max(row, other.row), std::max(col, other.col),
                                  std::min(BottomRow(), other.BottomRow()), std::min(RightCol(), other.RightCol()));
    if (common.rowCount < 0 || common.colCount < 0) return {};
    return common;
}
// The comparisons are strict, so two rectangles that merely touch do not intersect, though
// GetIntersection still returns a value for them.
bool GridRect::Intersects(const GridRect& other) const {
    return col < other.RightCol() && other.col < RightCol() && row < other.BottomRow() && other.row < BottomRow();
}
std::string GridRect::ToString() const { return fmt::format("({},{};{}x{})", row, col, rowCount, colCount); }

}  // namespace match3
