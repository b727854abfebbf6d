#pragma once
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/CellList.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/Roles.h"

namespace match3 {

class ChameleonLevelMech : public BaseLevelMech {
public:
    std::vector<GridCell> ChameleonCells;
};
std::vector<BlockVersion> ChameleonBlocks();

class IChameleonMechListener {
public:
    // Called before the tile gets its new colour.
    virtual void OnChameleonChangesColor(BoardCell* chameleonCell, int newColorId) = 0;

protected:
    ~IChameleonMechListener() = default;
};

// Chameleons are marks on cells: after every turn they give the tile that stands there another colour.
class ChameleonMech : public BaseMech, public ITurnReactMech, public IStabilityReactMech {
public:
    IChameleonMechListener* listener = nullptr;
    const CellList& chameleonCells() const { return _chameleonCells; }

    void Load(BaseLevel* level) override;
    void ReactOnTurn() override { _isCharged = true; }
    int StabilityReactPriority() override { return -10; }
    void ReactOnStability() override;

private:
    bool TryChangeTileColorAtCell(BoardCell* cell);
    bool TestTileIsEligibleForRecolor(const Tile* tile) const;

    CellList _chameleonCells;  // the chameleons' cells, in the order in which they act
    std::vector<ITileGoalProvideMech*> _tileGoalProvideMechs;
    bool _isCharged = false;
};

}  // namespace match3
