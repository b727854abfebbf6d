/*
 * Wraps plain tiles in bubbles, at the level's start and by chance as new tiles appear, and lets
 * the bubbles take the hits. Load only keeps the settings; TryPostLoad places the first bubbles
 * once the simple tiles are ready. Both ways of wrapping meet in AddBubble, and both hits and
 * kills end in Burst, so the map of levels and the count on the board change together. Undo stores
 * that map and both counters.
 */
#include "match3/mechs/bubble/BubbleMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/MechApiStateData.h"
#include "match3/core/MechId.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/simpletile/SimpleTileMech.h"

namespace match3 {

namespace {

// The defaults mean no bubbles: at level 0 none is placed and none comes by chance.
struct BubbleBlock {
    int lvl = 0;
    std::vector<int> bubbles;
    int maxOnBoard = 0;
    float genProb = 0;
    FIELDS(lvl, bubbles, maxOnBoard, genProb)
    void Import(BubbleLevelMech& data, const BlockArea& area) const {
        data.BubbleLevel = lvl;
        data.BubblePoses = area.Cells(bubbles);
        data.MaxBubblesOnBoard = maxOnBoard;
        data.GenerationProbability = genProb;
    }
};

struct BubbleBlockV1 : BubbleBlock {
    int goalCount = 0;
    FIELDS_AFTER(BubbleBlock, goalCount)
    std::vector<LegacyGoal> LegacyGoals() const {
        if (goalCount <= 0) return {};
        // The last value tells whether the goal equals the number of placed bubbles: with 12
        // placed, a goal of 12 gives true and a goal of 20 gives false.
        return {{goalCount, 0, goalCount == static_cast<int>(bubbles.size())}};
    }
};

}  // namespace

std::vector<BlockVersion> BubbleBlocks() {
    return {{1, BlockImporterOf<BubbleBlockV1, BubbleLevelMech>::Create},
            {6, BlockImporterOf<BubbleBlock, BubbleLevelMech>::Create}};
}

void BubbleMech::Load(BaseLevel* level) {
    const auto* data = level->GetMech<BubbleLevelMech>();
    _initialBubbleLevel = data->BubbleLevel;
    _bubblePoses = data->BubblePoses;
    _generationProbability = data->GenerationProbability;
    _onBoardBubbleCountBalance.LoadLimit(data->MaxBubblesOnBoard);
}

int BubbleMech::TryPostLoad(BaseLevel*) {
    if (!api->SimpleTileMech->isPostLoaded) return LoadingResult::NOT_READY;  // its tiles are to be wrapped
    const Goal* goal = _goal.Find();
    // This comes before the early return and before the first AddBubble, so the limit is in place
    // when the starting bubbles are counted.
    _bubbleCreationProgress.LoadLimit(goal ? goal->Progress.TotalCount() : 0);
    if (_initialBubbleLevel <= 0) return LoadingResult::OK;
    for (const GridCell& pos : _bubblePoses) {
        BoardCell* cell = api->GetBoardCell(pos);
        // An empty cell first gets a simple tile to wrap. A cell that holds another mech's tile
        // keeps it and gets no bubble.
        if (!cell->fixedTile) api->LoadTileInCell(api->SimpleTileMech->CreateTile(false, 0), pos);
        if (cell->fixedTile->ParentMech->Id() == MechId::SIMPLE_TILE) AddBubble(cell->fixedTile);
    }
    return LoadingResult::OK;
}

bool BubbleMech::HoldsBubble(const BoardCell* cell) const {
    return cell->fixedTile && _bubbleLevelsByTile.contains(cell->fixedTile);
}

void BubbleMech::AddBubble(Tile* tile) {
    // A tile that is wrapped already keeps its level, and neither counter moves twice for it.
    if (_bubbleLevelsByTile.contains(tile)) return;
    _bubbleLevelsByTile[tile] = _initialBubbleLevel;
    _bubbleCreationProgress.Increment();
    _onBoardBubbleCountBalance.Increment();
}

void BubbleMech::OnTileCreated(Tile* createdTile) {
    const bool mayWrap = _generationProbability > 0 && _initialBubbleLevel > 0 && createdTile->isColorType &&
                         createdTile->ParentMech->Id() == MechId::SIMPLE_TILE &&
                         _bubbleCreationProgress.NormalRatio() < 1 && _onBoardBubbleCountBalance.NormalRatio() < 1;
    // The draw comes last, so a tile that can't be wrapped uses up no random number.
    if (mayWrap && api->Random().GetBool(_generationProbability)) AddBubble(createdTile);
}

void BubbleMech::ReactOnAnyTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitStopped,
                                   bool& hitCausedChanges) {
    // Points into the map, so the decrement below changes the stored level itself.
    int* level = _bubbleLevelsByTile.Get(tile);
    hitStopped = level != nullptr;
    // A weak hit is stopped by the bubble too, but leaves it as it was.
    hitCausedChanges = hitStopped && hit->type == Hit::Type::Strong;
    if (!hitCausedChanges || testMode) return;
    api->AddInstability();  // at rest the board is asked anew
    // From level 2, the first strong hit leaves 1 and reports it; the second finds 1 and bursts
    // the bubble. The tile survives both.
    if (*level > 1) {
        --*level;
        if (listener) listener->OnBubbleLevelChanged(tile, *level);
    } else {
        Burst(tile);
    }
    api->MatchMech->ScheduleToCheckAndDestroyAnyMatchesOnBoard();
    api->RemoveInstability();
}

