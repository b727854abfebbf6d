/*
 * Makes colour bombs and runs their blow, which sends trails to the tiles of one colour and hits
 * each when its trail arrives. A swap sets the target colour before the bomb is triggered; with no
 * colour set, PerformBlow draws one. The blow either destroys the bomb or, if a combo asked for
 * it, charges it for a second blow through SecondaryBlowMech. Cells are locked at the start and
 * released by scheduled actions, the bomb's own cell last.
 */
#include "match3/mechs/colorbomb/ColorBombMech.h"

#include <utility>

#include "match3/core/BoardCell.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/colorbomb/ColorBombLevelMech.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/match/MatchDetectionData.h"
#include "match3/mechs/match/MatchType.h"
#include "match3/mechs/secondaryblow/SecondaryBlowMech.h"
#include "match3/mechs/swap/SwapMech.h"

namespace match3 {

// For 10 targets the flight takes 300 - 10 * 20 / 5 = 260 ms and the trails start 260 / 3 = 86 ms
// apart. The first arrives at 300 + 260 = 560 ms, the last at 1334.
static constexpr ColorBombTrailPace TrailPace{.flyTime = 300, .minFlyTime = 160, .flyTimeKoef = 20};
static constexpr int BOMB_BLOW_TIME = 400;

// A reused tile must not bring along the colour, the charge or the locked cell of its former life.
void ColorBombTile::PerformClear() {
    Tile::PerformClear();
    targetColorId = 0;
    needSecondaryBlow = false;
    isChargedForSecondaryBlow = false;
    lockedCell = nullptr;
}

void ColorBombMech::Load(BaseLevel* level) {
    for (const GridCell& pos : level->GetMech<ColorBombLevelMech>()->TilePoses) api->LoadTileInCell(CreateTile(), pos);
}

Tile* ColorBombMech::CreateTile() {
    static M3Pool<ColorBombTile> pool(20);
    if (listener) listener->OnBeforeColorBombCreated();
    return api->CreateTile<ColorBombTile>(this, &pool, false, false, 0);
}

Tile* ColorBombMech::TryCreateTileForMatch(const MatchDetectionData& data) {
    // Match types are told apart by address, so this has to be the shared Row5MatchType object
    // itself.
    return data.bestDetectedType == &Row5MatchType ? CreateTile() : nullptr;
}

bool ColorBombMech::AllowsTriggerTile(const Tile* tile) const {
    // A charged bomb waits for its second blow. PerformSecondaryBlow calls PerformBlow directly,
    // so this refusal doesn't stop it.
    return !static_cast<const ColorBombTile*>(tile)->isChargedForSecondaryBlow;
}

bool ColorBombMech::AllowsSnitchSpawn(BoardCell* toCell) { return !IsColorBomb(toCell->fixedTile); }

// ---- A swap with a coloured tile

bool ColorBombMech::WillPerformNearbyPosActionWithGuaranteedTurnRegardlessTileColors(BoardCell* fromCell,
                                                                                     BoardCell* toCell) {
    const Tile *from = fromCell->fixedTile, *to = toCell->fixedTile;
    return from && to && ((IsColorBomb(from) && to->isColorType) || (IsColorBomb(to) && from->isColorType));
}

bool ColorBombMech::TryPerformNearbyPosAction(BoardCell* fromCell, BoardCell* toCell) {
    if (!WillPerformNearbyPosActionWithGuaranteedTurnRegardlessTileColors(fromCell, toCell)) return false;
    api->SwapMech->StartProcessWithFixedTiles(fromCell, toCell,
                                              [this](const SwapProcess& swapProc) { OnSwapProcessDone(swapProc); });
    return true;
}

void ColorBombMech::OnSwapProcessDone(const SwapProcess& swapProc) {
    Tile *bomb = swapProc.fromTile, *other = swapProc.toTile;
    // The tiles have changed places: the one from fromCell now belongs in toCell. If a red tile
    // was dragged from A onto a bomb in B, the exchange below pairs the bomb with A and the red
    // tile with B.
    BoardCell *bombCell = swapProc.toCell, *otherCell = swapProc.fromCell;
    if (IsColorBomb(other)) {
        std::swap(bomb, other);
        std::swap(bombCell, otherCell);
    }
    static_cast<ColorBombTile*>(bomb)->targetColorId = other->ColorId;
    api->AddInstability();
    _turnAffectActionSucceeded(bombCell, otherCell);
    // Without this the coloured tile could begin a match as it is fixed, before the bomb strikes.
    // The denial covers just this call.
    _matchDeniedCell = otherCell;
    api->FixTileInCell(other, otherCell, false);
    _matchDeniedCell = nullptr;
    // Both tiles have to be in their cells before the trigger: the targets are found through
    // fixedTile, and the swapped tile is to be among them.
    api->FixTileInCell(bomb, bombCell, false);
    TriggerTile(bomb);
    api->RemoveInstability();
}

// ---- The blow

void ColorBombMech::PerformBlow(Tile* originTile) {
    auto* bomb = static_cast<ColorBombTile*>(originTile);
    // Stays 0 if no coloured tile may be struck; the target list is then empty too, and the bomb
    // still goes through its blow.
    if (bomb->targetColorId == 0) bomb->targetColorId = SelectRandomTargetColorId();
    // The cell is taken off the tile before Destroy can clear it; from here on this blow has to
    // release it.
    BoardCell *originCell = bomb->fixedCell, *lockedCell = std::exchange(bomb->lockedCell, nullptr);
    // Has to come before Charge, which sets the target colour back to 0.
    CellList targetCells = GetTargetCells(bomb->targetColorId);
    api->AddCellLockWithInstability(originCell);
    api->AddCellsLockWithInstability(targetCells);
    if (bomb->needSecondaryBlow)
        Charge(bomb);
    else
        Destroy(bomb);
    const int lastHitDelay = ScheduleCellHits(originCell, targetCells);
    // Gives back the lock that BombAndColorBombCombo put on the cell of its bomb.
    if (lockedCell)
        api->ScheduleAction(lastHitDelay, [this, lockedCell] { api->RemoveCellLockWithInstability(lockedCell); });
    api->ScheduleCellsUnlock(lastHitDelay, std::move(targetCells));
    // With the 10 targets above, the target cells are released at 1334 ms and the bomb's own cell
    // at 1734.
    api->ScheduleAction(lastHitDelay + BOMB_BLOW_TIME,
                        [this, originCell] { api->RemoveCellLockWithInstability(originCell); });
}

void ColorBombMech::Charge(ColorBombTile* tile) {
    // With no colour the second blow draws a random one, and with needSecondaryBlow off it
    // destroys the bomb.
    tile->targetColorId = 0;
    tile->needSecondaryBlow = false;
    tile->isChargedForSecondaryBlow = true;
    api->SecondaryBlowMech->AddTile(tile);
    if (listener) listener->OnColorBombSwitchedToSecondaryMode(tile);
}

void ColorBombMech::Destroy(ColorBombTile* tile) {
    // Kept because the cell is still needed once the tile is killed; the hit then lands on what is
    // left in the cell.
    BoardCell* originCell = tile->fixedCell;
    api->KillTile(tile, false, false);
    if (listener) listener->KillBombTile(originCell);
    api->HitMech->HitCell(originCell, &StrongHit);
}

// Casting to a reference throws if the tile isn't a colour bomb.
void ColorBombMech::PerformSecondaryBlow(Tile* targetTile) { PerformBlow(&dynamic_cast<ColorBombTile&>(*targetTile)); }

int ColorBombMech::SelectRandomTargetColorId() {
    CellList cells;
    // Cells are listed rather than colours, so a colour with more tiles on the board has more
    // entries to be drawn from.
    for (BoardCell* cell : api->EnabledBoardCells())
        if (cell->fixedTile && cell->fixedTile->isColorType && api->AllowsActivityAtCell(cell)) cells.push_back(cell);
    return cells.empty() ? 0 : api->Random().ChooseFromList(cells)->fixedTile->ColorId;
}

CellList ColorBombMech::GetTargetCells(int targetColorId) const {
    CellList cells;
    for (BoardCell* cell : api->EnabledBoardCells()) {
        const Tile* tile = cell->fixedTile;
        if (tile && tile->isColorType && tile->ColorId == targetColorId && api->AllowsActivityAtCell(cell))
            cells.push_back(cell);
    }
    return cells;
}

// Returns the time of the last hit.
int ColorBombMech::ScheduleCellHits(BoardCell* originCell, const CellList& targetCells) {
    MakeColorBombTrails(originCell, targetCells, TrailPace, api->Random(), _trails);
    for (const ColorBombTrailStruct& trail : _trails)
        api->ScheduleAction(trail.ArrivalTime(),
                            [this, cell = trail.TargetCell] { api->HitMech->HitCell(cell, &StrongHit); });
    // All trails fly equally long and start one after another, so the last in the list arrives
    // last. Without targets the blow still takes 300 ms.
    const int lastHitDelay = _trails.empty() ? TrailPace.flyTime : _trails.back().ArrivalTime();
    if (listener) {
        api->ScheduleAction(lastHitDelay, [this, originCell] {
            // Checked again, since the listener may have been removed by then.
            if (listener) listener->HitCellsDone(originCell);
        });
        listener->PlayTrails(_trails, originCell);
    }
    return lastHitDelay;
}

}  // namespace match3
