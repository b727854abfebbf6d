/*
 * Makes line tiles from level data, matches, saved states and magic time, and carries out their
 * blow. A blow collects the cells along two opposite rays, locks them, kills the line and hands
 * the cells to HitMech as a wave. The rays ask the mechs gathered in Load where to stop, so
 * without Load nothing would stop them short of the board's edge. The cross shapes are built from
 * the same rays.
 */
#include "match3/mechs/line/LineMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/line/LineLevelMech.h"
#include "match3/mechs/match/MatchDetectionData.h"
#include "match3/mechs/match/MatchType.h"

namespace match3 {

static constexpr int LINE_HIT_WAVE_TIME_PER_CELL = 60;
static constexpr int LINE_HIT_WAVE_DELAY = 100;

struct LineTileStateData : TileStateData {
    explicit LineTileStateData(const LineTile& tile) : TileStateData(tile), orient(tile.orient) {}
    GridOrient orient;
};

void LineMech::Load(BaseLevel* level) {
    for (const auto& tile : level->GetMech<LineLevelMech>()->Tiles)
        api->LoadTileInCell(CreateTile(tile.Orient, tile.ColorId), tile.Pos);
    _lineHitWaveAffectMechs = api->GetMechsOfType<ILineHitWaveAffectMech>();
}

void LineMech::Dispose() { _lineHitWaveAffectMechs.clear(); }

// ---- Tiles

Tile* LineMech::CreateTile(GridOrient orient, std::optional<int> colorId) {
    static M3Pool<LineTile> pool(20);
    auto* tile = api->CreateTile<LineTile>(this, &pool, true, colorId.has_value(), colorId.value_or(0));
    tile->orient = orient;
    return tile;
}

// The cell stays taken all the time: nobody may think that something can fall.
void LineMech::TransformTileAtCell(BoardCell* cell, GridOrient orient, bool isSilent) {
    // Needs a tile in the cell, and reads its colour before that tile is killed.
    Tile* line = CreateTile(orient, cell->fixedTile->ColorId);
    api->KillTile(cell->fixedTile, isSilent, true);
    api->AddTileOnBoard(line);
    api->FixTileInCell(line, cell, true);
}

GridOrient LineMech::ChooseOrient() { return api->Random().ChooseOneOf(GridOrient::HOR, GridOrient::VER, 0.5f); }

// The axis along which the match is longer.
static GridOrient GetMatchOrient(const MatchDetectionData& data) {
    // The distance between the outermost cells along one axis. There must be at least one involved
    // cell, or minmax has nothing to return.
    auto span = [&data](auto line) {
        auto [first, last] = std::ranges::minmax(data.involvedCells, {}, line);
        return line(last) - line(first);
    };
    const int rowSpan = span([](const BoardCell* cell) { return cell->Pos().row; });
    const int colSpan = span([](const BoardCell* cell) { return cell->Pos().col; });
    return rowSpan > colSpan ? GridOrient::VER : GridOrient::HOR;
}

Tile* LineMech::TryCreateTileForMatch(const MatchDetectionData& data) {
    if (data.bestDetectedType != &Row4MatchType) return nullptr;
    // The line lies across the match: four cells in columns 2 to 5 of one row have a row span of 0
    // and a column span of 3, so the match is HOR and the tile VER.
    return CreateTile(GetMatchOrient(data).OrthoOrient(), data.colorId);
}

std::unique_ptr<TileStateData> LineMech::SaveTileState(Tile* tile) {
    return std::make_unique<LineTileStateData>(static_cast<const LineTile&>(*tile));
}

Tile* LineMech::CreateTileFromState(const TileStateData& stateData) {
    // The reference cast throws std::bad_cast if the state is no LineTileStateData.
    return CreateTile(dynamic_cast<const LineTileStateData&>(stateData).orient, stateData.colorId);
}

Tile* LineMech::CreateTileForMagicTime() { return CreateTile(ChooseOrient(), 1); }

// ---- The blow

void LineMech::PerformBlow(Tile* originTile) {
    BoardCell* fromCell = originTile->fixedCell;
    CellList targetCells;
    ScanAndAddTargetCells(fromCell, static_cast<LineTile*>(originTile)->orient, targetCells, false);
    api->AddCellsLockWithInstability(targetCells);
    if (listener) listener->LineBlow(originTile);
    api->KillTile(originTile, false, false);
    StartHitWave(fromCell, std::move(targetCells), LINE_HIT_WAVE_DELAY);
}

void LineMech::StartHitWave(BoardCell* originCell, CellList targetCells, int hitWaveDelay) {
    api->HitMech->StartWave(originCell, std::move(targetCells), hitWaveDelay, LINE_HIT_WAVE_TIME_PER_CELL);
}

void LineMech::ScanAndAddTargetCells(BoardCell* fromCell, GridOrient orient, CellList& outputCellList,
                                     bool excludeFromCell) {
    const GridDir dir = orient == GridOrient::HOR ? GridDir::RIGHT : GridDir::DOWN;
    ScanAndAddTargetCells(excludeFromCell ? fromCell->GetAdjCell(dir) : fromCell, dir, outputCellList);
    // This ray begins one cell further back, so the origin is not listed twice. In a row of five,
    // counted from 0, a line at column 2 gives 2, 3, 4, then 1, 0.
    ScanAndAddTargetCells(fromCell->GetAdjCell(dir.BackDir()), dir.BackDir(), outputCellList);
}

void LineMech::ScanAndAddTargetCells(BoardCell* fromCell, GridDir dir, CellList& resultCellList, bool excludeFromCell) {
    for (BoardCell* cell = fromCell; cell; cell = cell->GetAdjCell(dir)) {
        // A disabled cell is left out but does not end the ray by that. A cell that stops the wave
        // is still struck, being added before the test, and an excluded start cell can stop the
        // ray too.
        if (cell->IsEnabled() && !(excludeFromCell && cell == fromCell)) resultCellList.push_back(cell);
        if (StopsHitWave(cell)) return;
    }
}

bool LineMech::StopsHitWave(BoardCell* cell) const {
    return std::any_of(_lineHitWaveAffectMechs.begin(), _lineHitWaveAffectMechs.end(),
                       [cell](ILineHitWaveAffectMech* mech) { return mech->StopsLineHitWaveAtCell(cell); });
}

CellList LineMech::GetCrossCells(BoardCell* fromCell) {
    CellList cells;
    ScanAndAddTargetCells(fromCell, GridOrient::HOR, cells, false);
    ScanAndAddTargetCells(fromCell, GridOrient::VER, cells, true);
    return cells;
}

CellList LineMech::GetWideCrossCells(BoardCell* fromCell) {
    CellList cells;
    cells.push_back(fromCell);
    BoardCell *up = fromCell->UpCell, *down = fromCell->DownCell;
    ScanAndAddTargetCells(up, GridDir::UP, cells);
    ScanAndAddTargetCells(down, GridDir::DOWN, cells);
    ScanAndAddTargetCells(fromCell->LeftCell, GridDir::LEFT, cells);
    ScanAndAddTargetCells(fromCell->RightCell, GridDir::RIGHT, cells);
    // Each diagonal neighbour starts two rays, one away along its column and one sideways along
    // its row; the second skips the start, which the first has dealt with. From the centre of an
    // open 5 by 5 board that makes 9 cells in the middle cross and 4 times 3 beside it, 21 in all.
    for (auto [row, away] : {std::pair(up, GridDir::UP), std::pair(down, GridDir::DOWN)}) {
        if (!row) continue;
        for (GridDir side : {GridDir::LEFT, GridDir::RIGHT}) {
            ScanAndAddTargetCells(row->GetAdjCell(side), away, cells);
            ScanAndAddTargetCells(row->GetAdjCell(side), side, cells, true);
        }
    }
    return cells;
}

}  // namespace match3
