/*
 * Does the arithmetic of the board's grid, where rows grow downwards and columns to the right.
 * Cells, nodes and edges share one numbering: a cell has the numbers of its top left node, a
 * horizontal edge those of its left node, a vertical edge those of its upper node. The conversions
 * between them rest on this. A GridDir is an id into dirRows, from which its name, vector and
 * turns are read. FromTo accepts any distance between two cells or two nodes, but throws for a
 * cell and an edge or node that don't touch.
 */
#include "match3/core/Grid.h"

#include <fmt/core.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "match3/core/GridRect.h"
#include "match3/core/M3Exception.h"
#include "match3/core/M3Math.h"

namespace match3 {

namespace {

// The index of a row in dirRows is the id of its GridDir, so rows can't be reordered on their own.
struct DirRow {
    const char* name;
    GridVector vector;
    int clockwise;  // its place in ALL_8_DIRS
};
// The ids list the main directions before the diagonals, while clockwise mixes both in steps of 45
// degrees. The place given for zero is unused, as Turn returns before reading it.
constexpr std::array<DirRow, 9> dirRows{{{"zero", {0, 0}, 0},
                                         {"right", {0, 1}, 0},
                                         {"down", {1, 0}, 2},
                                         {"left", {0, -1}, 4},
                                         {"up", {-1, 0}, 6},
                                         {"downRight", {1, 1}, 1},
                                         {"downLeft", {1, -1}, 3},
                                         {"upLeft", {-1, -1}, 5},
                                         {"upRight", {-1, 1}, 7}}};

template <class T>
int Sign(T value) {
    return (value > 0) - (value < 0);
}

template <class T>
GridOrient OrientOf(T row, T col) {
    // Equal means that both are zero, a mere point, or neither is, a slant; both lack an
    // orientation. So (0,3) is HOR, (2,0) is VER and (2,3) is NONE.
    if ((row == 0) == (col == 0)) return GridOrient::NONE;
    return row == 0 ? GridOrient::HOR : GridOrient::VER;
}

template <class T>
GridDir MainDirOf(T row, T col) {
    // The row decides whatever the sizes: (1,-5) gives DOWN and not LEFT. The column counts only
    // when the row is 0.
    if (row != 0) return row > 0 ? GridDir::DOWN : GridDir::UP;
    if (col != 0) return col > 0 ? GridDir::RIGHT : GridDir::LEFT;
    return GridDir::ZERO;
}

// Tries the directions in turn and throws the complaint if none fits.
GridDir FindAdjacent(std::initializer_list<GridDir> dirs, auto matches, const char* complaint) {
    for (GridDir dir : dirs)
        if (matches(dir)) return dir;
    throw std::runtime_error(complaint);
}

// At most one direction can fit a given edge or node, so the order of these lists doesn't affect
// the result.
constexpr std::initializer_list<GridDir> mainDirs{GridDir::UP, GridDir::LEFT, GridDir::RIGHT, GridDir::DOWN};
constexpr std::initializer_list<GridDir> diagonals{GridDir::UP_LEFT, GridDir::UP_RIGHT, GridDir::DOWN_LEFT,
                                                   GridDir::DOWN_RIGHT};

}  // namespace

// ---- GridOrient

GridOrient GridOrient::FromId(int id) { return id == 1 ? HOR : id == 2 ? VER : NONE; }
GridOrient GridOrient::From(const GridPoint& a, const GridPoint& b) { return OrientOf(a.row - b.row, a.col - b.col); }
std::vector<GridOrient> GridOrient::EnumerateOrients(bool includeNone) {
    if (includeNone) return {HOR, VER, NONE};
    return {HOR, VER};
}

const char* GridOrient::name() const {
    // Indexed by the id, so the order has to agree with FromId: 1 is hor and 2 is ver.
    constexpr const char* names[] = {"none", "hor", "ver"};
    return names[_id];
}

GridOrient GridOrient::OrthoOrient() const { return *this == HOR ? VER : *this == VER ? HOR : NONE; }

// ---- GridVector

int GridVector::ManhattanMagnitude() const { return std::abs(deltaRow) + std::abs(deltaCol); }
int GridVector::ChessboardMagnitude() const { return std::max(std::abs(deltaRow), std::abs(deltaCol)); }
float GridVector::EuclideanMagnitude() const { return GridVectorF(*this).EuclideanMagnitude(); }
GridOrient GridVector::Orient() const { return OrientOf(deltaRow, deltaCol); }
GridVector GridVector::MaxProjectionVector() const {
    // Keeps the longer part with its sign: (-3,2) becomes (-3,0). On a tie the column stays, so
    // (2,-2) becomes (0,-2).
    return std::abs(deltaCol) < std::abs(deltaRow) ? GridVector{deltaRow, 0} : GridVector{0, deltaCol};
}
// May name another axis than MaxProjectionVector: (1,5) is DOWN here, but its projection is (0,5).
GridDir GridVector::MainDir() const { return MainDirOf(deltaRow, deltaCol); }
std::string GridVector::ToString() const { return fmt::format("({},{})", deltaRow, deltaCol); }

float GridVectorF::ManhattanMagnitude() const { return std::abs(deltaRow) + std::abs(deltaCol); }
float GridVectorF::ChessboardMagnitude() const { return std::max(std::abs(deltaRow), std::abs(deltaCol)); }
float GridVectorF::EuclideanMagnitude() const { return M3Math::Sqrt(deltaCol * deltaCol + deltaRow * deltaRow); }
GridOrient GridVectorF::Orient() const { return OrientOf(deltaRow, deltaCol); }
GridVectorF GridVectorF::MaxProjectionVector() const {
    // Written the other way round than for whole numbers, yet a tie keeps the column here too.
    return std::abs(deltaRow) > std::abs(deltaCol) ? GridVectorF{deltaRow, 0} : GridVectorF{0, deltaCol};
}
GridDir GridVectorF::MainDir() const { return MainDirOf(deltaRow, deltaCol); }
std::string GridVectorF::ToString() const { return fmt::format("({};{})", deltaRow, deltaCol); }

// ---- GridPoint

int GridPoint::CompareByRowCol(const GridPoint& a, const GridPoint& b) {
    // The sign is taken before the result becomes an int; a difference of 0.5 would otherwise be
    // cut to 0 and the points would count as equal.
    int byRow = Sign(a.row - b.row);
    return byRow != 0 ? byRow : Sign(a.col - b.col);
}
std::string GridPoint::ToString() const { return fmt::format("({};{})", row, col); }

// ---- GridDir

GridDir GridDir::FromId(int id) {
    // name() and vector() index dirRows without a check, so a bad id has to be stopped here.
    if (id < 0 || id > 8) throw std::runtime_error("unknown dir id");
    return GridDir(id);
}

// Only the signs of the differences count. From (2,3) to (5,1) they are (1,-1), which is downLeft
// although the line isn't an exact diagonal. Equal points give zero.
GridDir GridDir::FromTo(float fromRow, float fromCol, float toRow, float toCol) {
    GridVector signs{Sign(toRow - fromRow), Sign(toCol - fromCol)};
    // The search needs no bound because all nine pairs of signs are in dirRows. Without one of
    // those rows it could run past the end.
    size_t id = 0;
    while (!(dirRows[id].vector == signs)) ++id;
    return GridDir(static_cast<int>(id));
}
GridDir GridDir::FromTo(const GridCell& from, const GridCell& to) { return FromTo(GridPoint(from), GridPoint(to)); }
GridDir GridDir::FromTo(const GridNode& from, const GridNode& to) { return FromTo(GridPoint(from), GridPoint(to)); }

// Fits when the edge is the cell's side in that direction: from cell (2,3) the vertical edge (2,4)
// lies to the RIGHT.
GridDir GridDir::FromTo(const GridCell& from, const GridEdge& to) {
    return FindAdjacent(
        mainDirs, [&](GridDir dir) { return from.GetEdge(dir) == to; }, "cell and edge must be adjacent!");
}
GridDir GridDir::FromTo(const GridEdge& from, const GridCell& to) {
    // Going RIGHT from an edge into a cell crosses the cell's left side, hence the reversed
    // direction.
    return FindAdjacent(
        mainDirs, [&](GridDir dir) { return to.GetEdge(dir.BackDir()) == from; }, "cell and edge must be adjacent!");
}
// Nodes are the corners of a cell, so only diagonals lead to them: from cell (2,3) node (3,4) is
// DOWN_RIGHT.
GridDir GridDir::FromTo(const GridCell& from, const GridNode& to) {
    return FindAdjacent(
        diagonals, [&](GridDir dir) { return from.GetNode(dir) == to; }, "cell and node must be adjacent!");
}
GridDir GridDir::FromTo(const GridNode& from, const GridCell& to) {
    return FindAdjacent(
        diagonals, [&](GridDir dir) { return from.GetAdjCell(dir) == to; }, "cell and node must be adjacent!");
}

// Gives the direction halfway between two that are a quarter turn apart, in either order: RIGHT
// and DOWN make DOWN_RIGHT. ZERO is ruled out because turning leaves it as it is, and two zeros
// would pass for a pair.
GridDir GridDir::FromNearbyDirs(GridDir dir1, GridDir dir2) {
    if (dir1 != ZERO && dir1.Cw90Dir() == dir2) return dir1.Cw45Dir();
    if (dir1 != ZERO && dir1.Ccw90Dir() == dir2) return dir1.Ccw45Dir();
    throw std::runtime_error("invalid directions!");
}

const char* GridDir::name() const { return dirRows[static_cast<size_t>(_id)].name; }
GridVector GridDir::vector() const { return dirRows[static_cast<size_t>(_id)].vector; }

GridDir GridDir::Turn(int eighths) const {
    if (_id == 0) return ZERO;
    // Wraps around at 8: UP_RIGHT has place 7, and two eighths further is 9 % 8 = 1, DOWN_RIGHT.
    // The sum must not be negative, since % keeps the sign, so a quarter turn to the left has to
    // be given as 6.
    return ALL_8_DIRS[static_cast<size_t>((dirRows[static_cast<size_t>(_id)].clockwise + eighths) % 8)];
}

// ---- GridNode

GridEdge GridNode::LeftEdge() const { return {row, col - 1, false}; }
GridEdge GridNode::RightEdge() const { return {row, col, false}; }
GridEdge GridNode::UpEdge() const { return {row - 1, col, true}; }
GridEdge GridNode::DownEdge() const { return {row, col, true}; }
GridCell GridNode::UpLeftCell() const { return {row - 1, col - 1}; }
GridCell GridNode::UpRightCell() const { return {row - 1, col}; }
GridCell GridNode::DownLeftCell() const { return {row, col - 1}; }
GridCell GridNode::DownRightCell() const { return {row, col}; }
GridCell GridNode::GetAdjCell(GridDir diagonal) const {
    if (!diagonal.IsDiagonal()) throw std::logic_error("invalid dir");
    // The cell down right of a node has the node's own numbers, so only up and left subtract 1.
    // Node (2,3) with UP_RIGHT gives cell (1,3).
    return {row + std::min(0, diagonal.vector().deltaRow), col + std::min(0, diagonal.vector().deltaCol)};
}
std::string GridNode::ToString() const { return fmt::format("({},{})", row, col); }
GridNode::operator GridRect() const { return {*this, 0, 0}; }

// ---- GridCell

std::array<GridNode, 4> GridCell::EnumerateNodes() const {
    return {TopLeftNode(), TopRightNode(), BottomLeftNode(), BottomRightNode()};
}
GridNode GridCell::GetNode(GridDir diagonal) const {
    if (!diagonal.IsDiagonal()) throw std::logic_error("invalid dir");
    // The reverse of GridNode::GetAdjCell: here only down and right add 1. Cell (2,3) with
    // DOWN_LEFT gives node (3,3).
    return {row + std::max(0, diagonal.vector().deltaRow), col + std::max(0, diagonal.vector().deltaCol)};
}
bool GridCell::HasNode(const GridNode& node) const {
    return (node.row == row || node.row == row + 1) && (node.col == col || node.col == col + 1);
}

GridEdge GridCell::LeftEdge() const { return {row, col, true}; }
GridEdge GridCell::RightEdge() const { return {row, col + 1, true}; }
GridEdge GridCell::TopEdge() const { return {row, col, false}; }
GridEdge GridCell::BottomEdge() const { return {row + 1, col, false}; }
std::array<GridEdge, 4> GridCell::EnumerateEdges() const { return {TopEdge(), LeftEdge(), RightEdge(), BottomEdge()}; }
GridEdge GridCell::GetEdge(GridDir mainDir) const {
    if (!mainDir.IsMain()) throw M3Exception(ToString(), "invalid dir");
    // The neighbour is only a pair of numbers, so this works at the rim of a board too. Diagonal
    // neighbours share no edge, which is why they are refused above.
    return GridEdge(*this, GetAdjCell(mainDir));
}

std::array<GridCell, 4> GridCell::EnumerateAdjCells() const { return {UpCell(), LeftCell(), RightCell(), DownCell()}; }
std::array<GridCell, 8> GridCell::EnumerateAroundCells() const {
    return {UpLeftCell(), UpCell(),       UpRightCell(), LeftCell(),
            RightCell(),  DownLeftCell(), DownCell(),    DownRightCell()};
}
// HOR keeps this cell's row and takes the column of the source, VER does the opposite: (2,3) with
// source (5,7) gives (2,7) or (5,3).
GridCell GridCell::GetAlignedCell(const GridCell& source, GridOrient orient) const {
    if (orient == GridOrient::HOR) return {row, source.col};
    if (orient == GridOrient::VER) return {source.row, col};
    return *this;
}
int GridCell::CompareInDir(const GridCell& a, const GridCell& b, GridDir dir) {
    // Projects the difference onto dir, so the result is positive if a lies further that way. For
    // LEFT, columns 2 and 5 give -1 * (2 - 5) = 3. Cells that differ only across a main direction
    // compare as 0.
    return dir.vector().deltaCol * (a.col - b.col) + dir.vector().deltaRow * (a.row - b.row);
}
std::string GridCell::ToString() const { return fmt::format("({},{})", row, col); }
GridCell::operator GridRect() const { return {*this, 1, 1}; }

// ---- GridEdge

GridEdge::GridEdge(const GridNode& node1, const GridNode& node2) : isVertical(node1.col == node2.col) {
    // Either order of the ends gives the same edge. They have to be one step apart in a row or
    // column.
    const GridNode& first = node1.row < node2.row || node1.col < node2.col ? node1 : node2;
    row = first.row;
    col = first.col;
}
GridEdge::GridEdge(const GridCell& adjCell1, const GridCell& adjCell2) : isVertical(adjCell1.row == adjCell2.row) {
    // The edge is the left or top side of the right or lower cell. Cells (2,3) and (2,4) give the
    // vertical edge (2,4), which is also RightEdge() of (2,3).
    const GridCell& last = adjCell1.row < adjCell2.row || adjCell1.col < adjCell2.col ? adjCell2 : adjCell1;
    row = last.row;
    col = last.col;
}
GridPoint GridEdge::CenterPoint() const {
    // Half a step along the edge: the vertical (2,4) has its centre at (2.5,4), the horizontal one
    // at (2,4.5).
    return {static_cast<float>(row) + (isVertical ? 0.5f : 0), static_cast<float>(col) + (isVertical ? 0 : 0.5f)};
}
std::string GridEdge::ToString() const { return fmt::format("({},{};{})", row, col, Orient().name()); }
// An edge has length 1 and no width, between a node's 0 by 0 and a cell's 1 by 1.
GridEdge::operator GridRect() const { return {row, col, isVertical ? 1 : 0, isVertical ? 0 : 1}; }

}  // namespace match3
