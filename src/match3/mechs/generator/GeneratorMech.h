#pragma once
#include <memory>
#include <vector>

#include "base/Ordered.h"
#include "match3/core/BaseMech.h"
#include "match3/core/CellList.h"
#include "match3/core/Roles.h"
#include "match3/mechs/generator/Generator.h"

namespace match3 {

class IGeneratorMechListener {
public:
    virtual void OnGeneratorAddedTileOnBoard(Tile* addedTile) = 0;

protected:
    ~IGeneratorMechListener() = default;
};

// Brings new tiles onto the board: whenever a generator's cell can take one, it makes one above it and lets it fall in.
// It doesn't look at the board's colours, so a new tile may complete a match.
class GeneratorMech : public BaseMech,
                      public IFixTilesInCellPossibilityReactMech,
                      public ISandGrowthAffectMech,
                      public IStateRecoverableMech {
public:
    IGeneratorMechListener* listener = nullptr;

    CellList cellsWithGenerator;           // the cell of each generator, also if another one has the same
    CellList cellsWithActiveGenerator;     // cells with a generator that works, each once
    std::vector<int> generatableColorIds;  // the colours of tiles that generators give

    Generator& GetGenerator(const GridCell& pos) const { return *_generatorsByPos.at(pos); }  // throws if there is none
    Generator* GetActiveGenerator(const GridCell& pos) const;                                 // null if there is none
    Tile* TryGenerateTileInLegacyMode();
    // From now on all generators give plain tiles of all colours, as magic time wants it.
    void SetAllGeneratorsAsSimpleAllColor();

    void Load(BaseLevel* level) override;
    void Start() override;
    int ReactOnFixTilesInCellAffectedPriority() override { return 0; }
    void ReactOnFixTilesInCellAffected(BoardCell* targetCell) override { TryGenerateForCell(targetCell); }
    bool AllowsSandGrowth(BoardCell* toCell) override;
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper&) override {}
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    struct StateData;
    Generator& CreateGenerator(const GridCell& pos);
    TileGenerationSource* FindSource(const struct TileVariant& variant) const;
    void TryGenerateForCell(BoardCell* toCell);

    OrderedMap<GridCell, std::unique_ptr<Generator>> _generatorsByPos;
    std::vector<ILegacyTileGenerateMech*> _legacyTileGenerateMechs;
};

}  // namespace match3
