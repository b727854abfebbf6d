#pragma once
#include "match3/mechs/combo/Combo.h"

namespace match3 {

// A line and a bomb strike three rows and three columns.
class LineAndBombCombo : public Combo {
public:
    LineAndBombCombo() : Combo(2) {}

    bool AcceptsTiles(const Tile* tile1, const Tile* tile2) const override;
    void Trigger(Tile* leadTile, Tile* otherTile) override;
};

}  // namespace match3
