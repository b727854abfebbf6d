/*
 * Gives colours to tiles that the level leaves uncoloured and recolours marked groups. Tiles are
 * collected as they are created; once the other mechs have finished loading, the board is painted
 * at random, again and again, until it has no ready match and, where needed, offers a swap that
 * makes one. The working lists are emptied afterwards, whether or not this succeeded.
 */
#include "match3/mechs/painter/PainterMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/M3.h"
#include "match3/core/MechApi.h"
#include "match3/core/Roles.h"
#include "match3/core/Tile.h"
#include "match3/mechs/generator/GeneratorLevelMech.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/painter/PainterLevelMech.h"

namespace match3 {

static constexpr int MAX_PAINT_ATTEMPTS = 100000;

void PainterMech::OnTileCreated(Tile* tile) {
    // Tiles created after loading are left alone, as are those that already have a colour.
    if (!isPostLoaded && tile->isColorType && !tile->hasColor) _tilesToPaint.push_back(tile);
}

int PainterMech::TryPostLoad(BaseLevel* level) {
    for (const BaseMech* mech : api->GetMechsOfType<BaseMech>())
        if (mech != this && !mech->isPostLoaded) return LoadingResult::NOT_READY;
    const int result = Paint(level);
    Dispose();
    return result;
}

void PainterMech::Dispose() {
    _tilesToPaint.clear();
    _paintJobs.clear();
    _colorGroupInfos.clear();
}

int PainterMech::Paint(BaseLevel* level) {
    for (Tile* tile : _tilesToPaint) {
        // The first colour is a placeholder. It also lets these tiles into MakeColorGroups, which
        // skips tiles without a colour.
        tile->hasColor = true;
        tile->ChangeColor(M3::ColorIds().front());
    }
    const auto& levelColorIds = level->GetMech<GeneratorLevelMech>()->GeneratableColorIds;
    if (levelColorIds.empty()) return LoadingResult::COLORS_NOT_DEFINED;
    MakePaintJobs(levelColorIds);
    MakeColorGroups(level->GetMech<PainterLevelMech>()->ColorGroupMarkedCells);

    const auto& checks = api->MatchMech->Checks();
    const TileTriples lines = checks.CollectLines();
    // If some turn is possible whatever the colours are, a board without a matching swap is
    // accepted.
    const bool needsSwap = !api->TestColorUnrelatedOnBoardTurnsAvailable();
    const TileTriples swapLines = needsSwap ? checks.CollectSwapLines() : TileTriples();
    for (int attempt = 0; attempt < MAX_PAINT_ATTEMPTS; ++attempt) {
        PaintOnce(levelColorIds);
        // Each attempt repaints everything, so a failed one leaves nothing to undo.
        if (!HasTripleOfOneColor(lines) && (!needsSwap || HasTripleOfOneColor(swapLines))) return LoadingResult::OK;
    }
    return LoadingResult::LEVEL_PAINT_FAILED;
}

void PainterMech::MakePaintJobs(const std::vector<int>& levelColorIds) {
    // The job without an owner comes first and serves tiles whose mech has no colour list of its
    // own. As it is already there, a missing job means that painter is not null below.
    _paintJobs.push_back({nullptr, levelColorIds, {}});
    for (Tile* tile : _tilesToPaint) {
        auto* painter = dynamic_cast<IPainterAffectMech*>(tile->ParentMech);
        const BaseMech* owner = painter ? tile->ParentMech : nullptr;
        auto job = std::find_if(_paintJobs.begin(), _paintJobs.end(),
                                [owner](const PaintJob& other) { return other.ownerMech == owner; });
        // The insertion may move the list in memory, so the iterator is taken from its result.
        if (job == _paintJobs.end()) job = _paintJobs.insert(job, {owner, painter->GetPainterAllowedColorIds(), {}});
        job->tilesToPaint.push_back(tile);
    }
}

void PainterMech::MakeColorGroups(const std::vector<GridCell>& markedCells) {
    for (const GridCell& pos : markedCells) {
        const BoardCell* cell = api->GetBoardCell(pos);
        Tile* tile = cell ? cell->fixedTile : nullptr;
        if (!tile || !tile->isColorType || !tile->hasColor || tile->ColorId == 0) continue;
        // Marked tiles with colours 1, 1 and 4 make two groups: the first two tiles share each new
        // colour, the third gets its own draw.
        auto group = std::find_if(_colorGroupInfos.begin(), _colorGroupInfos.end(),
                                  [tile](const ColorGroupInfo& other) { return other.colorId == tile->ColorId; });
        if (group == _colorGroupInfos.end()) group = _colorGroupInfos.insert(group, {tile->ColorId, {}});
        group->tilesToPaint.push_back(tile);
    }
}

void PainterMech::PaintOnce(const std::vector<int>& levelColorIds) {
    auto& random = api->Random();
    for (const PaintJob& job : _paintJobs)
        for (Tile* tile : job.tilesToPaint) tile->ChangeColor(random.ChooseFromList(job.allowedColorIds));
    // Groups are painted after the jobs, so the group colour wins for a tile that is in both. Two
    // groups may draw the same colour.
    for (ColorGroupInfo& group : _colorGroupInfos) group.colorId = random.ChooseFromList(levelColorIds);
    for (const ColorGroupInfo& group : _colorGroupInfos)
        for (Tile* tile : group.tilesToPaint) tile->ChangeColor(group.colorId);
}

}  // namespace match3
