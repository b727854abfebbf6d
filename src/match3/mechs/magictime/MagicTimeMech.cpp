/*
 * Runs the ending of a round whose goals are all met. Two timed phases pass first; the third
 * begins once the board is stable, and Update then drives it through the values of _state. Blow
 * sets off boost tiles until none is left on a stable board, then GenerateTileToNextSpawn pays for
 * new ones out of _spawnCounter, and SpawnWaitingTiles puts each on the board after its wait. A
 * second run of blows sets those off and leads to End. TrySkip and EndNow can cut this short.
 */
#include "match3/mechs/magictime/MagicTimeMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"
#include "match3/mechs/bomb/BombMech.h"
#include "match3/mechs/catbomb/CatBombMech.h"
#include "match3/mechs/coin/CoinMech.h"
#include "match3/mechs/colorbomb/ColorBombMech.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/spawn/SpawnMech.h"
#include "match3/mechs/turn/TurnMech.h"

namespace match3 {

static constexpr int PHASE_1_TIME = 3000;
static constexpr int PHASE_2_TIME = 2250;
static constexpr int BLOW_DURATION = 300;
static constexpr int GENERATE_DURATION = 150;
static constexpr int BEFORE_SPAWN_DURATION = 1000;

// Called at the start as well as on changes of the goals; the flag lets magic time begin once and
// not again.
void MagicTimeMech::ReactOnRoundGoalProgressChanged() {
    if (!_phase1IsStarted && !api->FinishMech->HasPlayerQuit() && api->GoalMech->TestAllRoundGoalsCompleted())
        StartPhase1();
}

// ---- The phases

void MagicTimeMech::StartPhase1() {
    _phase1IsStarted = true;
    if (listener) listener->OnMagicTimePhase1Started();
    api->InputMech->AddLockCount();  // for good
    api->ScheduleAction(PHASE_1_TIME, [this] { StartPhase2(); });
    api->GeneratorMech->SetAllGeneratorsAsSimpleAllColor();
}

void MagicTimeMech::StartPhase2() {
    api->ScheduleAction(PHASE_2_TIME, [this] { StartPhase3(); });
    if (listener) listener->OnMagicTimePhase2Started();
}

void MagicTimeMech::StartPhase3() {
    // Worked out anew at each try: as long as the board is unstable, the phase asks to be called
    // again and End holds back.
    _isWaitingForStabilityBeforePhase3 = !api->SystemIsStable();
    if (_isWaitingForStabilityBeforePhase3) return api->SheduleUntilStabilisedAction([this] { StartPhase3(); });
    _spawnCounter = api->TurnMech->TurnsCountBalance().LeftCount();
    LoadTurnCosts();
    _state = State::FirstBlowing;
    if (listener) listener->OnMagicTimePhase3Started();
}

void MagicTimeMech::LoadTurnCosts() {
    _turnCosts = {
        {api->LineMech, 1}, {api->BombMech, 2}, {api->ColorBombMech, 3}, {api->CoinMech, 5}, {api->CatBombMech, 5}};
    if (listener)
        for (TileCost& cost : _turnCosts) cost.turns = listener->GetTurnsCostForBoostTileMech(cost.mech);
}

bool MagicTimeMech::TrySkip() {
    if (!_phase1IsStarted || _state == State::Ended) return false;
    End();
    return true;
}

void MagicTimeMech::EndNow() {
    _isWaitingForStabilityBeforePhase3 = false;  // after the end it never comes to it
    TrySkip();
}

void MagicTimeMech::End() {
    if (listener) listener->OnEndCalled();
    // EndNow clears the flag beforehand to get past this.
    if (_isWaitingForStabilityBeforePhase3) return;
    _state = State::Ended;
    MagicTimeEnded();
    if (listener) listener->OnMagicTimePhase3Ended();
}

static IMagicTimeBlowTileMech* BlowMechOf(const Tile* tile) {
    return dynamic_cast<IMagicTimeBlowTileMech*>(tile->ParentMech);
}

// ---- The third phase, step by step. One step may pass through several states.

void MagicTimeMech::Update(int passedTime) {
    if (_state == State::Inactive || _state == State::Ended) return;
    _passedTime += passedTime;
    // Time over the limit is dropped, so one step sets off one tile at most, however long it was:
    // 700 gives one blow, not two.
    if ((_state == State::FirstBlowing || _state == State::SecondBlowing) && _passedTime >= BLOW_DURATION) {
        _passedTime = 0;
        Blow();
    }
    if (_state == State::Spawning && _passedTime >= GENERATE_DURATION) {
        _passedTime = 0;
        GenerateTileToNextSpawn();
    }
    if (_state == State::Spawning || _state == State::WaitingForLastSpawn) {
        SpawnWaitingTiles(passedTime);
        // The waiting list must be empty, or the last tiles could miss the second run. With 0
        // turns left and nothing waiting, one step goes from FirstBlowing through Spawning to
        // SecondBlowing.
        if ((_spawnCounter < 1 || _state == State::WaitingForLastSpawn) && _tilesForSpawn.empty())
            _state = State::SecondBlowing;
    }
}

void MagicTimeMech::Blow() {
    if (Tile* tile = FindTileToBlow())
        BlowMechOf(tile)->TriggerTileForMagicTime(tile);
    else if (!api->SystemIsStable())
        return;  // something may come of what still moves
    else if (_state == State::FirstBlowing)
        _state = State::Spawning;
    else
        End();
}

// The one that came last. Bombs that have blown once do it again by themselves.
Tile* MagicTimeMech::FindTileToBlow() const {
    const auto& tiles = api->BoardTiles();
    auto tile = std::find_if(tiles.rbegin(), tiles.rend(), [this](const Tile* other) {
        const bool isCharged =
            other->ParentMech == api->BombMech && static_cast<const BombTile*>(other)->isChargedForSecondaryBlow;
        return other->fixedCell && !isCharged && BlowMechOf(other) && api->MatchMech->CanHitTile(other);
    });
    return tile == tiles.rend() ? nullptr : *tile;
}

void MagicTimeMech::GenerateTileToNextSpawn() {
    BoardCell* cell = api->SpawnMech->TryFindCellToSpawnSomething(_usedCells);
    List<TileCost> affordable;
    // With the default costs and 4 turns left, a line, a bomb or a colour bomb can be chosen; a
    // bomb then leaves 2.
    std::copy_if(_turnCosts.begin(), _turnCosts.end(), std::back_inserter(affordable),
                 [this](const TileCost& cost) { return cost.turns <= _spawnCounter; });
    if (!cell || affordable.empty()) {
        // Turns may remain here, too few for any tile or without a cell to use, so Update goes by
        // this state and not by the counter alone.
        _state = State::WaitingForLastSpawn;
        return;
    }
    const TileCost chosen = api->Random().ChooseFromList(affordable);
    _spawnCounter -= chosen.turns;
    _tilesForSpawn.push_back({chosen.mech->CreateTileForMagicTime(), cell, 0});
    _usedCells.push_back(cell);
    // Held until Spawn lifts it, one lock for one tile.
    api->AddCellLockWithInstability(cell);
    if (listener) listener->OnSpawnTileGenerated(cell);
}

void MagicTimeMech::SpawnWaitingTiles(int passedTime) {
    for (TileForSpawn& waiting : _tilesForSpawn) {
        waiting.waitTime += passedTime;
        if (waiting.waitTime > BEFORE_SPAWN_DURATION) Spawn(waiting);
    }
    // Erasing waits until the loop is over and must use the same test as the loop, or a tile would
    // be spawned twice or dropped unspawned.
    std::erase_if(_tilesForSpawn, [](const TileForSpawn& waiting) { return waiting.waitTime > BEFORE_SPAWN_DURATION; });
}

void MagicTimeMech::Spawn(const TileForSpawn& waiting) {
    // Remembered before the new tile comes in, so that the kill below hits the old one.
    Tile* occupant = waiting.cell->fixedTile;
    api->SpawnMech->StartSpawnProcess(waiting.tile, waiting.cell);
    if (listener) listener->OnTileSpawnedInCell(waiting.tile, waiting.cell);
    if (occupant) api->KillTile(occupant, true, false);  // which lets the new one in
    api->RemoveCellLockWithInstability(waiting.cell);
}

void MagicTimeMech::OnBeforeTileKill(Tile* tileToKill, bool) {
    // From the third phase on, and also after its end, boost tiles are reported when killed,
    // whatever killed them.
    if (!listener || _state == State::Inactive) return;
    if (auto* mech = BlowMechOf(tileToKill)) listener->OnBoostTileTrigger(tileToKill, mech);
}

}  // namespace match3
