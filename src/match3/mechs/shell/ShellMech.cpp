/*
 * Reads shells from level blocks, keeps them by cell and wears them down hit by hit. Load fills
 * the map, ReactOnCellHit lowers a level, and Destroy takes the shell away, counts it and tells
 * the listener.
 */
#include "match3/mechs/shell/ShellMech.h"

#include <algorithm>

#include "match3/core/LevelImporter.h"
#include "match3/mechs/hit/Hit.h"

namespace match3 {

namespace {

struct ShellBlock {
    struct Entry {
        int p = 0, l = 0, c = 0;
        FIELDS(p, l, c)
    };
    std::vector<Entry> shells;
    FIELDS(shells)
    void Import(ShellLevelMech& data, const BlockArea& area) const {
        for (const Entry& shell : shells)
            data.Shells.push_back({area.Cell(shell.p), shell.l, area.Color(shell.c).value_or(0)});
    }
};

struct ShellBlockV1 : ShellBlock {
    LegacyGoalChoice goal;
    FIELDS_AFTER(ShellBlock, goal)
    std::vector<LegacyGoal> LegacyGoals() const { return goal.Goals(shells.size()); }
};

}  // namespace

std::vector<BlockVersion> ShellBlocks() {
    return {{1, BlockImporterOf<ShellBlockV1, ShellLevelMech>::Create},
            {6, BlockImporterOf<ShellBlock, ShellLevelMech>::Create}};
}

void ShellMech::Load(BaseLevel* level) {
    // A level below 1 becomes 1, so a shell takes at least one hit to break.
    for (const auto& shell : level->GetMech<ShellLevelMech>()->Shells)
        _cells[api->GetBoardCell(shell.Pos)] = {std::max(shell.Level, 1), shell.ColorId};
}

void ShellMech::ReactOnCellHit(BoardCell* cell, const Hit* hit, bool testMode, bool& hitStopped,
                               bool& hitCausedChanges) {
    hitStopped = hitCausedChanges = false;
    Shell* shell = _cells.Get(cell);
    if (!shell || hit->type == Hit::Type::Weak) return;
    // A hit is refused when both colours are set and differ: a shell of colour 3 ignores colour 5,
    // but takes 3 and 0.
    if (shell->colorId != 0 && hit->colorId != 0 && shell->colorId != hit->colorId) return;
    hitCausedChanges = true;
    if (testMode) return;
    if (--shell->level < 1)
        Destroy(cell);
    else if (listener)
        listener->OnShellLevelChanged(cell);
}

void ShellMech::Destroy(BoardCell* cell) {
    _cells.erase(cell);
    _goal.CountForScore();
    // The goal is handed over before Count, so the listener gets it as it was before this shell
    // counted.
    if (listener && _goal.IsOpen()) listener->TrySetToGoal(*_goal.Find());
    _goal.Count();
    if (listener) listener->OnShellDestroyed(cell);
}

}  // namespace match3
