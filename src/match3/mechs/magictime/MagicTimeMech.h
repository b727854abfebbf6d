#pragma once
#include "base/Event.h"
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"

namespace match3 {

class IMagicTimeMechListener {
public:
    virtual ~IMagicTimeMechListener() = default;
    virtual void OnMagicTimePhase1Started() = 0;
    virtual void OnMagicTimePhase2Started() = 0;
    virtual void OnMagicTimePhase3Started() = 0;
    virtual void OnSpawnTileGenerated(BoardCell* cellForSpawn) = 0;
    virtual void OnTileSpawnedInCell(Tile* tileForSpawn,
                                     BoardCell* cellForSpawn) = 0;  // the cell may still hold its old tile
    virtual void OnBoostTileTrigger(Tile* boostTile, IMagicTimeBlowTileMech* mech) = 0;
    virtual void OnMagicTimePhase3Ended() = 0;
    virtual int GetTurnsCostForBoostTileMech(IMagicTimeBlowTileMech* mech) = 0;
    virtual void OnEndCalled() = 0;
};

// The bonus ending of a won round: two pauses for the celebration, then the boost tiles on the board are set off one by
// one, the turns left become new boost tiles, and those are set off too.
class MagicTimeMech : public BaseMech, public IUpdatableMech, public ITileKillListenMech, public IGoalReactMech {
public:
    Event<> MagicTimeEnded;
    IMagicTimeMechListener* listener = nullptr;

    int StartOrder() override { return 1001; }  // the highest: it starts after all other mechs
    void Start() override { ReactOnRoundGoalProgressChanged(); }

    bool Phase1IsStarted() const { return _phase1IsStarted; }
    bool Started() const { return _state != State::Inactive; }  // the third phase has begun
    int SpawnCounter() const { return _spawnCounter; }          // turns still to be spent on new tiles

    // Ends it at once, because the player wants it. False if there is none to end.
    bool TrySkip();
    void EndNow();  // the same, also while the third phase waits for the board: the player may not come back

    void Update(int passedTime) override;
    void OnBeforeTileKill(Tile* tileToKill, bool isSilent) override;
    void ReactOnRoundGoalProgressChanged() override;

private:
    enum class State { Inactive, FirstBlowing, Spawning, WaitingForLastSpawn, SecondBlowing, Ended };
    struct TileCost {
        IMagicTimeBlowTileMech* mech;
        int turns;
    };
    struct TileForSpawn {
        Tile* tile;
        BoardCell* cell;
        int waitTime;
    };

    void StartPhase1();
    void StartPhase2();
    void StartPhase3();
    void LoadTurnCosts();
    void Blow();
    Tile* FindTileToBlow() const;
    void GenerateTileToNextSpawn();
    void SpawnWaitingTiles(int passedTime);
    void Spawn(const TileForSpawn& waiting);
    void End();

    State _state = State::Inactive;
    bool _phase1IsStarted = false;
    bool _isWaitingForStabilityBeforePhase3 = false;
    int _passedTime = 0;  // milliseconds since the last blow or new tile
    int _spawnCounter = 0;
    List<TileCost> _turnCosts;
    List<TileForSpawn> _tilesForSpawn;  // new tiles that wait for their time, in the order in which they were made
    CellList _usedCells;                // cells that have had their new tile: each gets one at most
};

}  // namespace match3
