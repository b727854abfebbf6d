/*
 * Loads owls, works out how many more must come for the goals, and hands them out during play.
 * Load places the owls of the level, TryPostLoad gathers the goal colours for painting, and Start
 * subtracts the owls already present from the goals and shuffles the rest into a supply. Generated
 * owls draw from that supply, and strong hits count owls towards the goals and remove them. The
 * supply, the rhythm and the balance on the board are saved for undo.
 */
#include "match3/mechs/owl/OwlMech.h"

#include "match3/core/LevelImporter.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/M3Pool.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/hit/Hit.h"

namespace match3 {

namespace {

struct OwlBlock {
    int ver = 0;
    std::vector<LevelTileEntry> owls;
    int maxOnBoard = 0;
    FIELDS(ver, owls, maxOnBoard)
    void Import(OwlLevelMech& data, const BlockArea& area) const {
        // Block version 1 marks a classic level, which switches on the rhythm and drops the limit
        // in Load.
        data.IsClassic = ver == 1;
        for (const LevelTileEntry& owl : owls) data.Owls.push_back({area.Cell(owl.p), area.Color(owl.c)});
        data.MaxOwlsOnBoard = maxOnBoard;
    }
};

struct OwlBlockV1 : OwlBlock {
    struct Goal {
        int cnt = 0, clr = 0;
        FIELDS(cnt, clr)
    };
    std::vector<Goal> goals;
    FIELDS_AFTER(OwlBlock, goals)
    std::vector<LegacyGoal> LegacyGoals() const {
        std::vector<LegacyGoal> all;
        for (const Goal& goal : goals) {
            // Colour 0 counts owls of all colours. With owls of colours 2, 2 and 5, a goal of 2
            // for colour 2 matches the count and sets the flag; a goal of 5 for colour 0 finds 3
            // and does not.
            const auto count =
                std::count_if(owls.begin(), owls.end(), [&](auto& owl) { return goal.clr == 0 || owl.c == goal.clr; });
            all.push_back({goal.cnt, goal.clr, goal.cnt == count});
        }
        return all;
    }
};

class OwlTile : public Tile {};

constexpr int MAX_TURNS_BEFORE_LEGACY_GENERATION = 4;

}  // namespace

std::vector<BlockVersion> OwlBlocks() {
    return {{1, BlockImporterOf<OwlBlockV1, OwlLevelMech>::Create},
            {6, BlockImporterOf<OwlBlock, OwlLevelMech>::Create}};
}

Tile* OwlMech::CreateTile(std::optional<int> colorId) {
    // The pool is static: it is made on the first call and shared by all instances of the mech.
    static M3Pool<OwlTile> pool(100);
    // An owl without a colour in the file is created as uncoloured, with 0 as a filler, and gets
    // its colour from the painter mech while the level loads.
    return api->CreateTile<OwlTile>(this, &pool, true, colorId.has_value(), colorId.value_or(0));
}

// ---- Loading

void OwlMech::Load(BaseLevel* level) {
    const auto* data = level->GetMech<OwlLevelMech>();
    if (data->IsClassic) _rhythm.Start(api, MAX_TURNS_BEFORE_LEGACY_GENERATION);
    // A limit of 0 means none, so classic levels ignore the number in the file.
    _onBoardTileCountBalance.LoadLimit(data->IsClassic ? 0 : data->MaxOwlsOnBoard);
    for (const LevelTile& owl : data->Owls) {
        Tile* tile = CreateTile(owl.ColorId);
        _startTiles.push_back(tile);
        api->LoadTileInCell(tile, owl.Pos);
        _onBoardTileCountBalance.Increment();
    }
}

int OwlMech::TryPostLoad(BaseLevel*) {
    // The painter waits until the other mechs are through this step, so the list is complete when
    // it asks for the allowed colours. SubId 0 stands for any colour and adds none.
    for (const Goal* goal : api->GoalMech->EnumerateGoalsOfProvider(this)) {
        if (goal->SubId == 0) continue;
        if (!M3::FindColorById(goal->SubId)) throw M3Exception(this, fmt::format("there is no colour {}", goal->SubId));
        _goalColorIds.push_back(goal->SubId);
    }
    return LoadingResult::OK;
}

void OwlMech::Start() {
    auto addAny = [this](const Goal& goal) {
        // For a goal of 10 with 4 owls on the board at the start, 6 are still to come.
        _colorsToCome.AddAny(api, goal.Progress.TotalCount() - static_cast<int>(_startTiles.size()));
    };
    if (const Goal* goal = _goal.Find()) {
        addAny(*goal);
    } else {
        for (const Goal* colorGoal : api->GoalMech->EnumerateGoalsOfProvider(this)) {
            if (colorGoal->SubId == 0) {  // a special goal may be for owls of any colour, too
                addAny(*colorGoal);
                continue;
            }
            // Here just the owls of the goal's own colour are subtracted, so the tiles must have
            // their final colours by now.
            const auto present = std::count_if(_startTiles.begin(), _startTiles.end(),
                                               [=](Tile* tile) { return tile->ColorId == colorGoal->SubId; });
            _colorsToCome.Add(colorGoal->SubId, colorGoal->Progress.TotalCount() - static_cast<int>(present));
        }
    }
    _colorsToCome.Shuffle(api);
    // The tiles may be killed once play begins, so the pointers are dropped as soon as they are
    // counted.
    _startTiles.clear();
}

std::vector<int> OwlMech::GetPainterAllowedColorIds() {
    // Without goals for particular colours, owls may have any colour that the generators use.
    return _goalColorIds.empty() ? api->GeneratorMech->generatableColorIds : _goalColorIds;
}

// ---- Play

void OwlMech::ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                                bool& hitCausedNewCellHits) {
    hitCausedNewCellHits = false;
    hitCausedChanges = hit->type == Hit::Type::Strong;
    // A test learns whether the hit would work, but nothing is counted or killed.
    if (!hitCausedChanges || testMode) return;
    if (tile->fixedCell) api->AddTemporaryCellLockWithInstability(tile->fixedCell, M3::DEFAULT_TILE_BLOW_TIME);
    // Read before counting, so that the owl that completes the last goal is not scored as one
    // beyond the goals; the next one is.
    const bool wereComplete = api->GoalMech->TestAllGoalsOfProviderComplete(this);
    api->GoalMech->TryIncrementGoalCountForTile(this, tile, tile->ColorId);
    // One owl counts both for its colour and for a goal of any colour. The tile is killed last, as
    // the steps before still read its colour and cell.
    api->GoalMech->TryIncrementGoalCountForTile(this, tile, 0);
    if (wereComplete) api->ScoreMech->IncrementNoGoalCount();
    api->KillTile(tile, false);
}

