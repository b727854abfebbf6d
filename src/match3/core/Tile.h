#pragma once
#include <optional>
#include <string>

#include "match3/core/Grid.h"
#include "match3/core/List.h"

namespace match3 {

class BaseM3Pool;
class BaseMech;
class BoardCell;
class MechApi;

class ITilePositionListener {
public:
    virtual void OnTilePositionChanged() = 0;

protected:
    ~ITilePositionListener() = default;
};

class ITileColorListener {
public:
    virtual void OnTileColorChanged() = 0;

protected:
    ~ITileColorListener() = default;
};

// A piece on the board. Tiles come from pools and go back to them, so an object may be another tile soon after: whoever
// keeps one for later keeps its Id beside it.
class Tile {
public:
    Tile() = default;
    virtual ~Tile() = default;
    Tile(const Tile&) = delete;
    Tile& operator=(const Tile&) = delete;

    int Id = 0;                      // from 1 in the order of creation; 0 in the pool
    BaseMech* ParentMech = nullptr;  // the mech that has made the tile and decides what it does
    int ColorId = 0;                 // the tile's colour; 0: none
    bool isColorType = false;        // its kind has a colour that play reads
    bool hasColor = false;           // the tile has been given its colour
    bool isOnBoard = false;
    GridPoint Pos;                   // the tile's place on the board, between two cells while it falls
    BoardCell* fixedCell = nullptr;  // the cell in which the tile rests; null while it moves

    ITilePositionListener* positionListener = nullptr;
    ITileColorListener* colorListener = nullptr;

    void Move(const GridPoint& pos);
    void ChangeColor(int newColorId);
    void Release();  // gives the tile back to its pool

    GridCell NearestGridCell() const;
    std::string ToString() const;

protected:
    virtual void PerformClear() {}  // resets the fields that a subclass has added

private:
    friend class MechApi;
    void Clear();

    BaseM3Pool* _parentPool = nullptr;
    MechApi* _api = nullptr;
};

// A tile as an undo brings it back. Kinds with more state add it in a class of their own.
struct TileStateData : InSpareMemory {
    explicit TileStateData(const Tile& tile);
    virtual ~TileStateData() = default;
    void WriteToTile(Tile* tile, MechApi* api) const;

    bool isOnBoard;
    int colorId;
    GridPoint pos;
    std::optional<GridCell> fixedCellPos;
};

// A kind of tile, as levels name it.
struct TileVariant {
    int ParentMechId = 0;
    int SubId = 0;  // which kind of that mech's tiles; for plain tiles the colour
    bool operator==(const TileVariant&) const = default;
    std::string ToString() const;
};

}  // namespace match3

template <>
struct std::hash<match3::TileVariant> {
    size_t operator()(const match3::TileVariant& tile) const { return match3::GridHash(tile.SubId, tile.ParentMechId); }
};
