/*
 * Runs the timer bombs: it brings them in, counts them down and ends or continues the round when
 * one runs out. A turn only sets a charge, which the next rest of the board spends on one
 * countdown; a timer that gets to 0 leads, after a delay, to a question that
 * OnTimerBombFailAnswered settles. New bombs come by weight or in a rhythm, and take their colours
 * from the supply that Start prepares for the goal. The undo methods rebuild the list of bombs
 * along with that supply and rhythm.
 */
#include "match3/mechs/timerbomb/TimerBombMech.h"

#include "match3/core/LevelImporter.h"
#include "match3/core/M3Pool.h"
#include "match3/mechs/boost/BoostMech.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/praise/PraiseMech.h"

namespace match3 {

namespace {

struct TimerBombBlock {
    struct Bomb {
        int p = 0, c = 0, t = 0;
        FIELDS(p, c, t)
    };
    struct Generation {
        int on = 0, timer = 0, maxTurns = 0;
        FIELDS(on, timer, maxTurns)
    };
    int ver = 0;
    std::vector<Bomb> bombs;
    int maxOnBoard = 0;
    Generation gen;
    FIELDS(ver, bombs, maxOnBoard, gen)
    void Import(TimerBombLevelMech& data, const BlockArea& area) const {
        // Load picks the way of generation by this: a rhythm for classic levels, weights for the
        // others.
        data.IsClassic = ver == 1;
        for (const Bomb& bomb : bombs) data.Bombs.push_back({area.Cell(bomb.p), area.Color(bomb.c), bomb.t});
        data.MaxBombsOnBoard = maxOnBoard;
        data.DefaultTimer = gen.timer;
        data.GenerationIsEnabled = gen.on == 1;
        data.MaxTurnsBeforeLegacyGeneration = gen.maxTurns;
    }
};

struct TimerBombBlockV6 : TimerBombBlock {  // the switch counts in old levels only
    void Import(TimerBombLevelMech& data, const BlockArea& area) const {
        TimerBombBlock::Import(data, area);
        // Forces generation on unless the level is classic: ver 2 with on 0 gives true, ver 1 with
        // on 0 stays false.
        data.GenerationIsEnabled |= !data.IsClassic;
    }
};

struct TimerBombBlockV1 : TimerBombBlockV6 {
    LegacyGoalSwitch goal;
    FIELDS_AFTER(TimerBombBlockV6, goal)
    std::vector<LegacyGoal> LegacyGoals() const { return goal.Goals(bombs.size()); }
};

// Adds what the base state lacks, so that a restored bomb keeps its countdown and its pending
// exemption.
struct TimerBombTileStateData : TileStateData {
    explicit TimerBombTileStateData(const TimerBombTile& tile)
        : TileStateData(tile), timer(tile.timer), skipTimerOnce(tile.skipTimerOnce) {}
    int timer;
    bool skipTimerOnce;
};

}  // namespace

std::vector<BlockVersion> TimerBombBlocks() {
    return {{1, BlockImporterOf<TimerBombBlockV1, TimerBombLevelMech>::Create},
            {6, BlockImporterOf<TimerBombBlockV6, TimerBombLevelMech>::Create},
            {7, BlockImporterOf<TimerBombBlock, TimerBombLevelMech>::Create}};
}

TimerBombTile* TimerBombMech::CreateTile(std::optional<int> colorId, int timer, bool skipTimerOnce) {
    // One pool for all instances of the mech, as the variable is static.
    static M3Pool<TimerBombTile> pool(100);
    // Without a colour the tile is made as uncoloured, and the 0 is a mere filler.
    auto* tile = api->CreateTile<TimerBombTile>(this, &pool, true, colorId.has_value(), colorId.value_or(0));
    // A timer of -3 becomes 0; such a bomb runs out at its first countdown, since anything below 1
    // after the decrement is over.
    tile->timer = std::max(timer, 0);
    tile->skipTimerOnce = skipTimerOnce;
    return tile;
}

void TimerBombMech::Load(BaseLevel* level) {
    const auto* data = level->GetMech<TimerBombLevelMech>();
    _defaultBombTimer = data->DefaultTimer;
    // At most one way of generation is on: this flag needs a level that isn't classic, the rhythm
    // below needs one that is.
    _modernGenerationEnabled = data->GenerationIsEnabled && !data->IsClassic;
    if (data->GenerationIsEnabled && data->IsClassic)
        _rhythm.Start(api, std::max(1, data->MaxTurnsBeforeLegacyGeneration));
    _onBoardTileCountBalance.LoadLimit(data->MaxBombsOnBoard);
    for (const auto& bomb : data->Bombs) {
        TimerBombTile* tile = CreateTile(bomb.ColorId, bomb.Timer, false);
        _tiles.push_back(tile);
        api->LoadTileInCell(tile, bomb.Pos);
        // Bombs placed by the level take up room under the limit as well.
        _onBoardTileCountBalance.Increment();
    }
}

void TimerBombMech::Start() {
    // Bombs on the board already serve the goal, so only the rest is ordered: a total of 10 with 4
    // placed asks for 6. This needs the list that Load has filled.
    if (const Goal* goal = _goal.Find())
        _colorsToCome.AddAny(api, goal->Progress.TotalCount() - static_cast<int>(_tiles.size()));
    _colorsToCome.Shuffle(api);
}

// ---- The timers

void TimerBombMech::ReactOnTurn() {
    _rhythm.ReactOnTurn();
    // The timers wait for the rest, so a bomb that this turn destroys is gone before they run. Two
    // turns before one rest would still cost a single countdown.
    _isChargedForBombTimersDecrement = true;
}

void TimerBombMech::ReactOnStability() {
    if (!_isChargedForBombTimersDecrement || api->GoalMech->TestAllRoundGoalsCompleted()) return;
    _isChargedForBombTimersDecrement = false;
    DecrementBombTimers();
}

void TimerBombMech::DecrementBombTimers() {
    constexpr int ExplosionDelay = 800;
    if (_tiles.empty()) return;
    bool isTimeOver = false;
    for (TimerBombTile* bomb : _tiles) {
        // Reads and clears the mark at once: a new bomb with timer 5 still has 5 after this
        // countdown and 4 after the next. The mark is used up even if the bomb's cell is blocked.
        if (std::exchange(bomb->skipTimerOnce, false)) continue;
        if (bomb->fixedCell && !api->AllowsActivityAtCell(bomb->fixedCell)) continue;
        // The loop goes on after a bomb has run out, as the others must lose their turn too. A
        // timer of 1 becomes 0 and is over.
        isTimeOver |= --bomb->timer < 1;
    }
    if (listener) listener->OnBombTimersChanged();
    api->PraiseMech->OnStopShowPrize();
    // However many bombs ran out together, the question is asked once.
    if (isTimeOver) api->ScheduleActionWithInstability(ExplosionDelay, [this] { OnTimeIsOver(); });
}

void TimerBombMech::OnTimeIsOver() {
    if (api->FinishMech->HasPlayerQuit()) return;
    api->AddInstability();  // until the answer
    // Set before the listener is called, since the answer may come from within that call, as it
    // does below when there is no listener.
    _isWaitingForAnswer = true;
    if (listener)
        listener->OnTimerBombFailAnswerStarted();
    else
        OnTimerBombFailAnswered(false);
}

bool TimerBombMech::OnTimerBombFailAnswered(bool continueSelected) {
    // Only the first answer counts. A second one would release the instability of OnTimeIsOver
    // twice.
    if (!std::exchange(_isWaitingForAnswer, false)) return false;
    if (listener) listener->OnTimerBombFailAnswerFinished();
    if (continueSelected) {
        api->OnAssistActionUsed();
        api->BoostMech->revertTurnBoost.ClearHistory();
        // All bombs get the default time, also those that had turns left.
        for (TimerBombTile* bomb : _tiles) bomb->timer = _defaultBombTimer;
        if (listener) listener->OnBombTimersChanged();
    } else {
        api->FinishMech->TriggerFinish(FinishMechFinishReason::PlayerLostRoundByTimerBomb);
    }
    api->RemoveInstability();
    return true;
}

void TimerBombMech::SetBombTimersForDebug(int count) {
    // One more than asked, because the countdown follows at once: for 3 the timers are set to 4
    // and drop to 3. Bombs that the countdown skips keep the 4.
    for (TimerBombTile* bomb : _tiles) bomb->timer = count + 1;
    DecrementBombTimers();
}

void TimerBombMech::ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                                      bool& hitCausedNewCellHits) {
    hitCausedNewCellHits = false;
    // Hits of other types leave the bomb as it is.
    hitCausedChanges = hit->type == Hit::Type::Strong;
    if (!hitCausedChanges || testMode) return;
    if (tile->fixedCell) api->AddTemporaryCellLockWithInstability(tile->fixedCell, M3::DEFAULT_TILE_BLOW_TIME);
    _goal.CountForScore();
    // Counted before the kill, while the tile is still intact.
    api->GoalMech->TryIncrementGoalCountForTile(this, tile, 0);
    api->KillTile(tile, false);
}

