#pragma once
#include <array>
#include <bit>
#include <functional>
#include <string>
#include <vector>

// The board's geometry. Rows grow downward, columns to the right; coordinates may be negative and nothing here knows a
// board's size. Node (r, c) is the top left corner of cell (r, c), and a tile that rests in that cell stands at point
// (r, c). Clockwise is as seen on the screen. The orders in which neighbours and corners are walked decide rounds.
namespace match3 {

class GridDir;
class GridRect;
struct GridEdge;
struct GridNode;
struct GridPoint;
struct GridVectorF;

class GridOrient {
public:
    constexpr GridOrient() = default;  // NONE
    static const GridOrient NONE, HOR, VER;
    static GridOrient FromId(int id);  // NONE for an unknown one
    static GridOrient From(const GridPoint& a, const GridPoint& b);
    static std::vector<GridOrient> EnumerateOrients(bool includeNone);  // HOR, VER, then NONE

    int id() const { return _id; }
    const char* name() const;
    int rowCoef() const { return _id == 2; }  // by how many rows one step along this orientation goes
    int colCoef() const { return _id == 1; }
    GridOrient OrthoOrient() const;
    bool operator==(const GridOrient&) const = default;

private:
    constexpr explicit GridOrient(int id) : _id(id) {}
    int _id = 0;
};
inline constexpr GridOrient GridOrient::NONE{0};
inline constexpr GridOrient GridOrient::HOR{1};
inline constexpr GridOrient GridOrient::VER{2};

struct GridVector {
    int deltaRow = 0, deltaCol = 0;

    int ManhattanMagnitude() const;
    int ChessboardMagnitude() const;
    float EuclideanMagnitude() const;
    GridOrient Orient() const;
    // This vector's longer part alone; the one along the row if both are equally long.
    GridVector MaxProjectionVector() const;
    GridDir MainDir() const;  // up or down whenever the rows differ, else left or right
    std::string ToString() const;

    bool operator==(const GridVector&) const = default;
    GridVector operator+(GridVector o) const { return {deltaRow + o.deltaRow, deltaCol + o.deltaCol}; }
    GridVector operator-(GridVector o) const { return {deltaRow - o.deltaRow, deltaCol - o.deltaCol}; }
    GridVector operator-() const { return {-deltaRow, -deltaCol}; }
    GridVector operator*(int k) const { return {deltaRow * k, deltaCol * k}; }
    friend GridVector operator*(int k, GridVector v) { return v * k; }
    GridVector operator/(int k) const { return {deltaRow / k, deltaCol / k}; }
    GridVectorF operator*(float k) const;
    friend GridVectorF operator*(float k, GridVector v);
    GridVectorF operator/(float k) const;
    operator GridVectorF() const;
};

struct GridVectorF {
    float deltaRow = 0, deltaCol = 0;

    float ManhattanMagnitude() const;
    float ChessboardMagnitude() const;
    float EuclideanMagnitude() const;
    GridOrient Orient() const;
    GridVectorF MaxProjectionVector() const;
    GridDir MainDir() const;
    std::string ToString() const;

    bool operator==(const GridVectorF&) const = default;
    GridVectorF operator+(GridVectorF o) const { return {deltaRow + o.deltaRow, deltaCol + o.deltaCol}; }
    GridVectorF operator-(GridVectorF o) const { return {deltaRow - o.deltaRow, deltaCol - o.deltaCol}; }
    GridVectorF operator-() const { return {-deltaRow, -deltaCol}; }
    GridVectorF operator*(float k) const { return {deltaRow * k, deltaCol * k}; }
    friend GridVectorF operator*(float k, GridVectorF v) { return v * k; }
    GridVectorF operator/(float k) const { return {deltaRow / k, deltaCol / k}; }
    explicit operator GridVector() const { return {static_cast<int>(deltaRow), static_cast<int>(deltaCol)}; }
};

inline GridVector::operator GridVectorF() const { return {static_cast<float>(deltaRow), static_cast<float>(deltaCol)}; }
inline GridVectorF GridVector::operator*(float k) const { return GridVectorF(*this) * k; }
inline GridVectorF operator*(float k, GridVector v) { return v * k; }
inline GridVectorF GridVector::operator/(float k) const { return GridVectorF(*this) / k; }

struct GridPoint {  // a place between nodes, in their coordinates
    float row = 0, col = 0;

