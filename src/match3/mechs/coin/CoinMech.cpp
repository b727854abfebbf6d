/*
 * Puts coins on the board and uses them up: a triggered coin sends one wave that turns plain tiles
 * into lines, then a second that hits the enabled cells on its way. A drag by the player and magic
 * time both end in TriggerCoin, which locks the board, kills the coin at once and schedules the
 * rest. The last scheduled action gives back the lock taken at the start.
 */
#include "match3/mechs/coin/CoinMech.h"

#include "match3/core/BoardCell.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/coin/CoinLevelMech.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/score/ScoreMech.h"

namespace match3 {

namespace {
class CoinTile : public Tile {};
}  // namespace

// In ms from the trigger to the hit on the coin's own cell; the waves count from this moment too.
static constexpr int COIN_HIT_WAVE_DELAY = 170;
static constexpr int COIN_HIT_WAVE_SPEED = 80;  // ms a cell

void CoinMech::Load(BaseLevel* level) {
    for (const GridCell& pos : level->GetMech<CoinLevelMech>()->CoinPoses) api->LoadTileInCell(CreateTile(), pos);
}

Tile* CoinMech::CreateTile() {
    static M3Pool<CoinTile> pool(5);
    return api->CreateTile<CoinTile>(this, &pool, false, false, 0);
}

std::unique_ptr<TileStateData> CoinMech::SaveTileState(Tile* tile) { return std::make_unique<TileStateData>(*tile); }

bool CoinMech::HoldsCoin(const BoardCell* cell) const { return cell->fixedTile && cell->fixedTile->ParentMech == this; }

// ---- The player's move

bool CoinMech::WillPerformNearbyPosActionWithGuaranteedTurnRegardlessTileColors(BoardCell* fromCell,
                                                                                BoardCell* toCell) {
    // The coin has to be the tile that is dragged: dragging another tile onto a coin isn't taken
    // here.
    return HoldsCoin(fromCell) && toCell->fixedTile;
}

bool CoinMech::TryPerformNearbyPosAction(BoardCell* fromCell, BoardCell* toCell) {
    if (!WillPerformNearbyPosActionWithGuaranteedTurnRegardlessTileColors(fromCell, toCell)) return false;
    // Bridges the time until TriggerCoin has its own lock, so that the board doesn't count as
    // stable between the turn event and the waves.
    api->AddInstability();
    _turnAffectActionSucceeded(fromCell, toCell);
    TriggerCoin(fromCell->fixedTile, GridDir::FromTo(fromCell->Pos(), toCell->Pos()));
    api->RemoveInstability();
    return true;
}

void CoinMech::TriggerTileForMagicTime(Tile* targetTile) {
    // Magic time has no drag to give a direction, so one of the four is drawn; no turn event is
    // sent either.
    TriggerCoin(targetTile, api->Random().ChooseFromList(GridDir::MAIN_4_DIRS));
}

// ---- Two waves along the coin's way

void CoinMech::TriggerCoin(Tile* coinTile, GridDir targetDir) {
    // Taken before the kill, because both waves are measured from this cell.
    BoardCell* originCell = coinTile->fixedCell;
    api->AddCellsLockWithInstability(api->EnabledBoardCells());
    if (listener) listener->TriggetCoin(coinTile, targetDir);
    api->KillTile(coinTile, true, false);
    api->ScoreMech->IncrementCoinCount();

    auto strike = [this](BoardCell* cell, int delay) {
        api->ScheduleAction(delay, [this, cell] { api->HitMech->HitCell(cell, &StrongHit); });
    };
    strike(originCell, COIN_HIT_WAVE_DELAY);

    // The first wave makes lines; the second, which strikes, starts when the first has reached the last cell.
    CellList path;
    // A disabled cell is left out but doesn't end the way. It still counts as distance, so a wave
    // takes its full time to cross a gap.
    for (BoardCell* cell = originCell->GetAdjCell(targetDir); cell; cell = cell->GetAdjCell(targetDir))
        if (cell->IsEnabled()) path.push_back(cell);
    auto wayTo = [originCell](const BoardCell* cell) {
        return (cell->Pos() - originCell->Pos()).ManhattanMagnitude() * COIN_HIT_WAVE_SPEED;
    };
    const GridOrient lineOrient = targetDir.Orient().OrthoOrient();
    for (BoardCell* cell : path)
        api->ScheduleAction(COIN_HIT_WAVE_DELAY + wayTo(cell),
                            [this, cell, lineOrient] { TryTransformTileAtCell(cell, lineOrient); });
    // With the last enabled cell 3 cells away this is 240 ms: lines are made at 250, 330 and 410,
    // the second wave starts at 410 and strikes at 490, 570 and 650, and the lock goes at 650.
    // With an empty way it is 0, and the lock goes at 170.
    const int waveTime = path.empty() ? 0 : wayTo(path.back());
    const int secondWaveDelay = COIN_HIT_WAVE_DELAY + waveTime;
    for (BoardCell* cell : path) strike(cell, secondWaveDelay + wayTo(cell));
    api->ScheduleAction(secondWaveDelay + waveTime,
                        [this] { api->RemoveCellsLockWithInstability(api->EnabledBoardCells()); });
}

void CoinMech::TryTransformTileAtCell(BoardCell* cell, GridOrient targetOrient) {
    // Read when the wave arrives, not when the coin was triggered. An empty cell or a tile that
    // isn't plain is left as it is, and still takes the hit of the second wave.
    Tile* tile = cell->fixedTile;
    if (!tile || tile->ParentMech->Id() != MechId::SIMPLE_TILE || !api->AllowsTileTransformation(tile, MechId::LINE))
        return;
    api->LineMech->TransformTileAtCell(cell, targetOrient, false);
}

}  // namespace match3
