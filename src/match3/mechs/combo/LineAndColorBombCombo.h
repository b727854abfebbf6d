#pragma once
#include "match3/mechs/colorbomb/ColorBombTrails.h"
#include "match3/mechs/combo/Combo.h"

namespace match3 {

class LineAndColorBombCombo;

class ILineAndColorBombComboListener {
public:
    virtual ~ILineAndColorBombComboListener() = default;
    virtual void PlayLineAndColorBombTrails(const List<ColorBombTrailStruct>& trails, BoardCell* originCell) = 0;
    virtual void PlayAttackColorBombTileOnLineAndColorBomb(BoardCell* colorBombCell) = 0;
    virtual void PlayBlowColorBombTileOnLineAndColorBomb(BoardCell* colorBombCell, LineAndColorBombCombo* combo) = 0;
};

// The plain tiles of the line's colour become lines, and then everything of that colour is struck, one after the other.
class LineAndColorBombCombo : public Combo {
public:
    LineAndColorBombCombo() : Combo(3) {}

    // Set by the view for one use: the combo forgets it when it has triggered.
    ILineAndColorBombComboListener* listener = nullptr;

    bool AcceptsTiles(const Tile* tile1, const Tile* tile2) const override;
    void Trigger(Tile* leadTile, Tile* otherTile) override;

private:
    void HitNextTargetCell();

    List<ColorBombTrailStruct> _trails;
    CellList _targetCells;  // the cells to strike; those not struck yet stand at the end
};

}  // namespace match3