    static int CompareByRowCol(const GridPoint& a, const GridPoint& b);  // -1, 0 or 1
    std::string ToString() const;

    bool operator==(const GridPoint&) const = default;
    GridVectorF operator-(const GridPoint& o) const { return {row - o.row, col - o.col}; }
    GridPoint operator+(GridVectorF v) const { return {row + v.deltaRow, col + v.deltaCol}; }
    GridPoint operator-(GridVectorF v) const { return {row - v.deltaRow, col - v.deltaCol}; }
    explicit operator GridNode() const;  // truncated towards zero
};

// Nine directions. A value is as good as an object: there is one of each.
class GridDir {
public:
    constexpr GridDir() = default;  // ZERO
    static const GridDir ZERO, RIGHT, DOWN, LEFT, UP, DOWN_RIGHT, DOWN_LEFT, UP_LEFT, UP_RIGHT;
    static const std::array<GridDir, 4> MAIN_4_DIRS;  // right, down, left, up
    static const std::array<GridDir, 4> DIAG_4_DIRS;  // down right, down left, up left, up right
    static const std::array<GridDir, 8> ALL_8_DIRS;   // clockwise, from the right

    static GridDir FromId(int id);
    static GridDir FromTo(float fromRow, float fromCol, float toRow, float toCol);
    static GridDir FromTo(const GridPoint& from, const GridPoint& to) {
        return FromTo(from.row, from.col, to.row, to.col);
    }
    static GridDir FromTo(const class GridCell& from, const GridCell& to);
    static GridDir FromTo(const GridNode& from, const GridNode& to);
    static GridDir FromTo(const GridCell& from, const GridEdge& to);  // for this and the next three the two must touch
    static GridDir FromTo(const GridEdge& from, const GridCell& to);
    static GridDir FromTo(const GridCell& from, const GridNode& to);
    static GridDir FromTo(const GridNode& from, const GridCell& to);
    static GridDir FromNearbyDirs(GridDir dir1, GridDir dir2);  // the diagonal between two directions at a right angle

    int id() const { return _id; }
    const char* name() const;
    GridVector vector() const;
    bool IsMain() const { return _id >= 1 && _id <= 4; }
    bool IsDiagonal() const { return _id > 4; }
    GridOrient Orient() const { return IsMain() ? vector().Orient() : GridOrient::NONE; }
    GridDir Cw45Dir() const { return Turn(1); }
    GridDir Cw90Dir() const { return Turn(2); }
    GridDir BackDir() const { return Turn(4); }
    GridDir Ccw90Dir() const { return Turn(6); }
    GridDir Ccw45Dir() const { return Turn(7); }
    bool operator==(const GridDir&) const = default;

private:
    constexpr explicit GridDir(int id) : _id(id) {}
    GridDir Turn(int eighths) const;
    int _id = 0;
};
inline constexpr GridDir GridDir::ZERO{0};
inline constexpr GridDir GridDir::RIGHT{1};
inline constexpr GridDir GridDir::DOWN{2};
inline constexpr GridDir GridDir::LEFT{3};
inline constexpr GridDir GridDir::UP{4};
inline constexpr GridDir GridDir::DOWN_RIGHT{5};
inline constexpr GridDir GridDir::DOWN_LEFT{6};
inline constexpr GridDir GridDir::UP_LEFT{7};
inline constexpr GridDir GridDir::UP_RIGHT{8};
inline constexpr std::array<GridDir, 4> GridDir::MAIN_4_DIRS{RIGHT, DOWN, LEFT, UP};
inline constexpr std::array<GridDir, 4> GridDir::DIAG_4_DIRS{DOWN_RIGHT, DOWN_LEFT, UP_LEFT, UP_RIGHT};
inline constexpr std::array<GridDir, 8> GridDir::ALL_8_DIRS{RIGHT, DOWN_RIGHT, DOWN, DOWN_LEFT,
                                                            LEFT,  UP_LEFT,    UP,   UP_RIGHT};

// A corner between cells.
struct GridNode {
    int row = 0, col = 0;