void TimerBombMech::OnBoardTileRemoved(Tile* removedTile) {
    TileElementMech::OnBoardTileRemoved(removedTile);
    // The list holds bare pointers, so a removed bomb has to leave it here, or the next countdown
    // would reach a tile that is gone.
    std::erase(_tiles, removedTile);
}

// ---- Supply

Tile* TimerBombMech::GenerateTile() {
    // Colours ordered for the goal come first. The random choice serves levels without a bomb
    // goal; with one, HasNextTile turns false as soon as the supply is empty.
    const int colorId = _colorsToCome.IsEmpty() ? api->Random().ChooseFromList(api->GeneratorMech->generatableColorIds)
                                                : _colorsToCome.Take();
    _tiles.push_back(CreateTile(colorId, _defaultBombTimer, true));
    return _tiles.back();
}

Tile* TimerBombMech::TryGenerateTileInLegacyMode() {
    // The pause is drawn anew only when a bomb really comes, so a refusal doesn't restart the
    // rhythm.
    if (!_rhythm.IsDue() || !HasNextTile()) return nullptr;
    _rhythm.DrawPause(api);
    return GenerateTile();
}

// ---- Undo

std::unique_ptr<TileStateData> TimerBombMech::SaveTileState(Tile* tile) {
    return std::make_unique<TimerBombTileStateData>(dynamic_cast<TimerBombTile&>(*tile));
}
Tile* TimerBombMech::CreateTileFromState(const TileStateData& stateData) {
    const auto& saved = dynamic_cast<const TimerBombTileStateData&>(stateData);
    // The tile isn't listed here; LoadState adds it to the bombs by its saved id.
    return CreateTile(saved.colorId, saved.timer, saved.skipTimerOnce);
}

