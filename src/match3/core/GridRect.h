#pragma once
#include <optional>
#include <string>
#include <vector>

#include "match3/core/Grid.h"

namespace match3 {

// A rectangle of cells with the nodes and edges around them. Without rows or columns it has no cells, but still nodes.
// Level files number cells and edges by its index rules.
class GridRect {
public:
    int row = 0, col = 0, rowCount = 0, colCount = 0;

    GridRect() = default;
    GridRect(int topRow, int leftCol, int rowCount, int colCount)
        : row(topRow), col(leftCol), rowCount(rowCount), colCount(colCount) {}
    GridRect(const GridNode& topLeft, int rowCount, int colCount)
        : GridRect(topLeft.row, topLeft.col, rowCount, colCount) {}
    GridRect(const GridCell& topLeft, int rowCount, int colCount)
        : GridRect(topLeft.row, topLeft.col, rowCount, colCount) {}
    GridRect(const GridNode& corner1, const GridNode& corner2);
    GridRect(const GridCell& corner1, const GridCell& corner2);
    GridRect(const GridEdge& edge, const GridNode& node);  // the smallest with both ends of the edge and the node
    // The borders are lines of nodes.
    static GridRect FromBorders(int topRow, int leftCol, int bottomRow, int rightCol);

    int CellCount() const { return rowCount * colCount; }
    GridPoint CenterPoint() const;
    int TopRow() const { return row; }
    int LeftCol() const { return col; }
    int BottomRow() const { return row + rowCount; }  // the line of nodes below the last cells
    int RightCol() const { return col + colCount; }
    GridNode TopLeftNode() const { return {row, col}; }
    GridNode TopRightNode() const { return {row, RightCol()}; }
    GridNode BottomLeftNode() const { return {BottomRow(), col}; }
    GridNode BottomRightNode() const { return {BottomRow(), RightCol()}; }
    GridCell TopLeftCell() const { return {row, col}; }
    GridCell TopRightCell() const { return {row, RightCol() - 1}; }
    GridCell BottomLeftCell() const { return {BottomRow() - 1, col}; }
    GridCell BottomRightCell() const { return {BottomRow() - 1, RightCol() - 1}; }
    GridCell CenterCell() const { return {row + rowCount / 2, col + colCount / 2}; }

    bool HasCell(const GridCell& cell) const;
    bool HasNode(const GridNode& node) const;
    bool HasEdge(const GridEdge& edge) const;       // whether the edge lies inside the rectangle or on its border
    bool HasInnerEdge(const GridEdge& edge) const;  // whether the edge lies between two cells of the rectangle
    bool HasBoundEdge(const GridEdge& edge) const;
    bool HasBoundCell(const GridCell& cell) const;
    bool HasCornerCell(const GridCell& cell) const;

    // Cells row by row; edges the horizontal ones row by row, then the vertical ones column by column. Unchecked.
    GridCell GetCellByIndex(int index) const { return {row + index / colCount, col + index % colCount}; }
    int IndexOfCell(const GridCell& cell) const { return (cell.row - row) * colCount + cell.col - col; }
    GridEdge GetEdgeByIndex(int index) const;
    int IndexOfEdge(const GridEdge& edge) const;

    std::vector<GridCell> Cells() const;
    std::vector<GridCell> RowCells(int localRow) const;
    std::vector<GridCell> ColCells(int localCol) const;
    // The corners clockwise from the top left; in a narrow rectangle each cell once.
    std::vector<GridCell> CornerCells() const;
    std::vector<GridCell> BoundCells() const;  // top row, bottom row, left column, right column
    std::vector<GridNode> Nodes() const;
    std::vector<GridEdge> Edges() const;
    std::vector<GridEdge> InnerEdges() const;
    std::vector<GridEdge> BoundEdges() const;  // top and bottom in turn, then left and right in turn

    GridCell GetNearestInnerCell(const GridCell& source) const;
    GridCell GetOppositeCornerCell(const GridCell& corner) const;          // (0, 0) if the given cell is no corner
    std::optional<GridRect> GetIntersection(const GridRect& other) const;  // empty, not none, if they touch
    bool Intersects(const GridRect& other) const;
    std::string ToString() const;

    bool operator==(const GridRect&) const = default;
    GridVector operator-(const GridRect& o) const { return {row - o.row, col - o.col}; }
    GridRect operator+(GridVector v) const { return {row + v.deltaRow, col + v.deltaCol, rowCount, colCount}; }
    GridRect operator-(GridVector v) const { return *this + -v; }
};

inline unsigned GridHash(const GridRect& rect) {
    return GridHash(rect.row, rect.col) ^ GridHash(0, rect.rowCount, 12) ^ GridHash(0, rect.colCount, 18);
}

}  // namespace match3

template <>
struct std::hash<match3::GridRect> : match3::GridHasher<match3::GridRect> {};