    GridNode LeftNode() const { return {row, col - 1}; }
    GridNode RightNode() const { return {row, col + 1}; }
    GridNode UpNode() const { return {row - 1, col}; }
    GridNode DownNode() const { return {row + 1, col}; }
    GridNode GetNextNode(GridDir dir) const { return *this + dir.vector(); }
    bool IsNextTo(const GridNode& other) const { return (*this - other).ManhattanMagnitude() == 1; }
    GridEdge LeftEdge() const;  // the four edges that meet at this node
    GridEdge RightEdge() const;
    GridEdge UpEdge() const;
    GridEdge DownEdge() const;
    GridCell UpLeftCell() const;
    GridCell UpRightCell() const;
    GridCell DownLeftCell() const;
    GridCell DownRightCell() const;
    GridCell GetAdjCell(GridDir diagonal) const;
    std::string ToString() const;

    bool operator==(const GridNode&) const = default;
    GridVector operator-(const GridNode& o) const { return {row - o.row, col - o.col}; }
    GridNode operator+(GridVector v) const { return {row + v.deltaRow, col + v.deltaCol}; }
    GridNode operator-(GridVector v) const { return {row - v.deltaRow, col - v.deltaCol}; }
    GridPoint operator+(GridVectorF v) const { return GridPoint(*this) + v; }
    GridPoint operator-(GridVectorF v) const { return GridPoint(*this) - v; }
    operator GridPoint() const { return {static_cast<float>(row), static_cast<float>(col)}; }
    operator GridRect() const;  // a rectangle that has this node and no cells
};
inline GridPoint::operator GridNode() const { return {static_cast<int>(row), static_cast<int>(col)}; }

class GridCell {
public:
    int row = 0, col = 0;
    constexpr GridCell() = default;
    constexpr GridCell(int row, int col) : row(row), col(col) {}

    bool IsEven() const { return (row + col) % 2 == 0; }
    GridPoint CenterPoint() const { return {static_cast<float>(row) + 0.5f, static_cast<float>(col) + 0.5f}; }

    GridNode TopLeftNode() const { return {row, col}; }
    GridNode TopRightNode() const { return {row, col + 1}; }
    GridNode BottomLeftNode() const { return {row + 1, col}; }
    GridNode BottomRightNode() const { return {row + 1, col + 1}; }
    std::array<GridNode, 4> EnumerateNodes() const;  // top left, top right, bottom left, bottom right
    GridNode GetNode(GridDir diagonal) const;
    bool HasNode(const GridNode& node) const;

    GridEdge LeftEdge() const;
    GridEdge RightEdge() const;
    GridEdge TopEdge() const;
    GridEdge BottomEdge() const;
    std::array<GridEdge, 4> EnumerateEdges() const;  // top, left, right, bottom
    GridEdge GetEdge(GridDir mainDir) const;

    GridCell LeftCell() const { return {row, col - 1}; }
    GridCell RightCell() const { return {row, col + 1}; }
    GridCell UpCell() const { return {row - 1, col}; }
    GridCell DownCell() const { return {row + 1, col}; }
    GridCell UpLeftCell() const { return {row - 1, col - 1}; }
    GridCell UpRightCell() const { return {row - 1, col + 1}; }
    GridCell DownLeftCell() const { return {row + 1, col - 1}; }
    GridCell DownRightCell() const { return {row + 1, col + 1}; }
    GridCell GetAdjCell(GridDir dir) const { return *this + dir.vector(); }
    std::array<GridCell, 4> EnumerateAdjCells() const;     // up, left, right, down
    std::array<GridCell, 8> EnumerateAroundCells() const;  // row by row
    bool IsAdjTo(const GridCell& other) const { return (*this - other).ManhattanMagnitude() == 1; }
    // HOR: this row and the source's column; VER: the reverse.
    GridCell GetAlignedCell(const GridCell& source, GridOrient orient) const;

