/*
 * Puts the plain tiles on the board and handles their blows and goals. Load places the tiles of
 * the level and notes the cells that must start empty; TryPostLoad needs that list and fills the
 * other free cells with tiles that have no colour yet. In play a strong hit kills a tile, and
 * OnBeforeTileKill counts its colour for the goals.
 */
#include "match3/mechs/simpletile/SimpleTileMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/M3.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/mechs/element/ElementGoal.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/simpletile/SimpleTileLevelMech.h"
#include "match3/mechs/startboost/StartBoostMech.h"

namespace match3 {

SimpleTileMech::SimpleTileMech() {
    for (int color : M3::ColorIds()) _tileGenerationSources[color] = GenerationSource(this, color);
}

Tile* SimpleTileMech::CreateTile(bool hasColor, int colorId) {
    // One pool for the whole program, shared by all mechs of this class.
    static M3Pool<SimpleTile> pool(100);
    return api->CreateTile<SimpleTile>(this, &pool, true, hasColor, colorId);
}

void SimpleTileMech::Load(BaseLevel* level) {
    const auto* data = level->GetMech<SimpleTileLevelMech>();
    for (const LevelTile& entry : data->Tiles) {
        Tile* tile = CreateTile(entry.ColorId.has_value(), entry.ColorId.value_or(0));
        api->LoadTileInCell(tile, entry.Pos);
    }
    _noTilePoses = data->NoTilePoses;
}

int SimpleTileMech::TryPostLoad(BaseLevel*) {
    if (!api->StartBoostMech->isPostLoaded) return LoadingResult::NOT_READY;  // its tiles choose their cells first
    const auto affectors = api->GetMechsOfType<ISimpleTileSpawnAtStartAffectMech>();
    for (BoardCell* cell : api->EnabledBoardCells()) {
        // The level's own tiles and those of the start boosts are here by now, so a taken cell is
        // left as it is.
        if (cell->fixedTile || std::find(_noTilePoses.begin(), _noTilePoses.end(), cell->Pos()) != _noTilePoses.end())
            continue;
        if (!std::all_of(affectors.begin(), affectors.end(),
                         [cell](auto* mech) { return mech->AllowsSimpleTileSpawnAtStart(cell); }))
            continue;
        Tile* tile = CreateTile(false, 0);
        api->AddTileOnBoard(tile);
        api->FixTileInCell(tile, cell);
    }
    return LoadingResult::OK;
}

void SimpleTileMech::ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                                       bool& hitCausedNewCellHits) {
    hitCausedNewCellHits = false;
    hitCausedChanges = hit->type == Hit::Type::Strong;
    // A test gets both answers, but nothing on the board changes.
    if (!hitCausedChanges || testMode) return;
    if (tile->fixedCell) api->AddTemporaryCellLockWithInstability(tile->fixedCell, M3::DEFAULT_TILE_BLOW_TIME);
    api->KillTile(tile, false);
}

TileGenerationSource* SimpleTileMech::GetTileGenerationSource(int variantSubId) {
    return &_tileGenerationSources.at(variantSubId);
}

std::optional<float> SimpleTileMech::GetRoundGoalProgress(int subId) { return ElementGoal(this).Progress(subId); }

bool SimpleTileMech::TestTileIsGoalTarget(const Tile* tile) {
    // Lines and bombs of the colour serve its goal as well; a tile of another mech doesn't, even
    // if it has a colour.
    const int kind = tile->ParentMech->Id();
    if (!tile->isColorType || (kind != MechId::SIMPLE_TILE && kind != MechId::LINE && kind != MechId::BOMB))
        return false;
    return ElementGoal(this).IsOpen(tile->ColorId);
}

std::unique_ptr<TileStateData> SimpleTileMech::SaveTileState(Tile* tile) {
    return std::make_unique<TileStateData>(*tile);
}

// The extra mode allows an empty cell or one whose tile serves no open goal, and doesn't look at
// _noTilePoses. The other mode refuses just the places in that list.
bool SimpleTileMech::AllowsStartBoostSpawnAtCell(BoardCell* cell, bool extraSpawnMode) {
    if (extraSpawnMode) return !cell->fixedTile || !TestTileIsGoalTarget(cell->fixedTile);
    return std::find(_noTilePoses.begin(), _noTilePoses.end(), cell->Pos()) == _noTilePoses.end();
}

// Doesn't ask for the tile's mech: a coloured tile of another kind counts for its colour too.
// SnitchMech relies on this when it calls in with a snitch.
void SimpleTileMech::OnBeforeTileKill(Tile* tileToKill, bool isSilent) {
    if (!isSilent && tileToKill->isColorType)
        api->GoalMech->TryIncrementGoalCountForTile(this, tileToKill, tileToKill->ColorId);
}

}  // namespace match3
