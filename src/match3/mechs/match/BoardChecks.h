#pragma once
#include <array>
#include <vector>

#include "match3/core/CellList.h"

namespace match3 {

class BoardCell;
class MatchMech;
struct MatchType;
class MechApi;
class Tile;

// A swap that makes a match.
struct MatchMove {
    const MatchType* type;
    BoardCell* leadCell;  // the cell of the tile that moves
    BoardCell* destCell;  // the cell next to leadCell with which it changes tiles
    CellList fixedCells;  // cells that already hold the colour, and complete the shape

    CellList EnumerateColorMatchCells() const;  // the cells whose tiles will match, leadCell first
};

// Three tiles that make a line, or would after one swap, if they had one colour. Who recolours tiles collects the
// triples once and asks after each try.
using TileTriple = std::array<const Tile*, 3>;
using TileTriples = std::vector<TileTriple>;
bool HasTripleOfOneColor(const TileTriples& triples);

// Questions about the board as it stands; nothing here changes it.
class BoardChecks {
public:
    explicit BoardChecks(MatchMech* mech) : _mech(mech) {}

    std::vector<MatchMove> GetBestAvailableMoves() const;
    bool TestHasAnyMatchOnBoard() const;
    bool TestHasAnySwapMatchOnBoard() const;
    TileTriples CollectLines() const;
    TileTriples CollectSwapLines() const;

private:
    template <class Found>
    bool FindLine(Found found) const;
    template <class Found>
    bool FindSwapLine(Found found) const;
    void AddMoves(const MatchType& type, BoardCell* lead, std::vector<MatchMove>& moves) const;
    const Tile* MatchableTile(const BoardCell* cell) const;

    MatchMech* _mech;
};

}  // namespace match3
