/*
 * Joins a line and a colour bomb in a chain of scheduled steps. Trigger locks the whole board,
 * sends trails that turn plain tiles into lines as they arrive, and then HitNextTargetCell strikes
 * one cell per step until none is left and the board is unlocked. The steps share _trails and
 * _targetCells and hold a pointer to the combo, so it must outlive the last of them.
 */
#include "match3/mechs/combo/LineAndColorBombCombo.h"

#include <utility>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/colorbomb/ColorBombMech.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/praise/PraiseMech.h"

namespace match3 {

static constexpr ColorBombTrailPace LineTrailPace{.flyTime = 200, .minFlyTime = 105, .flyTimeKoef = 14};
static constexpr int ATTACK_DELAY = 160;
static constexpr int FIRST_HIT_DELAY = 200;  // after the last transformation
static constexpr int NEXT_HIT_DELAY = 90;

bool LineAndColorBombCombo::AcceptsTiles(const Tile* tile1, const Tile* tile2) const {
    return ArePair(tile1, tile2, MechId::LINE, MechId::COLOR_BOMB);
}

void LineAndColorBombCombo::Trigger(Tile* leadTile, Tile* otherTile) {
    api->PraiseMech->OnBoostPairComboActivate();
    api->AddCellsLockWithInstability(api->EnabledBoardCells());
    Tile* colorBomb = TileOfMech(MechId::COLOR_BOMB, leadTile, otherTile);
    BoardCell* bombCell = colorBomb->fixedCell;
    const CellList targets = api->ColorBombMech->GetTargetCells(TileOfMech(MechId::LINE, leadTile, otherTile)->ColorId);
    // Kept in reverse, since HitNextTargetCell takes from the back: targets A, B, C are stored as
    // C, B, A and struck as A, B, C.
    _targetCells.assign(targets.rbegin(), targets.rend());
    CellList toTransform;
    for (BoardCell* cell : targets)
        if (cell->fixedTile->ParentMech->Id() == MechId::SIMPLE_TILE &&
            api->AllowsTileTransformation(cell->fixedTile, MechId::LINE))
            toTransform.push_back(cell);
    api->KillTile(colorBomb, false, false);

    MakeColorBombTrails(bombCell, toTransform, LineTrailPace, api->Random(), _trails);
    for (const ColorBombTrailStruct& trail : _trails)
        api->ScheduleAction(trail.ArrivalTime(), [this, cell = trail.TargetCell] {
            api->LineMech->TransformTileAtCell(cell, api->LineMech->ChooseOrient(), true);
        });
    // Takes the last trail to be the last to arrive. With nothing to transform it is flyTime, so
    // the first hit comes at 200 + 200 = 400.
    const int lastDelay = _trails.empty() ? LineTrailPace.flyTime : _trails.back().ArrivalTime();
    // The scheduled calls keep their own copy of the pointer, so the view must live until
    // lastDelay has passed.
    if (auto* view = std::exchange(listener, nullptr)) {
        api->ScheduleAction(ATTACK_DELAY, [=] { view->PlayAttackColorBombTileOnLineAndColorBomb(bombCell); });
        view->PlayLineAndColorBombTrails(_trails, bombCell);
        api->ScheduleAction(lastDelay, [=, this] { view->PlayBlowColorBombTileOnLineAndColorBomb(bombCell, this); });
    }
    api->ScheduleAction(lastDelay + FIRST_HIT_DELAY, [this] { HitNextTargetCell(); });
}

void LineAndColorBombCombo::HitNextTargetCell() {
    while (!_targetCells.empty()) {
        Tile* tile = _targetCells.back()->fixedTile;
        _targetCells.pop_back();
        // The tile may have gone since Trigger chose the cell. Such a cell is passed over at once
        // and costs no delay.
        if (!tile) continue;
        api->HitMech->HitTile(tile, &StrongHit);
        api->ScheduleAction(NEXT_HIT_DELAY, [this] { HitNextTargetCell(); });
        return;
    }
    // Releases the lock that Trigger took, one NEXT_HIT_DELAY after the last hit.
    api->RemoveCellsLockWithInstability(api->EnabledBoardCells());
}

}  // namespace match3
