#pragma once
#include "match3/core/CellList.h"
#include "match3/core/Tile.h"
#include "match3/mechs/boosttile/BoostTileMech.h"

namespace match3 {

class BombTile : public Tile {
public:
    bool isChargedForSecondaryBlow = false;  // the bomb has blown once, and blows again at the next rest
    int blowRadius = 1;                      // 2: the bomb strikes 5x5 cells; any other value: 3x3

protected:
    void PerformClear() override;
};

class IBombMechListener {
public:
    virtual ~IBombMechListener() = default;
    virtual void OnBombSwitchedToSecondaryMode(Tile* bombTile) = 0;
    virtual void RemoveBomb(Tile* bombTile) = 0;  // called before the bomb is killed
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
