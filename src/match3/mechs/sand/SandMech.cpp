/*
 * Grows sand at a rest, clears it when hit, lets it travel with rotators and restores it on undo.
 * ReactOnTurn sets a charge that the next ReactOnStability spends on one growth at most, unless
 * RemoveSandFromCell has withdrawn it in between. Growth, clearing and setting down after a
 * rotation change _sandCells first and raise _cellGravityRouteAllowed after, so a listener that
 * asks about the route gets the new answer.
 */
#include "match3/mechs/sand/SandMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/praise/PraiseMech.h"
#include "match3/mechs/score/ScoreMech.h"

namespace match3 {

namespace {
struct SandBlock {
    std::vector<int> sands, generators;
    FIELDS(sands, generators)
    void Import(SandLevelMech& data, const BlockArea& area) const {
        data.SandCells = area.Cells(sands);
        data.GeneratorCells = area.Cells(generators);
    }
};

// What sand swallows, dearest last.
constexpr int growOrder[] = {MechId::SIMPLE_TILE, MechId::LINE, MechId::BOMB, MechId::COLOR_BOMB};

// Gives a position in growOrder; its end means that sand does not swallow the tile. The cell must
// hold a tile, as fixedTile is read without a test, so callers check that first.
auto GrowRank(const BoardCell* cell) {
    return std::find(std::begin(growOrder), std::end(growOrder), cell->fixedTile->ParentMech->Id());
}
}  // namespace

std::vector<BlockVersion> SandBlocks() { return {{1, BlockImporterOf<SandBlock, SandLevelMech>::Create}}; }

void SandMech::Load(BaseLevel* level) {
    const auto* data = level->GetMech<SandLevelMech>();
    // Some levels have it drawn where there is no cell.
    for (const GridCell& pos : data->SandCells)
        if (BoardCell* cell = api->GetBoardCell(pos); cell && cell->IsEnabled()) _sandCells.insert(cell);
    for (const GridCell& pos : data->GeneratorCells)
        if (BoardCell* cell = api->GetBoardCell(pos); cell && cell->IsEnabled()) _generatorCells.push_back(cell);
    _sandGrowthAffectMechs = api->GetMechsOfType<ISandGrowthAffectMech>();
}

bool SandMech::IsSandy(BoardCell* cell) const {
    return _sandCells.contains(cell) ||
           std::find(_generatorCells.begin(), _generatorCells.end(), cell) != _generatorCells.end();
}

// ---- Growth

void SandMech::ReactOnStability() {
    if (!std::exchange(_isChargedForGrow, false)) return;
    // Being a set, it gives a cell beside two sources no greater chance than a cell beside one.
    OrderedSet<BoardCell*> candidates;
    // Generators are sources too, so growth can go on after all sand has been cleared.
    for (const CellList& sources : {sandCells(), _generatorCells})
        for (BoardCell* cell : sources) {
            if (!api->AllowsActivityAtCell(cell)) continue;
            for (BoardCell* neighbour : {cell->RightCell, cell->LeftCell, cell->UpCell, cell->DownCell})
                if (neighbour) candidates.insert(neighbour);
        }
    CellList eligible;
    for (BoardCell* cell : candidates)
        if (TestCellIsEligibleForGrow(cell)) eligible.push_back(cell);
    if (eligible.empty()) return;
    // min_element returns the first of equals, so the shuffle decides among cells of the same
    // rank. With a bomb and two simple tiles eligible, the simple tile that the shuffle put first
    // is swallowed.
    api->Random().ShuffleList(eligible);
    GrowToCell(*std::min_element(eligible.begin(), eligible.end(),
                                 [](auto* left, auto* right) { return GrowRank(left) < GrowRank(right); }));
}

bool SandMech::TestCellIsEligibleForGrow(BoardCell* cell) const {
    return cell->fixedTile && GrowRank(cell) != std::end(growOrder) && !IsSandy(cell) &&
           api->AllowsActivityAtCell(cell) &&
           std::all_of(_sandGrowthAffectMechs.begin(), _sandGrowthAffectMechs.end(),
                       [cell](auto* mech) { return mech->AllowsSandGrowth(cell); });
}

void SandMech::GrowToCell(BoardCell* target) {
    api->AddCellLockWithInstability(target);
    // The cell is sandy before its tile is killed, so AllowsFixTilesInCell already refuses a new
    // tile while the kill runs.
    _sandCells.insert(target);
    api->KillTile(target->fixedTile, true);
    _cellGravityRouteAllowed(target);
    api->RemoveCellLockWithInstability(target);
    if (listener) listener->OnSandCellGrown(target);
    // PraiseMech then gives no praise the next time it reacts on a rest.
    api->PraiseMech->OnStopShowPrize();
}

void SandMech::DisableGrowth() {
    // Sand that is already there stays. The event is raised because generators now stop counting
    // in HasStuffForBroom.
    if (std::exchange(_growthDisabled, true)) return;
    if (listener) listener->OnGrowthDisabled();
    _changeDestroyedElementsCount();
}

// ---- Clearing

void SandMech::ReactOnCellHit(BoardCell* cell, const Hit*, bool testMode, bool& hitStopped, bool& hitCausedChanges) {
    // Generators let the hit pass. In test mode the answer is given but the sand stays.
    hitStopped = hitCausedChanges = _sandCells.contains(cell);
    if (hitStopped && !testMode) RemoveSandFromCell(cell);
}

void SandMech::RemoveSandFromCell(BoardCell* cell) {
    constexpr int ClearTime = 100;
    if (!_sandCells.contains(cell)) return;
    api->ScoreMech->IncrementNoGoalCount();
    _isChargedForGrow = false;
    _sandCells.erase(cell);
    api->AddTemporaryCellLockWithInstability(cell, ClearTime);
    _cellGravityRouteAllowed(cell);
    _changeDestroyedElementsCount();
    api->OnFixTilesInCellAffected(cell);
    if (listener) listener->OnSandCellDestroyed(cell);
}

bool SandMech::HasStuffForBroom() const {
    return !_sandCells.empty() || (!_generatorCells.empty() && !_growthDisabled);
}

// ---- Rotation

struct SandMech::RotatingSand : Element {
    explicit RotatingSand(BoardCell* cell) : fromCell(cell) {}
    // Kept so that the listener can be told both ends of the move.
    BoardCell* fromCell;
};

std::unique_ptr<IRotatorContentMech::Element> SandMech::UnfixElementForRotation(BoardCell* fromCell) {
    _sandCells.erase(fromCell);
    if (listener) listener->OnSandCellUnfixedForRotation(fromCell);
    return std::make_unique<RotatingSand>(fromCell);
}

void SandMech::FixElementForRotation(BoardCell* toCell, std::unique_ptr<Element> element) {
    // Slots are reused last freed first. If sand from slots 0 and 1 is lifted in that order, the
    // first to be set down gets slot 1 and the second slot 0, which alters the order in which
    // growth walks its sources.
    _sandCells.insert(toCell);
    _cellGravityRouteAllowed(toCell);
    if (listener) listener->OnSandCellFixedForRotation(dynamic_cast<RotatingSand&>(*element).fromCell, toCell);
}

// ---- Undo

struct SandMech::StateData : MechState {
    CellList sandCells;
    bool growthDisabled = false;
};

std::unique_ptr<MechState> SandMech::SaveState(ISaveStateHelper&) {
    auto state = std::make_unique<StateData>();
    state->sandCells = sandCells();
    state->growthDisabled = _growthDisabled;
    return state;
}

void SandMech::LoadState(const MechState& state, ILoadStateHelper&) {
    const auto& saved = static_cast<const StateData&>(state);
    // This only adds cells, so ClearState must have run before, or sand grown since the save would
    // stay.
    for (BoardCell* cell : saved.sandCells) _sandCells.insert(cell);
    _growthDisabled = saved.growthDisabled;
    _changeDestroyedElementsCount();
}

}  // namespace match3
