/*
 * Lets snitches climb their columns turn by turn; one that sets off from the finish cell ends the
 * round unless the player chooses to go on. At a rest ReactOnStability charges the actions of the
 * turn, then starts at most one lift, and turns to the generators once no lift is left and the
 * board is still stable. Lifts and spawns make the board unstable, so the next step waits for the
 * next rest. The flags on the mech, the snitches and the generators tell where to go on.
 */
#include "match3/mechs/snitch/SnitchMech.h"

#include <algorithm>
#include <limits>

#include "match3/core/BoardCell.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApiStateData.h"
#include "match3/mechs/boost/BoostMech.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/praise/PraiseMech.h"
#include "match3/mechs/simpletile/SimpleTileLevelMech.h"
#include "match3/mechs/simpletile/SimpleTileMech.h"

namespace match3 {

namespace {

struct SnitchBlock {
    struct Generation {
        int total = 0, maxOnBoard = 0;
        float prob = 0;
        std::vector<int> cells;
        FIELDS(total, maxOnBoard, prob, cells)
    };
    std::vector<LevelTileEntry> snitches;
    Generation gen;
    FIELDS(snitches, gen)
    void Import(SnitchLevelMech& data, const BlockArea& area) const {
        for (const LevelTileEntry& snitch : snitches)
            data.Snitches.push_back({area.Cell(snitch.p), area.Color(snitch.c)});
        data.Generation = {gen.total, gen.maxOnBoard, gen.prob, area.Cells(gen.cells)};
    }
};

struct SnitchBlockV1 : SnitchBlock {
    LegacyGoalSwitch goal;
    FIELDS_AFTER(SnitchBlock, goal)
    std::vector<LegacyGoal> LegacyGoals() const { return goal.Goals(snitches.size()); }
};

}  // namespace

std::vector<BlockVersion> SnitchBlocks() {
    return {{1, BlockImporterOf<SnitchBlockV1, SnitchLevelMech>::Create},
            {6, BlockImporterOf<SnitchBlock, SnitchLevelMech>::Create}};
}

void SnitchTile::PerformClear() {
    isNeedLifting = false;
    fromCell = toCell = nullptr;
    swapTile = nullptr;
}

SnitchTile* SnitchMech::CreateTile(std::optional<int> colorId) {
    static M3Pool<SnitchTile> pool(100);
    return api->CreateTile<SnitchTile>(this, &pool, true, colorId.has_value(), colorId.value_or(0));
}

// A loaded or a prepared snitch counts in both balances, but a death lowers only the one for the
// board. With two loaded and one killed, the board has 1 and the total stays at 2, so dead
// snitches still use up the total.
void SnitchMech::CountSnitches(int delta) {
    _onBoardTileCountBalance.Increment(delta);
    _totalTileCountBalance.Increment(delta);
}

// ---- Loading

void SnitchMech::Load(BaseLevel* level) {
    const auto* data = level->GetMech<SnitchLevelMech>();
    const auto& generation = data->Generation;
    _onBoardTileCountBalance.LoadLimit(generation.MaxCountOnBoard);
    _totalTileCountBalance.Load(generation.TotalCount, 0, false);
    for (const auto& entry : data->Snitches) {
        SnitchTile* snitch = CreateTile(entry.ColorId);
        _snitches.push_back(snitch);
        CountSnitches(1);
        api->LoadTileInCell(snitch, entry.Pos);
    }
    _generationProbability = generation.Probability;
    for (const GridCell& pos : generation.Cells)
        _generators.push_back(std::make_unique<SnitchGenerator>(SnitchGenerator{api->GetBoardCell(pos)}));
    // By column, then by row: row 5 of column 1 comes before row 0 of column 2. This is the fixed
    // order in which ready generators act.
    std::stable_sort(_generators.begin(), _generators.end(), [](auto& left, auto& right) {
        const GridCell a = left->cell->Pos(), b = right->cell->Pos();
        return a.col != b.col ? a.col < b.col : a.row < b.row;
    });
    for (auto& generator : _generators) _shuffledGenerators.push_back(generator.get());
    _fixTilesInCellAffectMechs = api->GetMechsOfType<IFixTilesInCellAffectMech>();
    _snitchSpawnAffectMechs = api->GetMechsOfType<ISnitchSpawnAffectMech>();
    // The finish of a column is its first enabled cell from row 0 down: with rows 0 and 1 disabled
    // it is row 2. A column without enabled cells has none.
    for (int col = 0; col < api->BoardArea().colCount; ++col) {
        BoardCell* cell = api->GetBoardCell({0, col});
        while (cell && !cell->IsEnabled()) cell = cell->DownCell;
        if (cell) _finishCells.push_back(cell);
    }
}

bool SnitchMech::IsFinishCell(const BoardCell* cell) const {
    return std::find(_finishCells.begin(), _finishCells.end(), cell) != _finishCells.end();
}

bool SnitchMech::AllowsTilesInCell(BoardCell* cell) const {
    return std::all_of(_fixTilesInCellAffectMechs.begin(), _fixTilesInCellAffectMechs.end(),
                       [cell](auto* mech) { return mech->AllowsFixTilesInCell(cell); });
}

// The tiles of both cells are unfixed while a lift runs; this keeps other tiles out until
// FinishLift puts the pair in.
bool SnitchMech::AllowsFixTilesInCell(BoardCell* targetCell) {
    return std::none_of(_liftingSnitches.begin(), _liftingSnitches.end(), [=](SnitchTile* snitch) {
        return snitch->fromCell == targetCell || snitch->toCell == targetCell;
    });
}

// ---- The turn

void SnitchMech::ReactOnStability() {
    if (api->GoalMech->TestAllRoundGoalsCompleted()) {  // nothing may take the win away any more
        _isChargedForSnitchesLifting = _isChargedForGeneratorActions = false;
        return;
    }
    if (_isChargedForActions) ChargeActions();
    if (_isChargedForSnitchesLifting) LiftSnitches();
    if (_isChargedForGeneratorActions && api->SystemIsStable()) ProcessGeneratorActions();
}

void SnitchMech::ChargeActions() {
    _isChargedForActions = false;
    for (SnitchTile* snitch : _snitches) snitch->isNeedLifting = true;
    _isChargedForSnitchesLifting |= !_snitches.empty();
    if (_generators.empty()) return;
    for (auto& generator : _generators) generator->isNeedAction = true;
    _isChargedForGeneratorActions = true;
    api->Random().ShuffleList(_shuffledGenerators);
}

// One climbs at a time: the matches that it makes come before the next.
void SnitchMech::LiftSnitches() {
    std::stable_sort(_snitches.begin(), _snitches.end(), [](SnitchTile* left, SnitchTile* right) {
        return GridCell::CompareByRowCol(left->NearestGridCell(), right->NearestGridCell()) < 0;
    });
    for (SnitchTile* snitch : _snitches) {
        // The flag falls before the checks: a snitch that can't climb now has lost its go for this
        // turn, and a later call passes over those already done.
        if (!std::exchange(snitch->isNeedLifting, false)) continue;
        BoardCell* cell = snitch->fixedCell;
        if (!cell || !api->AllowsActivityAtCell(cell)) continue;
        if (IsFinishCell(cell)) return LiftFatalSnitch(snitch);
        if (BoardCell* target = FindLiftTarget(cell)) return LiftSnitch(snitch, target);
    }
    _isChargedForSnitchesLifting = false;
}

// Walks up past cells that are disabled, empty or closed to tiles. From row 5, with row 4 disabled
// and row 3 empty, a tile in row 2 is the target. Another snitch will do as well, except in the
// finish cell, where the two would trade places.
BoardCell* SnitchMech::FindLiftTarget(const BoardCell* fromCell) const {
    for (BoardCell* cell = fromCell->UpCell; cell; cell = cell->UpCell)
        if (cell->IsEnabled() && cell->fixedTile && !(IsSnitch(cell->fixedTile) && IsFinishCell(cell)) &&
            AllowsTilesInCell(cell))
            return cell;
    return nullptr;
}

// Plays the climb on the board as it stands and moves nothing. From row 3, with plain tiles in
// open rows 2, 1 and 0 and the finish in row 0, it gives 3; in the finish cell it gives 0. The
// highest int means that the snitch can't act where it is now.
int SnitchMech::GetEstimatedLiftCountTillFatalLifting(const SnitchTile* snitch) const {
    BoardCell* cell = snitch->fixedCell;
    if (!cell || !api->AllowsActivityAtCell(cell)) return std::numeric_limits<int>::max();
    int count = 0;
    while (cell && !IsFinishCell(cell)) {
        cell = FindLiftTarget(cell);
        count += cell != nullptr;
    }
    return count;
}

void SnitchMech::LiftSnitch(SnitchTile* snitch, BoardCell* toCell) {
    constexpr int LiftTime = 150;
    // The snitch itself keeps both cells and the other tile, because the unfixing parts the tiles
    // from their cells; FinishLift needs all three to complete the swap.
    snitch->fromCell = snitch->fixedCell;
    snitch->toCell = toCell;
    snitch->swapTile = toCell->fixedTile;
    _liftingSnitches.push_back(snitch);
    api->AddCellsLockWithInstability({snitch->fromCell, toCell});
    api->UnfixTileFromCell(snitch);
    api->UnfixTileFromCell(snitch->swapTile);
    if (listener) listener->OnLift(snitch, toCell);
    api->ScheduleAction(LiftTime, [this, snitch] { FinishLift(snitch); });
    api->PraiseMech->OnStopShowPrize();
}

void SnitchMech::FinishLift(SnitchTile* snitch) {
    if (listener) listener->OnLiftFinished(snitch);
    // This and the emptying of the fields below come before the tiles are fixed, since
    // AllowsFixTilesInCell refuses the cells of a snitch that is still lifting.
    std::erase(_liftingSnitches, snitch);
    BoardCell* fromCell = std::exchange(snitch->fromCell, nullptr);
    BoardCell* toCell = std::exchange(snitch->toCell, nullptr);
    Tile* swapTile = std::exchange(snitch->swapTile, nullptr);
    api->FixTileInCell(snitch, toCell);
    api->FixTileInCell(swapTile, fromCell);
    api->RemoveCellsLockWithInstability({fromCell, toCell});
}

// ---- The escape

void SnitchMech::LiftFatalSnitch(SnitchTile* snitch) {
    constexpr int EscapeTime = 1300;
    _isChargedForSnitchesLifting = _isChargedForGeneratorActions = false;
    if (listener) listener->StartFatalSnitchLifting(snitch);
    api->ScheduleActionWithInstability(EscapeTime, [this] { AskPlayer(); });
}

void SnitchMech::AskPlayer() {
    if (api->FinishMech->HasPlayerQuit()) return;
    // Given back in OnSnitchFailAnswered when the answer is no, and at the end of CatchAll when it
    // is yes.
    api->AddInstability();  // until the answer
    _isWaitingForAnswer = true;
    // With no listener there is nobody to ask, so the round is lost at once.
    if (listener)
        listener->OnSnitchFailAnswerStarted();
    else
        OnSnitchFailAnswered(false);
}

bool SnitchMech::OnSnitchFailAnswered(bool continueSelected) {
    // A second answer, or one that wasn't asked for, stops here; otherwise the instability would
    // be taken off twice.
    if (!std::exchange(_isWaitingForAnswer, false)) return false;
    if (listener) listener->OnSnitchFailAnswerFinished();
    if (continueSelected) {
        api->OnAssistActionUsed();
        api->BoostMech->revertTurnBoost.ClearHistory();
        CatchAll();
    } else {
        api->FinishMech->TriggerFinish(FinishMechFinishReason::PlayerLostRoundBySnitch);
        api->RemoveInstability();
    }
    return true;
}

void SnitchMech::CatchAll() {
    constexpr int CatchTime = 1500;
    std::vector<SnitchTile*> active;
    std::vector<float> delays;  // drawn here, so that rounds without a view go on alike
    for (SnitchTile* snitch : _snitches)
        if (snitch->fixedCell && api->AllowsActivityAtCell(snitch->fixedCell)) {
            active.push_back(snitch);
            delays.push_back(api->Random().GetFloat(0.1f, 0.3f));
        }
    if (listener) listener->ShowGlove(active, delays);
    // Works on a list of its own, because each kill takes its snitch out of _snitches.
    api->ScheduleAction(CatchTime, [this, active = std::move(active)] {
        for (SnitchTile* snitch : active) BlowSnitch(snitch, true);
        if (listener) listener->HideGlove();
        api->RemoveInstability();
    });
}

void SnitchMech::ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                                   bool& hitCausedNewCellHits) {
    hitCausedNewCellHits = false;
    hitCausedChanges = hit->type == Hit::Type::Strong;
    if (hitCausedChanges && !testMode) BlowSnitch(static_cast<SnitchTile*>(tile), false);
}