    // The difference of the rows, or of the columns in one row.
    static int CompareByRowCol(const GridCell& a, const GridCell& b) {
        return a.row != b.row ? a.row - b.row : a.col - b.col;
    }
    static int CompareInDir(const GridCell& a, const GridCell& b, GridDir dir);
    std::string ToString() const;

    bool operator==(const GridCell&) const = default;
    GridVector operator-(const GridCell& o) const { return {row - o.row, col - o.col}; }
    GridCell operator+(GridVector v) const { return {row + v.deltaRow, col + v.deltaCol}; }
    GridCell operator-(GridVector v) const { return {row - v.deltaRow, col - v.deltaCol}; }
    operator GridPoint() const { return TopLeftNode(); }
    operator GridRect() const;
};

// The side between two cells: the top of cell (row, col), or its left if it is vertical.
struct GridEdge {
    int row = 0, col = 0;
    bool isVertical = false;

    GridEdge() = default;
    GridEdge(int topRow, int leftCol, bool isVertical) : row(topRow), col(leftCol), isVertical(isVertical) {}
    GridEdge(const GridNode& firstNode, bool isVertical) : GridEdge(firstNode.row, firstNode.col, isVertical) {}
    GridEdge(const GridNode& node1, const GridNode& node2);
    GridEdge(const GridCell& adjCell1, const GridCell& adjCell2);

    GridOrient Orient() const { return isVertical ? GridOrient::VER : GridOrient::HOR; }
    GridPoint CenterPoint() const;
    GridNode Node1() const { return {row, col}; }
    GridNode Node2() const { return isVertical ? GridNode{row + 1, col} : GridNode{row, col + 1}; }
    // The cell left of this edge, or above it.
    GridCell AdjCell1() const { return isVertical ? GridCell{row, col - 1} : GridCell{row - 1, col}; }
    GridCell AdjCell2() const { return {row, col}; }
    GridEdge GetNextEdge(GridDir dir) const { return *this + dir.vector(); }
    std::string ToString() const;

    bool operator==(const GridEdge&) const = default;
    GridVector operator-(const GridEdge& o) const { return {row - o.row, col - o.col}; }
    GridEdge operator+(GridVector v) const { return {row + v.deltaRow, col + v.deltaCol, isVertical}; }
    GridEdge operator-(GridVector v) const { return *this + -v; }
    operator GridRect() const;
};

// A hash of 32 bits that is the same on every machine.
constexpr unsigned GridHash(int row, int col, int shift = 6) {
    return static_cast<unsigned>(row) ^ static_cast<unsigned>(col) << shift;
}
constexpr unsigned GridHash(float row, float col) {
    auto bits = [](float value) { return value == 0 ? 0 : std::bit_cast<int>(value); };  // 0 and -0 are equal
    return GridHash(bits(row), bits(col), 2);
}
inline unsigned GridHash(const GridCell& cell) { return GridHash(cell.row, cell.col); }
inline unsigned GridHash(const GridNode& node) { return GridHash(node.row, node.col); }
inline unsigned GridHash(const GridVector& vector) { return GridHash(vector.deltaRow, vector.deltaCol); }
inline unsigned GridHash(const GridEdge& edge) {
    return GridHash(edge.row << 1 | static_cast<int>(edge.isVertical), edge.col, 7);
}
inline unsigned GridHash(const GridPoint& point) { return GridHash(point.row, point.col); }
inline unsigned GridHash(const GridVectorF& vector) { return GridHash(vector.deltaRow, vector.deltaCol); }
template <class Place>
struct GridHasher {
    size_t operator()(const Place& place) const { return GridHash(place); }
};

}  // namespace match3

template <>
struct std::hash<match3::GridCell> : match3::GridHasher<match3::GridCell> {};
template <>
struct std::hash<match3::GridNode> : match3::GridHasher<match3::GridNode> {};
template <>
struct std::hash<match3::GridVector> : match3::GridHasher<match3::GridVector> {};
template <>
struct std::hash<match3::GridEdge> : match3::GridHasher<match3::GridEdge> {};
template <>
struct std::hash<match3::GridPoint> : match3::GridHasher<match3::GridPoint> {};
template <>
struct std::hash<match3::GridVectorF> : match3::GridHasher<match3::GridVectorF> {};
