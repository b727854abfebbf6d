#pragma once
#include "match3/mechs/combo/Combo.h"

namespace match3 {

// A cat bomb blows with whatever it is moved together.
class CatBombAndAnyTileCombo : public Combo {
public:
    CatBombAndAnyTileCombo() : Combo(7) {}

    bool AcceptsTiles(const Tile* tile1, const Tile* tile2) const override;
    void Trigger(Tile* leadTile, Tile* otherTile) override;
};

}  // namespace match3
