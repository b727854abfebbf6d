#pragma once
#include "match3/mechs/combo/Combo.h"

namespace match3 {

class BombAndColorBombCombo;

class IBombAndColorBombComboListener {
public:
    virtual ~IBombAndColorBombComboListener() = default;
    virtual void BlowBombInBombAndColorBombCombo(Tile* tile, BombAndColorBombCombo* combo) = 0;
};

// A colour bomb strikes the bomb's colour, and a random one at the next rest.
class BombAndColorBombCombo : public Combo {
public:
    BombAndColorBombCombo() : Combo(5) {}

    IBombAndColorBombComboListener* listener = nullptr;

    bool AcceptsTiles(const Tile* tile1, const Tile* tile2) const override;
    void Trigger(Tile* leadTile, Tile* otherTile) override;
};

}  // namespace match3
