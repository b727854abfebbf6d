/*
 * Turns start boosts into jobs, one for each tile to be made, and works them off in two ways.
 * After loading, jobs are placed straight onto the board while cells can be found; what remains is
 * handed out by TryGenerateTileInLegacyMode. Extra boosts replace the waiting jobs and take the
 * cells of plain tiles. _onBoardTiles links the two ways: a generator gets a tile only if none of
 * its kind is in that list, so killed tiles must leave it.
 */
#include "match3/mechs/startboost/StartBoostMech.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "match3/core/BoardCell.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/bomb/BombMech.h"
#include "match3/mechs/catbomb/CatBombMech.h"
#include "match3/mechs/coin/CoinMech.h"
#include "match3/mechs/colorbomb/ColorBombMech.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/startboost/StartBoostLevelMech.h"

namespace match3 {

static constexpr int APPEAR_TIME_A = 1800;
static constexpr int APPEAR_TIME_B = 200;  // more for each tile

// By start boost.
static const std::array<std::vector<int>, 4> TileMechIds{{{MechId::COLOR_BOMB},
                                                          {MechId::COIN, MechId::COIN, MechId::COIN},
                                                          {MechId::CAT_BOMB},
                                                          {MechId::LINE, MechId::BOMB}}};

void StartBoostMech::Load(BaseLevel* level) {
    _spawnAffectMechs = api->GetMechsOfType<IStartBoostSpawnAffectMech>();
    const auto* data = level->GetMech<StartBoostLevelMech>();
    // Positions that have no board cell are dropped here, so the cell lists hold no null.
    for (const GridCell& pos : data->BoostSpawnProhibitedPoses)
        if (BoardCell* cell = api->GetBoardCell(pos)) _prohibitedCells.push_back(cell);
    for (const auto& mark : data->BoostSpawnAllowanceMarks)
        if (BoardCell* cell = api->GetBoardCell(mark.Pos)) _allowanceMarks.push_back({mark.BoostId, cell});
    for (StartBoostId boostId : data->BoostIds) AddJobs(boostId);
    if (data->ExtraBoostId) {
        AddJobs(*data->ExtraBoostId);
        api->OnFreeAssistActionUsed();
    }
    if (!_tileGenerationJobs.empty()) api->OnAssistActionUsed();
}

void StartBoostMech::AddJobs(StartBoostId boostId) {
    // The id is an index into TileMechIds: 0 to 3 are valid, anything else throws. One boost can
    // give several jobs: 1 gives three coins, 3 a line and a bomb.
    const auto index = static_cast<size_t>(boostId);
    if (index >= TileMechIds.size()) throw std::out_of_range("boostId");
    for (int mechId : TileMechIds[index]) _tileGenerationJobs.push_back({boostId, mechId});
}

int StartBoostMech::TryPostLoad(BaseLevel*) {
    // Finding no place is no loading failure: the jobs stay in the list for the generators.
    if (PlaceWaitingTiles(false)) HoldWhileTilesAppear();
    return LoadingResult::OK;
}

void StartBoostMech::TrySpawnExtraBoosts(const std::vector<StartBoostId>& extraBoostIds) {
    // Jobs left over from the start are dropped, and the level's prohibited cells and marks no
    // longer count. _preGeneratedTiles is emptied so that the result and the waiting time depend
    // on the new tiles alone; _onBoardTiles stays, as the earlier tiles may still be there.
    _tileGenerationJobs.clear();
    _preGeneratedTiles.clear();
    _prohibitedCells.clear();
    _allowanceMarks.clear();
    for (StartBoostId boostId : extraBoostIds) AddJobs(boostId);
    if (!PlaceWaitingTiles(true)) return;
    if (listener) listener->OnExtraStartBoostsSpawn();
    HoldWhileTilesAppear();
}

void StartBoostMech::HoldWhileTilesAppear() {
    const int count = static_cast<int>(_preGeneratedTiles.size());
    // The action itself is empty; what counts is the instability that lasts as long as the delay.
    // Three tiles give 1800 + 3 * 200 = 2400.
    api->ScheduleActionWithInstability(APPEAR_TIME_A + APPEAR_TIME_B * count, [] {});
}

// ---- Straight onto the board

// Returns whether any tile found a place. Only one coin does.
bool StartBoostMech::PlaceWaitingTiles(bool extraSpawnMode) {
    if (_tileGenerationJobs.empty()) return false;
    CellList suitableCells;
    for (BoardCell* cell : api->EnabledBoardCells())
        if (TestBoostSpawnAllowedAtCell(cell, extraSpawnMode)) suitableCells.push_back(cell);

    bool isCoinTried = false;
    // The index moves on only past a skipped coin, because erasing a placed job brings the next
    // one to the same index. With room enough, color bomb, coin, coin, coin, line, bomb leaves two
    // coins waiting. The first job without a cell ends the loop, and it and all after it stay in
    // their order.
    for (size_t i = 0; i < _tileGenerationJobs.size();) {
        const TileGenerationJob job = _tileGenerationJobs[i];
        const bool isCoin = job.tileMechId == MechId::COIN;
        // The exchange returns the old flag, so the first coin is tried and the later ones are
        // passed over.
        if (isCoin && std::exchange(isCoinTried, true))
            ++i;
        else if (TryPlaceTile(job, suitableCells, extraSpawnMode))
            _tileGenerationJobs.erase(_tileGenerationJobs.begin() + static_cast<ptrdiff_t>(i));
        else
            break;
    }
    return !_preGeneratedTiles.empty();
}

bool StartBoostMech::TryPlaceTile(const TileGenerationJob& job, CellList& suitableCells, bool extraSpawnMode) {
    const CellList candidates = GetCandidates(job.sourceStartBoostId, suitableCells);
    if (candidates.empty()) return false;
    BoardCell* cell = api->Random().ChooseFromList(candidates);
    // The cell is used up, so the next job can't choose it again.
    suitableCells.erase(std::find(suitableCells.begin(), suitableCells.end(), cell));
    int colorId = 0;
    if (extraSpawnMode) {
        // The colour must be read before the plain tile is killed; the new tile takes it over
        // along with the cell.
        colorId = cell->fixedTile->ColorId;
        api->KillTile(cell->fixedTile, true, true);
    }
    Tile* tile = CreateBoostTile(job.tileMechId, true, colorId);
    _onBoardTiles.push_back(tile);
    _preGeneratedTiles.push_back(tile);
    api->AddTileOnBoard(tile);
    api->FixTileInCell(tile, cell, false);
    return true;
}

// The cells that are marked for the start boost, else all that aren't kept for another.
CellList StartBoostMech::GetCandidates(StartBoostId boostId, const CellList& suitableCells) const {
    CellList marked, unmarked;
    for (BoardCell* cell : suitableCells) {
        // With true it asks for a mark of this boost, with false for a mark of another one. If
        // cell A is marked for boost 0 and cell B for boost 2, boost 0 gets A alone; once A is
        // used up, it falls back to unmarked cells, but not to B.
        auto isMarkedFor = [this, cell, boostId](bool own) {
            return std::any_of(_allowanceMarks.begin(), _allowanceMarks.end(), [=](const AllowanceMark& mark) {
                return mark.cell == cell && (mark.boostId == boostId) == own;
            });
        };
        const bool isProhibited =
            std::find(_prohibitedCells.begin(), _prohibitedCells.end(), cell) != _prohibitedCells.end();
        if (!isProhibited && !isMarkedFor(false)) (isMarkedFor(true) ? marked : unmarked).push_back(cell);
    }
    return marked.empty() ? unmarked : marked;
}

// A missing neighbour and a disabled one count alike; one enabled cell on any of the four sides is
// enough.
static bool IsIsolated(const BoardCell* cell) {
    const auto neighbours = {cell->LeftCell, cell->RightCell, cell->UpCell, cell->DownCell};
    return std::none_of(neighbours.begin(), neighbours.end(),
                        [](const BoardCell* neighbour) { return neighbour && neighbour->IsEnabled(); });
}

bool StartBoostMech::TestBoostSpawnAllowedAtCell(BoardCell* cell, bool extraSpawnMode) const {
    if (!api->AllowsFixTilesInCell(cell, false, extraSpawnMode) || IsIsolated(cell)) return false;
    // TryPlaceTile reads and kills the fixed tile in this mode without checking for null, so an
    // empty cell must be ruled out here.
    if (extraSpawnMode && (!cell->fixedTile || cell->fixedTile->ParentMech->Id() != MechId::SIMPLE_TILE)) return false;
    return std::all_of(_spawnAffectMechs.begin(), _spawnAffectMechs.end(), [=](IStartBoostSpawnAffectMech* mech) {
        return mech->AllowsStartBoostSpawnAtCell(cell, extraSpawnMode);
    });
}

// ---- Out of the generators, one of a kind at a time

Tile* StartBoostMech::TryGenerateTileInLegacyMode() {
    // A kind is missing while no tile in _onBoardTiles has its mech, so a second coin has to wait
    // until the first is killed. Other kinds further down the list may overtake it.
    auto isMissing = [this](const TileGenerationJob& job) {
        return std::none_of(_onBoardTiles.begin(), _onBoardTiles.end(),
                            [&job](const Tile* tile) { return tile->ParentMech->Id() == job.tileMechId; });
    };
    auto job = std::find_if(_tileGenerationJobs.begin(), _tileGenerationJobs.end(), isMissing);
    if (job == _tileGenerationJobs.end()) return nullptr;
    // Copied first, as erasing the job makes the iterator invalid.
    const int tileMechId = job->tileMechId;
    _tileGenerationJobs.erase(job);
    _onBoardTiles.push_back(CreateBoostTile(tileMechId, false, 0));
    return _onBoardTiles.back();
}

void StartBoostMech::OnBeforeTileKill(Tile* tileToKill, bool) {
    // Both lists hold bare pointers, so the tile has to leave them before it is gone.
    std::erase(_onBoardTiles, tileToKill);
    std::erase(_preGeneratedTiles, tileToKill);
}

Tile* StartBoostMech::CreateBoostTile(int tileMechId, bool preGenerationMode, int customColorId) {
    // A colour above 0 wins; 0 means none was given. Then a tile placed directly stays without a
    // colour, while one from a generator draws from the colours that generators can make.
    auto chooseColor = [=, this]() -> std::optional<int> {
        if (customColorId > 0) return customColorId;
        if (preGenerationMode) return {};  // the painter will
        return api->Random().ChooseFromList(api->GeneratorMech->generatableColorIds);
    };
    switch (tileMechId) {
        case MechId::LINE: {
            const GridOrient orient = api->LineMech->ChooseOrient();
            return api->LineMech->CreateTile(orient, chooseColor());
        }
        case MechId::BOMB: return api->BombMech->CreateTile(chooseColor());
        case MechId::COLOR_BOMB: return api->ColorBombMech->CreateTile();
        case MechId::COIN: return api->CoinMech->CreateTile();
        default: return api->CatBombMech->CreateTile();
    }
}

// ---- Undo

struct StartBoostMech::StateData : MechState {
    // Tiles are saved as ids, since the pointers needn't be valid after the state is restored.
    // _preGeneratedTiles isn't saved and is empty after an undo.
    List<TileGenerationJob> tileGenerationJobs;
    List<int> onBoardTileIds;
};

std::unique_ptr<MechState> StartBoostMech::SaveState(ISaveStateHelper& helper) {
    auto state = std::make_unique<StateData>();
    state->tileGenerationJobs = _tileGenerationJobs;
    for (Tile* tile : _onBoardTiles) state->onBoardTileIds.push_back(helper.SaveTileRef(tile));
    return state;
}

void StartBoostMech::ClearState(IClearStateHelper&) {
    _tileGenerationJobs.clear();
    _onBoardTiles.clear();
    _preGeneratedTiles.clear();
}

void StartBoostMech::LoadState(const MechState& state, ILoadStateHelper& helper) {
    const auto& saved = static_cast<const StateData&>(state);
    _tileGenerationJobs = saved.tileGenerationJobs;
    // Appends to the list, so ClearState has to run first or old pointers would remain among the
    // restored ones.
    for (int id : saved.onBoardTileIds) _onBoardTiles.push_back(helper.LoadTileRef(id));
}

}  // namespace match3
