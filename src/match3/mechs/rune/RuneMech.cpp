/*
 * Makes runes, at loading and in classic levels also in a rhythm, and collects those that rest on
 * a receiver. GenerateTile counts each new rune towards a total that TryPostLoad derives from the
 * goal and the runes placed; reaching it ends generation. TryMoveOutRune does the collecting and
 * is tried at the start, when a tile settles and when a cell's hold on its tile may have changed.
 * The counts and the rhythm are saved for undo.
 */
#include "match3/mechs/rune/RuneMech.h"

#include <stdexcept>

#include "match3/core/LevelImporter.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/M3Pool.h"

namespace match3 {

namespace {

struct RuneBlock {
    int ver = 0;
    std::vector<int> tiles, receivers;
    int maxOnBoard = 0;
    FIELDS(ver, tiles, receivers, maxOnBoard)
    void Import(RuneLevelMech& data, const BlockArea& area) const {
        // The block's own ver field decides this, not the version under which the importer is
        // registered.
        data.IsClassic = ver == 1;
        data.RunePoses = area.Cells(tiles);
        data.ReceiverPoses = area.Cells(receivers);
        data.MaxRunesOnBoard = maxOnBoard;
    }
};

struct RuneBlockV1 : RuneBlock {
    int goalCount = 0;
    FIELDS_AFTER(RuneBlock, goalCount)
    std::vector<LegacyGoal> LegacyGoals() const {
        if (goalCount == 0) return {};
        // The last value is true if the goal equals the number of runes placed, as with 4 tiles
        // and a goal of 4.
        return {{goalCount, 0, goalCount == static_cast<int>(tiles.size())}};
    }
};

class RuneTile : public Tile {};

constexpr int RunePause = 4;  // the most turns between two that come in the rhythm

}  // namespace

std::vector<BlockVersion> RuneBlocks() {
    return {{1, BlockImporterOf<RuneBlockV1, RuneLevelMech>::Create},
            {6, BlockImporterOf<RuneBlock, RuneLevelMech>::Create}};
}

Tile* RuneMech::CreateTile() {
    static M3Pool<RuneTile> pool(10);
    return api->CreateTile<RuneTile>(this, &pool, false, false, 0);
}

void RuneMech::Load(BaseLevel* level) {
    const auto* data = level->GetMech<RuneLevelMech>();
    if (data->IsClassic) _rhythm.Start(api, RunePause);
    _onBoardTileCountBalance.LoadLimit(data->MaxRunesOnBoard);
    for (const GridCell& pos : data->ReceiverPoses) _receiverCells.push_back(api->GetBoardCell(pos));
    for (const GridCell& pos : data->RunePoses) {
        api->LoadTileInCell(GenerateTile(), pos);
        _onBoardTileCountBalance.Increment();
    }
}

int RuneMech::TryPostLoad(BaseLevel*) {
    // The larger number is passed on: with 3 runes placed, a goal of 5 gives 5 and a goal of 2
    // gives 3.
    const Goal* goal = _goal.Find();
    _tileCreationProgress.ShiftTotalCount(
        std::max(_tileCreationProgress.CurrentCount(), goal ? goal->Progress.TotalCount() : 0));
    return LoadingResult::OK;
}

void RuneMech::Start() {
    for (BoardCell* cell : _receiverCells) TryMoveOutRune(cell);
}

bool RuneMech::IsReceiver(const BoardCell* cell) const {
    return std::find(_receiverCells.begin(), _receiverCells.end(), cell) != _receiverCells.end();
}

void RuneMech::TryMoveOutRune(BoardCell* receiverCell) {
    // A rune whose cell does not let it go stays; ReactOnUnfixTileFromCellAffected tries it again.
    if (!HoldsOwnTile(receiverCell) || !IsReceiver(receiverCell) || !api->AllowsUnfixTileFromCell(receiverCell)) return;
    Tile* rune = receiverCell->fixedTile;
    // The goal is credited before the kill, as the goal mech is given the tile itself.
    _goal.CountForScore();
    api->GoalMech->TryIncrementGoalCountForTile(this, rune, 0);
    api->KillTile(rune, false);
}

Tile* RuneMech::GenerateTile() {
    _tileCreationProgress.Increment();
    return CreateTile();
}

Tile* RuneMech::TryGenerateTileInLegacyMode() {
    if (!_rhythm.IsDue() || !IsGenerationEnabled()) return nullptr;
    // A new pause is drawn only along with a rune, not when the total has stopped generation.
    _rhythm.DrawPause(api);
    return GenerateTile();
}

void RuneMech::OnBoardTileRemoved(Tile* removedTile) {
    TileElementMech::OnBoardTileRemoved(removedTile);
    // A negative count means that more runes have left the board than were counted in.
    if (_onBoardTileCountBalance.CurrentCount() < 0) throw std::logic_error("Нарушен учет тайлов рун на доске!");
}

// ---- Undo

struct RuneMech::StateData : MechState {
    CountRelationStateData tileCreationProgress, onBoardTileCountBalance;
    GenerationRhythm rhythm;
};

std::unique_ptr<MechState> RuneMech::SaveState(ISaveStateHelper& helper) {
    auto state = std::make_unique<StateData>();
    state->tileCreationProgress = helper.SaveCountRelation(_tileCreationProgress);
    state->onBoardTileCountBalance = helper.SaveCountRelation(_onBoardTileCountBalance);
    state->rhythm = _rhythm;
    return state;
}

void RuneMech::LoadState(const MechState& state, ILoadStateHelper& helper) {
    // The cast is unchecked: the state must come from this class's SaveState.
    const auto& saved = static_cast<const StateData&>(state);
    helper.LoadCountRelation(_tileCreationProgress, saved.tileCreationProgress);
    helper.LoadCountRelation(_onBoardTileCountBalance, saved.onBoardTileCountBalance);
    _rhythm = saved.rhythm;
}

}  // namespace match3
