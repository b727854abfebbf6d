/*
 * Makes the tile that has waited longest blow once more, one tile per rest, through the mech that
 * owns it.
 */
#include "match3/mechs/secondaryblow/SecondaryBlowMech.h"

#include <fmt/core.h>

#include "match3/core/M3Exception.h"
#include "match3/core/Tile.h"

namespace match3 {

void SecondaryBlowMech::ReactOnStability() {
    if (_chargedTiles.empty()) return;
    int step = 0;  // tells in the report how far this came
    try {
        Tile* tile = _chargedTiles.front();
        // Taken off before the blow, so a blow that throws isn't tried again at the next rest.
        _chargedTiles.erase(_chargedTiles.begin());
        step = 3;
        dynamic_cast<ISecondaryBlowPerformMech&>(*tile->ParentMech).PerformSecondaryBlow(tile);
    } catch (const std::exception& error) {
        throw M3Exception(this, fmt::format("SecBlowError, s={}, e={}", step, error.what()));
    }
}

}  // namespace match3
