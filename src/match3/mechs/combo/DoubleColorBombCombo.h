#pragma once
#include "match3/mechs/combo/Combo.h"

namespace match3 {

class IDoubleColorBombComboListener {
public:
    virtual ~IDoubleColorBombComboListener() = default;
    virtual void MoveColorBombForDoubleColorBombCombo(Tile* fromTile, Tile* toTile) = 0;
};

// Two colour bombs sweep every cell off the board, in rings around the second.
class DoubleColorBombCombo : public Combo {
public:
    DoubleColorBombCombo() : Combo(6) {}

    IDoubleColorBombComboListener* listener = nullptr;

    bool AcceptsTiles(const Tile* tile1, const Tile* tile2) const override;
    void Trigger(Tile* leadTile, Tile* otherTile) override;
    bool TriggeredAfterSwap() const override { return false; }
    void BeforeTriggered(Tile* fromTile, Tile* toTile, std::function<void()> activate) override;
};

}  // namespace match3
