#pragma once
#include <vector>

#include "match3/mechs/element/ElementGoal.h"
#include "match3/mechs/element/TileElementMech.h"
#include "match3/mechs/element/TileSupply.h"

namespace match3 {

class TimerBombLevelMech : public BaseLevelMech {
public:
    struct Bomb {
        GridCell Pos;
        std::optional<int> ColorId;
        int Timer;
    };
    bool IsClassic = false;  // bombs come in a rhythm of their own, not by weight
    std::vector<Bomb> Bombs;
    int MaxBombsOnBoard = 0;  // below 1: no limit
    int DefaultTimer = 0;
    bool GenerationIsEnabled = false;
    int MaxTurnsBeforeLegacyGeneration = 0;
};
std::vector<BlockVersion> TimerBombBlocks();

class TimerBombTile : public Tile {
public:
    int timer = 0;               // turns that are left until the bomb goes off
    bool skipTimerOnce = false;  // the bomb has just come: the next countdown leaves it out
};

class ITimerBombMechListener {
public:
    virtual void OnBombTimersChanged() = 0;
    virtual void OnTimerBombFailAnswerStarted() = 0;  // the round waits for the player's answer
    virtual void OnTimerBombFailAnswerFinished() = 0;

protected:
    ~ITimerBombMechListener() = default;
};

// Timer bombs are coloured tiles that count the turns down. If one gets to the end the player loses, or goes on with
// all timers set anew.
class TimerBombMech : public TileElementMech,
                      public ITimerBombMech,
                      public IOwnTileHitReactMech,
                      public IGoalProvideMech,
                      public ILegacyTileGenerateMech,
                      public ITurnReactMech,
                      public IStabilityReactMech {
public:
    ITimerBombMechListener* listener = nullptr;
    const std::vector<TimerBombTile*>& Tiles() const { return _tiles; }

    bool OnTimerBombFailAnswered(bool continueSelected) override;
    void SetBombTimersForDebug(int count) override;

    void Load(BaseLevel* level) override;
    void Start() override;
    void Dispose() override { _tiles.clear(); }
    void ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                           bool& hitCausedNewCellHits) override;
    void OnBoardTileRemoved(Tile* removedTile) override;
    std::optional<float> GetRoundGoalProgress(int subId) override { return _goal.Progress(subId); }
    int LegacyModeGenerationOrder() override { return 3; }
    Tile* TryGenerateTileInLegacyMode() override;
    void ReactOnTurn() override;
    int StabilityReactPriority() override { return -20; }
    void ReactOnStability() override;
    std::unique_ptr<TileStateData> SaveTileState(Tile* tile) override;
    Tile* CreateTileFromState(const TileStateData& stateData) override;
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper& helper) override;
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    struct StateData;
    TimerBombTile* CreateTile(std::optional<int> colorId, int timer, bool skipTimerOnce);
    bool HasNextTile() const { return !_goal.Find() || !_colorsToCome.IsEmpty(); }
    bool IsGenerationEnabled() const override { return _modernGenerationEnabled && HasNextTile(); }
    Tile* GenerateTile() override;
    void DecrementBombTimers();
    void OnTimeIsOver();

    std::vector<TimerBombTile*> _tiles;  // the bombs on the board, in the order in which they were made
    ColorSupply _colorsToCome;
    GenerationRhythm _rhythm;
    bool _modernGenerationEnabled = false;
    int _defaultBombTimer = 0;
    bool _isChargedForBombTimersDecrement = false;
    bool _isWaitingForAnswer = false;
    ElementGoal<TimerBombMech> _goal{this};
};

}  // namespace match3