void SnitchMech::BlowSnitch(SnitchTile* snitch, bool globalDestroyMode) {
    if (snitch->fixedCell) api->AddTemporaryCellLockWithInstability(snitch->fixedCell, M3::DEFAULT_TILE_BLOW_TIME);
    _goal.CountForScore();
    // True while the goal calls run, so that code reached from them can tell the big catch from a
    // single blow; down again before the kill.
    isGlobalDestroyInProgress = globalDestroyMode;
    api->GoalMech->TryIncrementGoalCountForTile(this, snitch, 0);
    // A blow by a hit isn't silent, so SimpleTileMech counts the colour itself when it hears of
    // the kill; a call here would count it twice.
    if (globalDestroyMode)
        api->SimpleTileMech->OnBeforeTileKill(snitch, false);  // its colour counts, though it dies silently
    isGlobalDestroyInProgress = false;
    api->KillTile(snitch, globalDestroyMode);
}

void SnitchMech::OnBeforeTileKill(Tile* tileToKill, bool) {
    if (std::erase(_snitches, tileToKill) > 0) _onBoardTileCountBalance.Decrement();
}

// ---- Generators: those that are ready first, then the others in random order

void SnitchMech::ProcessGeneratorActions() {
    std::vector<SnitchGenerator*> generators;
    for (auto& generator : _generators) generators.push_back(generator.get());
    // A generator made ready in the second pass has used up its action, so its snitch comes after
    // the next charge at the earliest.
    if (MakeGeneratorActions(generators, true) && MakeGeneratorActions(_shuffledGenerators, false))
        _isChargedForGeneratorActions = false;
}