void BubbleMech::Burst(Tile* tile) {
    _bubbleLevelsByTile.erase(tile);
    // Only the count on the board goes down. The number made so far stays, so a burst makes room
    // for another bubble at once but not for more in total.
    _onBoardBubbleCountBalance.Decrement();
    if (listener) listener->OnBubbleDestroyed(tile);
    _goal.CountForScore();
    _goal.Count();
}

void BubbleMech::OnBeforeTileKill(Tile* tileToKill, bool) {
    // Killing a wrapped tile, silently or not, counts as a burst. Otherwise the map would keep a
    // key for a dead tile and the board count would stay too high.
    if (_bubbleLevelsByTile.contains(tileToKill)) Burst(tileToKill);
}

bool BubbleMech::AllowsStartBoostSpawnAtCell(BoardCell* cell, bool extraSpawnMode) {
    // Extra spawns look at the bubbles of the moment. The others go by the level's bubble cells,
    // whether or not a bubble is there now.
    if (extraSpawnMode) return !HoldsBubble(cell);
    return std::find(_bubblePoses.begin(), _bubblePoses.end(), cell->Pos()) == _bubblePoses.end();
}

// ---- Undo

struct BubbleMech::StateData : MechState {
    // Tiles are stored by the helper's ids instead of pointers; LoadState turns each id back into
    // a tile.
    List<std::pair<int, int>> bubbleLevelsByTileId;
    CountRelationStateData bubbleCreationProgress, onBoardBubbleCountBalance;
};

std::unique_ptr<MechState> BubbleMech::SaveState(ISaveStateHelper& helper) {
    auto state = std::make_unique<StateData>();
    for (auto& [tile, level] : _bubbleLevelsByTile)
        state->bubbleLevelsByTileId.emplace_back(helper.SaveTileRef(tile), level);
    state->bubbleCreationProgress = helper.SaveCountRelation(_bubbleCreationProgress);
    state->onBoardBubbleCountBalance = helper.SaveCountRelation(_onBoardBubbleCountBalance);
    return state;
}

void BubbleMech::LoadState(const MechState& state, ILoadStateHelper& helper) {
    const auto& saved = static_cast<const StateData&>(state);
    // This only adds entries, so ClearState has to empty the map first. AddBubble is bypassed
    // because it would reset the level and move the counters, which are restored below.
    for (auto& [id, level] : saved.bubbleLevelsByTileId) _bubbleLevelsByTile[helper.LoadTileRef(id)] = level;
    helper.LoadCountRelation(_bubbleCreationProgress, saved.bubbleCreationProgress);
    helper.LoadCountRelation(_onBoardBubbleCountBalance, saved.onBoardBubbleCountBalance);
}

}  // namespace match3