struct TimerBombMech::StateData : MechState {
    List<int> tileIds;
    ColorSupply colorsToCome;
    GenerationRhythm rhythm;
    CountRelationStateData onBoardTileCountBalance;
};

std::unique_ptr<MechState> TimerBombMech::SaveState(ISaveStateHelper& helper) {
    auto state = std::make_unique<StateData>();
    for (TimerBombTile* bomb : _tiles) state->tileIds.push_back(helper.SaveTileRef(bomb));
    state->colorsToCome = _colorsToCome;
    state->rhythm = _rhythm;
    state->onBoardTileCountBalance = helper.SaveCountRelation(_onBoardTileCountBalance);
    return state;
}

// Has to come before LoadState, which only appends to the list.
void TimerBombMech::ClearState(IClearStateHelper& helper) {
    for (TimerBombTile* bomb : _tiles) helper.ClearTileRef(bomb);
    _tiles.clear();
}

void TimerBombMech::LoadState(const MechState& state, ILoadStateHelper& helper) {
    const auto& saved = static_cast<const StateData&>(state);
    for (int id : saved.tileIds) _tiles.push_back(dynamic_cast<TimerBombTile*>(helper.LoadTileRef(id)));
    _colorsToCome = saved.colorsToCome;
    _rhythm = saved.rhythm;
    helper.LoadCountRelation(_onBoardTileCountBalance, saved.onBoardTileCountBalance);
}

}  // namespace match3