// False if one has set something off: the others wait for the next rest.
bool SnitchMech::MakeGeneratorActions(const std::vector<SnitchGenerator*>& generators, bool preparedOnes) {
    for (SnitchGenerator* generator : generators) {
        if (!generator->isNeedAction || (preparedOnes && !generator->isPrepared)) continue;
        // Down before the action, so that after a break the next call goes on with those that are
        // left.
        generator->isNeedAction = false;
        if (!api->AllowsActivityAtCell(generator->cell)) continue;
        generator->isPrepared ? TrySpawnSnitchFromGenerator(*generator) : TryPrepareGenerator(*generator);
        if (!api->SystemIsStable()) return false;
    }
    return true;
}

void SnitchMech::TryPrepareGenerator(SnitchGenerator& generator) {
    constexpr int PrepareTime = 500;
    // Ready generators are already counted here. With 3 allowed on the board, 2 there and 1 ready,
    // the ratio is 1 and no other gets ready; that is why a spawn doesn't check the limits again.
    if (_totalTileCountBalance.NormalRatio() >= 1 || _onBoardTileCountBalance.NormalRatio() >= 1) return;
    if (!api->Random().GetBool(_generationProbability)) return;
    generator.isPrepared = true;
    CountSnitches(1);
    // Does nothing but keep the board unstable for a while, which also ends the loop in
    // MakeGeneratorActions.
    api->ScheduleActionWithInstability(PrepareTime, [] {});
    if (listener) listener->OnSnitchGeneratorPrepared(generator);
}

