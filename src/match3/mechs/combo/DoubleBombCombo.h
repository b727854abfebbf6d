#pragma once
#include "match3/mechs/combo/Combo.h"

namespace match3 {

// Two bombs: one is left, which strikes 5x5 cells, and again at the next rest.
class DoubleBombCombo : public Combo {
public:
    DoubleBombCombo() : Combo(4) {}

    bool AcceptsTiles(const Tile* tile1, const Tile* tile2) const override;
    void Trigger(Tile* leadTile, Tile* otherTile) override;
};

}  // namespace match3
