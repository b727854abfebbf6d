#pragma once
#include "match3/mechs/combo/Combo.h"

namespace match3 {

// Two lines strike the row and the column of the cell that the moved one came to.
class DoubleLineCombo : public Combo {
public:
    DoubleLineCombo() : Combo(1) {}

    bool AcceptsTiles(const Tile* tile1, const Tile* tile2) const override;
    void Trigger(Tile* leadTile, Tile* otherTile) override;
};

}  // namespace match3
