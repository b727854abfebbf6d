#pragma once
#include "match3/core/CellList.h"
#include "match3/core/Tile.h"
#include "match3/mechs/boosttile/BoostTileMech.h"

namespace match3 {

class BombTile : public Tile {
public:
    bool isChargedForSecondaryBlow = false;  // has blown once
    int blowRadius = 1;                      // 2 strikes 5x5 cells, every other 3x3

protected:
    void PerformClear() override;
};

class IBombMechListener {
public:
    virtual ~IBombMechListener() = default;
    virtual void OnBombSwitchedToSecondaryMode(Tile* bombTile) = 0;
    virtual void RemoveBomb(Tile* bombTile) = 0;  // before it is killed
};

// Bombs strike the square around them, stay on the board, charged and inert, and strike again at the next rest.
class BombMech : public BoostTileMech, public ISecondaryBlowPerformMech, public IMatchAffectMech {
public:
    IBombMechListener* listener = nullptr;

    void Load(BaseLevel* level) override;

    Tile* CreateTile(std::optional<int> colorId);

    Tile* TryCreateTileForMatch(const MatchDetectionData& data) override;
    Tile* CreateTileFromState(const TileStateData& stateData) override { return CreateTile(stateData.colorId); }
    Tile* CreateTileForMagicTime() override { return CreateTile(1); }
    void PerformSecondaryBlow(Tile* targetTile) override;
    bool AllowsMatchAtCell(const BoardCell* targetCell) override;

private:
    bool AllowsTriggerTile(const Tile* tile) const override;
    void PerformBlow(Tile* originTile) override;
    CellList GetTargetCells(const BoardCell* fromCell, int radius) const;
};

}  // namespace match3
