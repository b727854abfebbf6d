#include "match3/mechs/dirt/DirtMech.h"

#include "match3/core/LevelImporter.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/score/ScoreMech.h"

namespace match3 {

namespace {
struct DirtBlock {
    struct Element {
        int p = 0, l = 0;
        FIELDS(p, l)
    };
    std::vector<Element> elements;
    FIELDS(elements)
    void Import(DirtLevelMech& data, const BlockArea& area) const {
        for (const Element& element : elements)
            data.Elements.push_back({area.Cell(element.p), area.Level(element.l, DirtLevelMech::MAX_DIRT_LEVEL)});
    }
};
}  // namespace

std::vector<BlockVersion> DirtBlocks() { return {{1, BlockImporterOf<DirtBlock, DirtLevelMech>::Create}}; }

void DirtMech::Load(BaseLevel* level) {
    for (const auto& element : level->GetMech<DirtLevelMech>()->Elements)
        _cells[api->GetBoardCell(element.Pos)] = element.Level;
}

void DirtMech::ReactOnCellHit(BoardCell* cell, const Hit*, bool testMode, bool& hitStopped, bool& hitCausedChanges) {
    hitStopped = hitCausedChanges = Covers(cell);
    if (!hitStopped || testMode) return;
    if (--_cells.at(cell) < 1)
        Destroy(cell);
    else if (listener)
        listener->OnDirtElementLevelChanged(cell, _cells.at(cell));
}

void DirtMech::Destroy(BoardCell* cell) {
    constexpr int MatchDelay = 500;
    api->ScoreMech->IncrementNoGoalCount();
    _cells.erase(cell);
    _cellGravityRouteAllowed(cell);
    api->OnCellOpened(cell);
    api->ScheduleActionWithInstability(MatchDelay, [this, cell] { api->MatchMech->OnMatchAtCellAffected(cell); });
    if (listener) listener->OnDirtElementDestroyed(cell);
}

}  // namespace match3
