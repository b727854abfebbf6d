#pragma once
#include <vector>

#include "match3/core/M3CountRelation.h"
#include "match3/mechs/element/ElementGoal.h"
#include "match3/mechs/element/TileElementMech.h"
#include "match3/mechs/element/TileSupply.h"
#include "match3/mechs/simpletile/SimpleTileLevelMech.h"

namespace match3 {

class OwlLevelMech : public BaseLevelMech {
public:
    bool IsClassic = false;  // owls also come in a rhythm of their own
    std::vector<LevelTile> Owls;
    int MaxOwlsOnBoard = 0;  // below 1: no limit
};
std::vector<BlockVersion> OwlBlocks();

// Owls are coloured tiles to collect, by colour or all together. Generators give as many as the goals still need.
class OwlMech : public TileElementMech,
                public IOwnTileHitReactMech,
                public ITileGoalProvideMech,
                public ILegacyTileGenerateMech,
                public ITurnReactMech,
                public IPainterAffectMech {
public:
    void Load(BaseLevel* level) override;
    int TryPostLoad(BaseLevel* level) override;
    void Start() override;
    void ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                           bool& hitCausedNewCellHits) override;
    bool TestTileIsGoalTarget(const Tile* tile) override;
    std::optional<float> GetRoundGoalProgress(int subId) override { return _goal.Progress(subId); }
    int LegacyModeGenerationOrder() override { return 1; }
    Tile* TryGenerateTileInLegacyMode() override;
    void ReactOnTurn() override { _rhythm.ReactOnTurn(); }
    std::vector<int> GetPainterAllowedColorIds() override;
    Tile* CreateTileFromState(const TileStateData& stateData) override { return CreateTile(stateData.colorId); }
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper&) override {}
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    struct StateData;
    Tile* CreateTile(std::optional<int> colorId);
    bool IsGenerationEnabled() const override { return !_colorsToCome.IsEmpty(); }
    Tile* GenerateTile() override;

    List<Tile*> _startTiles;  // the owls of the level file, only until the round starts
    ColorSupply _colorsToCome;
    GenerationRhythm _rhythm;
    std::vector<int> _goalColorIds;
    ElementGoal<OwlMech> _goal{this};
};

}  // namespace match3