// Starts at the generator's own cell and goes up past cells that are disabled, closed or held by a
// snitch. An empty cell will do.
BoardCell* SnitchMech::FindSpawnCell(const SnitchGenerator& generator) const {
    for (BoardCell* cell = generator.cell; cell; cell = cell->UpCell)
        if (cell->IsEnabled() && !IsSnitch(cell->fixedTile) && AllowsTilesInCell(cell) &&
            std::all_of(_snitchSpawnAffectMechs.begin(), _snitchSpawnAffectMechs.end(),
                        [cell](auto* mech) { return mech->AllowsSnitchSpawn(cell); }))
            return cell;
    return nullptr;
}

void SnitchMech::TrySpawnSnitchFromGenerator(SnitchGenerator& generator) {
    constexpr int SpawnTime = 500;
    BoardCell* cell = FindSpawnCell(generator);
    if (!cell) return;  // it stays ready
    api->AddTemporaryCellLockWithInstability(cell, SpawnTime);
    // The new snitch takes over the colour of the tile that it replaces. In an empty cell, or over
    // a tile that has no colour, it is drawn at random from those that can be generated.
    int colorId = 0;
    if (Tile* replaced = cell->fixedTile) {
        if (replaced->isColorType) colorId = replaced->ColorId;
        api->KillTile(replaced, true, true);
    }
    if (colorId == 0) colorId = api->Random().ChooseFromList(api->GeneratorMech->generatableColorIds);
    generator.isPrepared = false;  // the place that it had kept is the new snitch's
    SnitchTile* snitch = CreateTile(colorId);
    _snitches.push_back(snitch);
    snitch->Move(cell->Pos());
    api->AddTileOnBoard(snitch);
    if (listener) listener->OnSnitchSpawnFromGenerator(snitch, generator);
    api->FixTileInCell(snitch, cell);
}

