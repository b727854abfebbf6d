/*
 * Recolours the tiles on chameleon cells once after each turn. ReactOnTurn sets a charge, and the
 * next rest spends it by trying the cells in order. If any tile changed, a match check follows
 * after a delay, as the new colours may have formed matches.
 */
#include "match3/mechs/chameleon/ChameleonMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/match/MatchMech.h"

namespace match3 {

namespace {
struct ChameleonBlock {
    std::vector<int> cells;
    FIELDS(cells)
    void Import(ChameleonLevelMech& data, const BlockArea& area) const { data.ChameleonCells = area.Cells(cells); }
};
}  // namespace

std::vector<BlockVersion> ChameleonBlocks() {
    return {{1, BlockImporterOf<ChameleonBlock, ChameleonLevelMech>::Create}};
}

void ChameleonMech::Load(BaseLevel* level) {
    for (const GridCell& pos : level->GetMech<ChameleonLevelMech>()->ChameleonCells)
        _chameleonCells.push_back(api->GetBoardCell(pos));
    // Collected once, for the goal check in TestTileIsEligibleForRecolor.
    _tileGoalProvideMechs = api->GetMechsOfType<ITileGoalProvideMech>();
}

void ChameleonMech::ReactOnStability() {
    constexpr int AFTER_RECOLOR_DELAY = 750;
    // Clearing the charge here keeps the recolouring to one per turn; the rest that follows the
    // delayed match check would otherwise start another.
    if (!std::exchange(_isCharged, false)) return;
    bool hasChanged = false;
    for (BoardCell* cell : _chameleonCells)
        if (api->AllowsActivityAtCell(cell)) hasChanged |= TryChangeTileColorAtCell(cell);
    if (hasChanged)
        api->ScheduleActionWithInstability(AFTER_RECOLOR_DELAY,
                                           [this] { api->MatchMech->CheckAndDestroyAnyMatchesOnBoard(); });
}

bool ChameleonMech::TryChangeTileColorAtCell(BoardCell* cell) {
    constexpr int MaxDraws = 100;  // the level may have one colour only
    Tile* tile = cell->fixedTile;
    if (!tile || !TestTileIsEligibleForRecolor(tile)) return false;
    int colorId = tile->ColorId;
    // Draws until the colour differs. With colours 1 and 2, a tile of colour 1 ignores each 1 and
    // takes the first 2. With colour 1 alone, all 100 draws fail and the tile stays as it is.
    for (int draw = 0; draw < MaxDraws && colorId == tile->ColorId; ++draw)
        colorId = api->Random().ChooseFromList(api->GeneratorMech->generatableColorIds);
    if (colorId == tile->ColorId) return false;
    if (listener) listener->OnChameleonChangesColor(cell, colorId);
    tile->ChangeColor(colorId);
    return true;
}

// With colours 1 and 2 in the generator, a tile of colour 1 passes at once; one of colour 5 passes
// only if no goal mech names it as a target.
bool ChameleonMech::TestTileIsEligibleForRecolor(const Tile* tile) const {
    const auto& colors = api->GeneratorMech->generatableColorIds;
    if (!tile->isColorType || colors.empty()) return false;
    // One of a colour that never comes again keeps it if a goal wants it.
    return std::find(colors.begin(), colors.end(), tile->ColorId) != colors.end() ||
           std::none_of(_tileGoalProvideMechs.begin(), _tileGoalProvideMechs.end(),
                        [tile](auto* mech) { return mech->TestTileIsGoalTarget(tile); });
}

}  // namespace match3
