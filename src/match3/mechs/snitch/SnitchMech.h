#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/CellList.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/M3CountRelation.h"
#include "match3/core/Roles.h"
#include "match3/core/Tile.h"
#include "match3/mechs/element/ElementGoal.h"
#include "match3/mechs/simpletile/SimpleTileLevelMech.h"

namespace match3 {

class SnitchLevelMech : public BaseLevelMech {
public:
    struct SnitchGeneration {
        int TotalCount = 0;       // how many snitches the level has, with those at the start; 0: none is generated
        int MaxCountOnBoard = 0;  // below 1: no limit
        float Probability = 0;
        std::vector<GridCell> Cells;
    };
    std::vector<LevelTile> Snitches;
    SnitchGeneration Generation;
};
std::vector<BlockVersion> SnitchBlocks();

class SnitchTile : public Tile {
public:
    bool isNeedLifting = false;  // the snitch still has to climb in this turn
    // The snitch's way, only while it climbs.
    BoardCell* fromCell = nullptr;
    BoardCell* toCell = nullptr;
    Tile* swapTile = nullptr;  // the tile with which the snitch changes places

protected:
    void PerformClear() override;
};

// A cell out of which snitches come: in one turn it gets ready, in a later one it lets a snitch go.
struct SnitchGenerator {
    BoardCell* cell;
    bool isNeedAction = false;
    bool isPrepared = false;
};

class ISnitchMechListener {
public:
    virtual void OnSnitchGeneratorPrepared(const SnitchGenerator& generator) = 0;
    virtual void OnSnitchSpawnFromGenerator(SnitchTile* snitch, const SnitchGenerator& generator) = 0;
    virtual void OnSnitchFailAnswerStarted() = 0;  // the round waits for the player's answer
    virtual void OnSnitchFailAnswerFinished() = 0;
    virtual void OnLift(SnitchTile* snitch, BoardCell* cell) = 0;
    virtual void OnLiftFinished(SnitchTile* snitch) = 0;
    virtual void StartFatalSnitchLifting(SnitchTile* snitch) = 0;
    // Each snitch is caught after a delay of its own, in seconds.
    virtual void ShowGlove(const std::vector<SnitchTile*>& snitches, const std::vector<float>& delays) = 0;
    virtual void HideGlove() = 0;

protected:
    ~ISnitchMechListener() = default;
};

// Snitches are coloured tiles that climb after every turn. If one gets out at the top the player loses, or pays for a
// glove that catches them all.
class SnitchMech : public BaseMech,
                   public ISnitchMech,
                   public IGoalProvideMech,
                   public IOwnTileHitReactMech,
                   public ITileKillListenMech,
                   public ITurnReactMech,
                   public IStabilityReactMech,
                   public ITileProvideMech,
                   public IStateRecoverableMech,
                   public IFixTilesInCellAffectMech {
public:
    ISnitchMechListener* listener = nullptr;
    bool isGlobalDestroyInProgress = false;  // the glove has caught the snitches, and they are being counted

    const std::vector<SnitchTile*>& Snitches() const { return _snitches; }
    const std::vector<std::unique_ptr<SnitchGenerator>>& generators() const { return _generators; }
    // Cells from which the next climb leads out of the board.
    const CellList& FinishCells() const { return _finishCells; }
    int GetEstimatedLiftCountTillFatalLifting(const SnitchTile* snitch) const;

    bool OnSnitchFailAnswered(bool continueSelected) override;

    void Load(BaseLevel* level) override;
    std::optional<float> GetRoundGoalProgress(int subId) override { return _goal.Progress(subId); }
    void ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                           bool& hitCausedNewCellHits) override;
    void OnBeforeTileKill(Tile* tileToKill, bool isSilent) override;
    void ReactOnTurn() override { _isChargedForActions = true; }
    int StabilityReactPriority() override { return -40; }
    void ReactOnStability() override;
    std::unique_ptr<TileStateData> SaveTileState(Tile* tile) override { return std::make_unique<TileStateData>(*tile); }
    Tile* CreateTileFromState(const TileStateData& stateData) override { return CreateTile(stateData.colorId); }
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper& helper) override;
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;
    bool AllowsFixTilesInCell(BoardCell* targetCell) override;

private:
    struct StateData;
    SnitchTile* CreateTile(std::optional<int> colorId);
    void CountSnitches(int delta);
    bool IsSnitch(const Tile* tile) const { return tile && tile->ParentMech == this; }
    bool IsFinishCell(const BoardCell* cell) const;
    bool AllowsTilesInCell(BoardCell* cell) const;

    void ChargeActions();
    void LiftSnitches();
    BoardCell* FindLiftTarget(const BoardCell* fromCell) const;
    void LiftSnitch(SnitchTile* snitch, BoardCell* toCell);
    void FinishLift(SnitchTile* snitch);
    void LiftFatalSnitch(SnitchTile* snitch);
    void AskPlayer();
    void CatchAll();
    void BlowSnitch(SnitchTile* snitch, bool globalDestroyMode);

    void ProcessGeneratorActions();
    bool MakeGeneratorActions(const std::vector<SnitchGenerator*>& generators, bool preparedOnes);
    void TryPrepareGenerator(SnitchGenerator& generator);
    void TrySpawnSnitchFromGenerator(SnitchGenerator& generator);
    BoardCell* FindSpawnCell(const SnitchGenerator& generator) const;

    std::vector<SnitchTile*> _snitches;
    std::vector<SnitchTile*> _liftingSnitches;
    // Snitches on the board and ready in generators, of those that there may be at once.
    M3CountRelation _onBoardTileCountBalance;
    M3CountRelation _totalTileCountBalance;
    float _generationProbability = 0;
    // The snitches' generators, column by column from the top.
    std::vector<std::unique_ptr<SnitchGenerator>> _generators;
    std::vector<SnitchGenerator*> _shuffledGenerators;
    CellList _finishCells;
    std::vector<IFixTilesInCellAffectMech*> _fixTilesInCellAffectMechs;
    std::vector<ISnitchSpawnAffectMech*> _snitchSpawnAffectMechs;
    bool _isChargedForActions = false;
    bool _isChargedForSnitchesLifting = false;
    bool _isChargedForGeneratorActions = false;
    bool _isWaitingForAnswer = false;
    ElementGoal<SnitchMech> _goal{this};
};

}  // namespace match3
