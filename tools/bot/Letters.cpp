/*
 * Gives each tile and cell a single letter: boost tiles and coins by their kind, whatever their
 * colour, all others by colour.
 */
#include "bot/Letters.h"

#include "match3/core/BaseMech.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/line/LineMech.h"

using namespace match3;

char LetterOf(const Tile* tile) {
    switch (tile->ParentMech->Id()) {
        case MechId::LINE: return static_cast<const LineTile*>(tile)->orient == GridOrient::HOR ? '-' : '|';
        case MechId::BOMB: return 'o';
        case MechId::COLOR_BOMB: return '*';
        case MechId::CAT_BOMB: return 'c';
        case MechId::COIN: return '$';
    }
    if (tile->ColorId == 0) return '+';
    // Colour 7 gives '7'; 10 would need two digits, so it becomes 'A'.
    return tile->ColorId == 10 ? 'A' : static_cast<char>('0' + tile->ColorId);
}

char LetterOf(const BoardCell* cell) {
    if (!cell->IsEnabled()) return '#';
    return cell->fixedTile ? LetterOf(cell->fixedTile) : '.';
}
