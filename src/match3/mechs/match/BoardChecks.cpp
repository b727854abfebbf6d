/*
 * Answers whether the board has a match, whether a swap would make one, and which moves are best.
 * GetBestAvailableMoves goes by the match types and their shapes; the other checks look only for
 * lines of three. FindLine and FindSwapLine do the walking, and a callback decides what becomes of
 * each triple: HaveOneColor stops the walk at the first match, the collecting ones keep them all.
 * HasTripleOfOneColor then tests collected triples without walking the board again.
 */
#include "match3/mechs/match/BoardChecks.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/match/MatchType.h"
#include "match3/mechs/nearbypos/NearbyPosActionMech.h"

namespace match3 {

CellList MatchMove::EnumerateColorMatchCells() const {
    CellList cells{leadCell};
    cells.insert(cells.end(), fixedCells.begin(), fixedCells.end());
    return cells;
}

static bool HaveOneColor(const TileTriple& tiles) {
    return tiles[0]->ColorId == tiles[1]->ColorId && tiles[0]->ColorId == tiles[2]->ColorId;
}

bool HasTripleOfOneColor(const TileTriples& triples) {
    // Colours are read through the pointers at each call, so recolouring is noticed; the tiles
    // have to outlive the triples.
    return std::any_of(triples.begin(), triples.end(), HaveOneColor);
}

// ---- The best moves

// All moves of the best type that has any.
std::vector<MatchMove> BoardChecks::GetBestAvailableMoves() const {
    std::vector<MatchMove> moves;
    for (const MatchType* type : MatchTypes) {
        for (BoardCell* lead : _mech->api->EnabledBoardCells())
            if (lead->fixedTile && lead->fixedTile->isColorType &&
                _mech->api->NearbyPosActionMech->TestPosIsGoodForTrigger(lead, true))
                AddMoves(*type, lead, moves);
        // The order of MatchTypes decides what counts as best: once a type has a move, later ones
        // are not looked at.
        if (!moves.empty()) break;
    }
    return moves;
}

void BoardChecks::AddMoves(const MatchType& type, BoardCell* lead, std::vector<MatchMove>& moves) const {
    for (GridDir dir : {GridDir::RIGHT, GridDir::LEFT, GridDir::UP, GridDir::DOWN}) {
        BoardCell* dest = lead->GetAdjCell(dir);
        if (!dest || !dest->IsEnabled()) continue;
        auto cells = type.CheckColorsForMoveToCellInDirAndGetFixedCells(dest, dir, lead->fixedTile->ColorId);
        // Empty means that no shape of this type fits at the destination.
        if (cells.empty() || !_mech->api->NearbyPosActionMech->CheckTileSwapPossible(lead, dest)) continue;
        const bool allAllowed = std::all_of(cells.begin(), cells.end(), [this](const BoardCell* cell) {
            return cell->IsEnabled() && _mech->AllowsMatchAtCell(cell);
        });
        if (allAllowed) moves.push_back({&type, lead, dest, std::move(cells)});
    }
}

// ---- Lines of three

const Tile* BoardChecks::MatchableTile(const BoardCell* cell) const {
    const Tile* tile = cell ? cell->fixedTile : nullptr;
    return tile && tile->isColorType && _mech->AllowsMatchAtCell(cell) ? tile : nullptr;
}

// Walks the lines of three tiles that can match, whatever their colours, until `found` answers true for one.
template <class Found>
bool BoardChecks::FindLine(Found found) const {
    for (const BoardCell* cell : _mech->api->EnabledBoardCells()) {
        const Tile* origin = MatchableTile(cell);
        if (!origin) continue;
        // Right and down suffice, as a line is found from its left or top end. Four in a row, A B
        // C D, give ABC and BCD.
        for (auto next : {&BoardCell::RightCell, &BoardCell::DownCell}) {
            const BoardCell* second = cell->*next;
            const Tile* secondTile = MatchableTile(second);
            // A tile for the second cell implies that the cell exists, so stepping on from it
            // needs no null check.
            const Tile* thirdTile = secondTile ? MatchableTile(second->*next) : nullptr;
            if (thirdTile && found({origin, secondTile, thirdTile})) return true;
        }
    }
    return false;
}

bool BoardChecks::TestHasAnyMatchOnBoard() const { return FindLine(HaveOneColor); }

TileTriples BoardChecks::CollectLines() const {
    TileTriples lines;
    FindLine([&lines](const TileTriple& tiles) {
        lines.push_back(tiles);
        return false;
    });
    return lines;
}

// The same for the lines that one swap would complete: the last tile of each is the one that moves, from one side of
// the cell to be filled. The other two lie behind each other at another side, or opposite each other across its way.
template <class Found>
bool BoardChecks::FindSwapLine(Found found) const {
    // Opposite sides stand next to each other in this order, which the choice of the other axis
    // below relies on.
    static constexpr std::array Sides{&BoardCell::LeftCell, &BoardCell::RightCell, &BoardCell::UpCell,
                                      &BoardCell::DownCell};
    for (BoardCell* dest : _mech->api->EnabledBoardCells()) {
        if (!_mech->AllowsMatchAtCell(dest)) continue;
        std::array<const Tile*, 4> near{}, far{};
        for (size_t side = 0; side < 4; ++side) {
            near[side] = MatchableTile(dest->*Sides[side]);
            // Filled only behind a matchable near tile, so a set far[side] means that near[side]
            // is set too.
            if (near[side]) far[side] = MatchableTile(dest->*Sides[side]->*Sides[side]);
        }
        for (size_t from = 0; from < 4; ++from) {
            BoardCell* source = dest->*Sides[from];
            // Its own cell need not allow matches, because the tile would match in dest.
            const Tile* moved = source ? source->fixedTile : nullptr;
            if (!moved || !moved->isColorType) continue;
            if (!_mech->api->NearbyPosActionMech->CheckTileSwapPossible(source, dest)) continue;
            // The side it comes from is left out, since the near tile there is the one that moves.
            // Coming from the right, it can complete two tiles to the left, above or below, or the
            // pair above and below.
            for (size_t side = 0; side < 4; ++side)
                if (side != from && far[side] && found({near[side], far[side], moved})) return true;
            const size_t across = from < 2 ? 2 : 0;
            if (near[across] && near[across + 1] && found({near[across], near[across + 1], moved})) return true;
        }
    }
    return false;
}

bool BoardChecks::TestHasAnySwapMatchOnBoard() const { return FindSwapLine(HaveOneColor); }

TileTriples BoardChecks::CollectSwapLines() const {
    TileTriples lines;
    FindSwapLine([&lines](const TileTriple& tiles) {
        lines.push_back(tiles);
        // Answering false keeps the walk going to the end of the board.
        return false;
    });
    return lines;
}

}  // namespace match3
