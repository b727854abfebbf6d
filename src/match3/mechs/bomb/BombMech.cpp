/*
 * Makes bombs and lets them blow twice. The first PerformBlow charges the bomb and hands it to
 * SecondaryBlowMech; PerformSecondaryBlow later runs the same method, which then finds the charge
 * set and kills the bomb. In between, the charge keeps the bomb from being triggered or matched.
 * Both blows lock their target cells before they start a wave through HitMech.
 */
#include "match3/mechs/bomb/BombMech.h"

#include <array>

#include "match3/core/BoardCell.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/bomb/BombLevelMech.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/match/MatchDetectionData.h"
#include "match3/mechs/match/MatchType.h"
#include "match3/mechs/secondaryblow/SecondaryBlowMech.h"

namespace match3 {

static constexpr int BOMB_HIT_WAVE_TIME_PER_CELL = 40;
static constexpr int BOMB_HIT_WAVE_DELAY = 120;

void BombTile::PerformClear() {
    // Bombs come from a pool and are used again, so without this reset a new one could start
    // charged or with the wide square.
    Tile::PerformClear();
    isChargedForSecondaryBlow = false;
    blowRadius = 1;
}

void BombMech::Load(BaseLevel* level) {
    for (const auto& tile : level->GetMech<BombLevelMech>()->Tiles)
        api->LoadTileInCell(CreateTile(tile.ColorId), tile.Pos);
}

Tile* BombMech::CreateTile(std::optional<int> colorId) {
    // Being static, the pool is shared by all objects of this class.
    static M3Pool<BombTile> pool(20);
    return api->CreateTile<BombTile>(this, &pool, true, colorId.has_value(), colorId.value_or(0));
}

Tile* BombMech::TryCreateTileForMatch(const MatchDetectionData& data) {
    const bool isCorner = data.bestDetectedType == &ShapeLMatchType || data.bestDetectedType == &ShapeTMatchType;
    return isCorner ? CreateTile(data.colorId) : nullptr;
}

static bool IsCharged(const Tile* bomb) { return static_cast<const BombTile*>(bomb)->isChargedForSecondaryBlow; }

bool BombMech::AllowsTriggerTile(const Tile* tile) const { return !IsCharged(tile); }

bool BombMech::AllowsMatchAtCell(const BoardCell* targetCell) {
    const Tile* tile = targetCell->fixedTile;
    // The order matters: IsCharged casts without a check, so the tile must first be known to
    // belong to this mech.
    return !tile || tile->ParentMech != this || !IsCharged(tile);
}

// The square around a bomb in the order in which its cells are locked and struck: 3x3 cells, then the rest of 5x5.
static constexpr size_t SMALL_SQUARE_SIZE = 9;
static const std::array<GridVector, 25> BlownSquare{
    {{0, 0},   {0, -1},  {0, 1},  {-1, 0}, {1, 0},  {-1, -1}, {1, -1}, {-1, 1}, {1, 1},  //
     {-2, -2}, {-2, -1}, {-2, 0}, {-2, 1}, {-2, 2}, {2, -2},  {2, -1}, {2, 0},  {2, 1},
     {2, 2},   {-1, -2}, {0, -2}, {1, -2}, {-1, 2}, {0, 2},   {1, 2}}};

CellList BombMech::GetTargetCells(const BoardCell* fromCell, int radius) const {
    CellList cells;
    // With radius 1 in a corner of the board, 5 of the 9 positions fall outside, so at most 4
    // cells are left, still in the order of the table.
    const size_t size = radius == 2 ? BlownSquare.size() : SMALL_SQUARE_SIZE;
    for (size_t i = 0; i < size; ++i) {
        BoardCell* cell = api->GetBoardCell(fromCell->Pos() + BlownSquare[i]);
        if (cell && cell->IsEnabled()) cells.push_back(cell);
    }
    return cells;
}

void BombMech::PerformBlow(Tile* originTile) {
    auto* bomb = static_cast<BombTile*>(originTile);
    const bool isSecondary = bomb->isChargedForSecondaryBlow;
    // The cell and the radius are read before KillTile, so that nothing has to touch the bomb
    // after it.
    BoardCell* fromCell = bomb->fixedCell;
    CellList targetCells = GetTargetCells(fromCell, bomb->blowRadius);
    api->AddCellsLockWithInstability(targetCells);
    if (isSecondary) {
        if (listener) listener->RemoveBomb(bomb);
        api->KillTile(bomb, false, false);
    } else {
        bomb->isChargedForSecondaryBlow = true;
        api->SecondaryBlowMech->AddTile(bomb);
        if (listener) listener->OnBombSwitchedToSecondaryMode(bomb);
    }
    api->HitMech->StartWave(fromCell, std::move(targetCells), BOMB_HIT_WAVE_DELAY, BOMB_HIT_WAVE_TIME_PER_CELL);
}

// A tile of another type throws std::bad_cast here, which the static_cast in PerformBlow would not
// notice.
void BombMech::PerformSecondaryBlow(Tile* targetTile) { PerformBlow(&dynamic_cast<BombTile&>(*targetTile)); }

}  // namespace match3