bool OwlMech::TestTileIsGoalTarget(const Tile* tile) { return IsOwn(tile) && _goal.IsOpen(tile->ColorId); }

Tile* OwlMech::GenerateTile() {
    // A generator's fixed first tiles may be more than the goals need.
    return CreateTile(_colorsToCome.IsEmpty() ? api->Random().ChooseFromList(GetPainterAllowedColorIds())
                                              : _colorsToCome.Take());
}

Tile* OwlMech::TryGenerateTileInLegacyMode() {
    // A new pause is drawn only when an owl really comes. An empty supply ends the method early,
    // so the random choice in GenerateTile is not reached from here.
    if (!_rhythm.IsDue() || !IsGenerationEnabled()) return nullptr;
    _rhythm.DrawPause(api);
    return GenerateTile();
}

// ---- Undo

struct OwlMech::StateData : MechState {
    // Start tiles are not saved, as Start has emptied their list, nor are the goal colours, which
    // stay fixed after loading. Loading overwrites each field kept here, which is why ClearState
    // has nothing to do.
    ColorSupply colorsToCome;
    GenerationRhythm rhythm;
    CountRelationStateData onBoardTileCountBalance;
};

std::unique_ptr<MechState> OwlMech::SaveState(ISaveStateHelper& helper) {
    auto state = std::make_unique<StateData>();
    state->colorsToCome = _colorsToCome;
    state->rhythm = _rhythm;
    state->onBoardTileCountBalance = helper.SaveCountRelation(_onBoardTileCountBalance);
    return state;
}

void OwlMech::LoadState(const MechState& state, ILoadStateHelper& helper) {
    const auto& saved = static_cast<const StateData&>(state);
    _colorsToCome = saved.colorsToCome;
    _rhythm = saved.rhythm;
    helper.LoadCountRelation(_onBoardTileCountBalance, saved.onBoardTileCountBalance);
}

}  // namespace match3
