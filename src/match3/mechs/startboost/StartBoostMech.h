#pragma once
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/CellList.h"
#include "match3/core/Roles.h"
#include "match3/core/StartBoostId.h"

namespace match3 {

class IStartBoostMechListener {
public:
    virtual ~IStartBoostMechListener() = default;
    virtual void OnExtraStartBoostsSpawn() = 0;
};

// Puts the boost tiles that the player chose before the level on the board: as many as it may before the plain tiles
// fill it, the others later, out of the generators.
class StartBoostMech : public BaseMech,
                       public ILegacyTileGenerateMech,
                       public ITileKillListenMech,
                       public IStateRecoverableMech {
public:
    IStartBoostMechListener* listener = nullptr;

    // What was placed last, at the start or with extra turns: the view lets these tiles appear.
    const List<Tile*>& preGeneratedTiles() const { return _preGeneratedTiles; }

    void Load(BaseLevel* level) override;
    int TryPostLoad(BaseLevel* level) override;

    // In place of plain tiles, when the player buys turns.
    void TrySpawnExtraBoosts(const std::vector<StartBoostId>& extraBoostIds);

    int LegacyModeGenerationOrder() override { return 5; }
    Tile* TryGenerateTileInLegacyMode() override;
    void OnBeforeTileKill(Tile* tileToKill, bool isSilent) override;
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper& helper) override;
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    // One tile that waits for its place.
    struct TileGenerationJob {
        StartBoostId sourceStartBoostId;
        int tileMechId;
    };
    struct AllowanceMark {
        StartBoostId boostId;
        BoardCell* cell;
    };
    struct StateData;

    void AddJobs(StartBoostId boostId);
    bool PlaceWaitingTiles(bool extraSpawnMode);
    bool TryPlaceTile(const TileGenerationJob& job, CellList& suitableCells, bool extraSpawnMode);
    CellList GetCandidates(StartBoostId boostId, const CellList& suitableCells) const;
    bool TestBoostSpawnAllowedAtCell(BoardCell* cell, bool extraSpawnMode) const;
    void HoldWhileTilesAppear();
    Tile* CreateBoostTile(int tileMechId, bool preGenerationMode, int customColorId);

    List<TileGenerationJob> _tileGenerationJobs;
    List<Tile*> _onBoardTiles;
    List<Tile*> _preGeneratedTiles;
    CellList _prohibitedCells;
    std::vector<AllowanceMark> _allowanceMarks;  // cells that are marked for one start boost alone
    std::vector<IStartBoostSpawnAffectMech*> _spawnAffectMechs;
};

}  // namespace match3