// ---- Undo

struct SnitchMech::StateData : MechState {
    // Tiles are kept as ids, which the helper turns back into tiles on loading; the generators are
    // made once in Load and stay, so plain pointers do for them.
    List<int> snitchTileIds;
    CountRelationStateData onBoardTileCountBalance, totalTileCountBalance;
    List<SnitchGenerator*> preparedGenerators;
};

std::unique_ptr<MechState> SnitchMech::SaveState(ISaveStateHelper& helper) {
    auto state = std::make_unique<StateData>();
    for (SnitchTile* snitch : _snitches) state->snitchTileIds.push_back(helper.SaveTileRef(snitch));
    state->onBoardTileCountBalance = helper.SaveCountRelation(_onBoardTileCountBalance);
    state->totalTileCountBalance = helper.SaveCountRelation(_totalTileCountBalance);
    for (auto& generator : _generators)
        if (generator->isPrepared) state->preparedGenerators.push_back(generator.get());
    return state;
}

// Must run before LoadState, which only adds snitches and only sets isPrepared to true: without
// this call the present ones would stay beside the restored ones.
void SnitchMech::ClearState(IClearStateHelper& helper) {
    for (SnitchTile* snitch : _snitches) helper.ClearTileRef(snitch);
    _snitches.clear();
    for (auto& generator : _generators) generator->isPrepared = false;
}

void SnitchMech::LoadState(const MechState& state, ILoadStateHelper& helper) {
    const auto& saved = static_cast<const StateData&>(state);
    for (int id : saved.snitchTileIds) _snitches.push_back(dynamic_cast<SnitchTile*>(helper.LoadTileRef(id)));
    helper.LoadCountRelation(_onBoardTileCountBalance, saved.onBoardTileCountBalance);
    helper.LoadCountRelation(_totalTileCountBalance, saved.totalTileCountBalance);
    for (SnitchGenerator* generator : saved.preparedGenerators) generator->isPrepared = true;
}

}  // namespace match3
