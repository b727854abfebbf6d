/*
 * Reads mummies from level blocks, puts them on the board and plays them out. Loading enters the
 * chain cells and the two body cells in a map from cell to mummy, and the mech's answers to other
 * mechs come from that map. A strong hit on a chain cell takes the cell out of the map; when the
 * last chain goes, the mummy goes too and its body cells are released. Undo rebuilds the mummies
 * and the map from saved cells, counts and list positions.
 */
#include "match3/mechs/mummy/MummyMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/LevelImporter.h"
#include "match3/mechs/gravity/GravityMech.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/match/MatchMech.h"

namespace match3 {

namespace {

constexpr int RowCount = 4, ColCount = 3;

struct MummyBlock {
    std::vector<int> mummies;
    FIELDS(mummies)
    void Import(MummyLevelMech& data, const BlockArea& area) const {
        // Each index names the upper left cell of a mummy. The opposite corner is checked as well
        // before the rectangle is stored, since the file says nothing of the size.
        for (int index : mummies) {
            const GridRect rect(area.Cell(index), RowCount, ColCount);
            area.Check(rect.BottomRightCell());
            data.MummyRects.push_back(rect);
        }
    }
};

struct MummyBlockV1 : MummyBlock {
    LegacyGoalSwitch goal;
    FIELDS_AFTER(MummyBlock, goal)
    std::vector<LegacyGoal> LegacyGoals() const { return goal.Goals(mummies.size()); }
};

// For a rectangle at row 2, column 5 the free cells are (2, 6) and (5, 6). Of the 12 cells that
// leaves 10: eight chains and two body cells.
bool IsFree(const GridRect& rect, const GridCell& cell) {  // the ends of the middle column
    return cell.col == rect.col + 1 && (cell.row == rect.row || cell.row == rect.row + RowCount - 1);
}

}  // namespace

std::vector<BlockVersion> MummyBlocks() {
    return {{1, BlockImporterOf<MummyBlockV1, MummyLevelMech>::Create},
            {6, BlockImporterOf<MummyBlock, MummyLevelMech>::Create}};
}

void MummyMech::Load(BaseLevel* level) {
    for (const GridRect& rect : level->GetMech<MummyLevelMech>()->MummyRects) {
        Mummy* mummy = _mummies.emplace_back(std::make_unique<Mummy>()).get();
        // The body fills the two inner rows of the middle column: a rectangle at (2, 5) gives (3,
        // 6) and, below it, (4, 6).
        mummy->bodyCell1 = api->GetBoardCell({rect.row + 1, rect.col + 1});
        mummy->bodyCell2 = mummy->bodyCell1->DownCell;
        for (const GridCell& pos : rect.Cells()) {
            if (IsFree(rect, pos)) continue;
            // Indexing creates a null entry for a new cell, so a pointer already there means that
            // another mummy claimed the cell. The free ends are skipped above and may lie within
            // another mummy's rectangle.
            Mummy*& owner = _mummiesByCell[api->GetBoardCell(pos)];
            if (owner) throw M3Exception(this, "two mummies overlap in cell " + pos.ToString());
            owner = mummy;
        }
        for (BoardCell* cell : {mummy->bodyCell1, mummy->bodyCell2}) api->GravityMech->AddCellPassThroughAbility(cell);
    }
}

void MummyMech::Start() {
    constexpr int AppearanceTime = 700;
    for (auto& owned : _mummies) {
        owned->isAppearing = true;
        api->ScheduleActionWithInstability(AppearanceTime, [this, mummy = owned.get()] {
            if (!Owns(mummy)) return;  // matches of the first board may have freed it
            mummy->isAppearing = false;
            if (mummy->listener) mummy->listener->OnMummyAppeared();
        });
    }
}

// Compares addresses without reading through the pointer, so the delayed action may ask about a
// mummy that is already freed.
bool MummyMech::Owns(const Mummy* mummy) const {
    return std::any_of(_mummies.begin(), _mummies.end(), [=](auto& owned) { return owned.get() == mummy; });
}

Mummy* MummyMech::Find(const BoardCell* cell) const {
    Mummy* const* mummy = _mummiesByCell.Get(const_cast<BoardCell*>(cell));
    return mummy ? *mummy : nullptr;
}

bool MummyMech::IsBody(const BoardCell* cell) const {
    const Mummy* mummy = Find(cell);
    return mummy && mummy->IsBodyCell(cell);
}

// Indexes run from 0 to 7. With the upper body cell at (3, 6), index 5 is on the right, in row 3 -
// 1 + 1 = 3 and column 7.
bool MummyMech::HasChain(const Mummy& mummy, int chainIndex) const {
    const GridCell body = mummy.bodyCell1->Pos();
    const bool isRight = chainIndex >= RowCount;
    return Find(api->GetBoardCell({body.row - 1 + chainIndex % RowCount, body.col + (isRight ? 1 : -1)})) == &mummy;
}

// Any cell in the map stops the hit, body or chain, but only a strong hit on a chain changes
// something. A test gets the same two answers and leaves the chain alone.
void MummyMech::ReactOnCellHit(BoardCell* cell, const Hit* hit, bool testMode, bool& hitStopped,
                               bool& hitCausedChanges) {
    Mummy* mummy = Find(cell);
    hitStopped = mummy != nullptr;
    hitCausedChanges = mummy && hit->type == Hit::Type::Strong && !mummy->IsBodyCell(cell);
    if (hitCausedChanges && !testMode) DestroyChain(mummy, cell);
}

void MummyMech::DestroyChain(Mummy* mummy, BoardCell* chainCell) {
    // The entry goes first, so that whoever asks about the cell during the calls below finds it
    // open.
    _mummiesByCell.erase(chainCell);
    _cellGravityRouteAllowed(chainCell);
    api->OnCellOpened(chainCell);
    api->MatchMech->ScheduleToCheckAndDestroyAnyMatchesOnBoard();
    if (mummy->listener) mummy->listener->OnMummyChainDestroyed(chainCell);
    // Must stay last: Destroy frees the mummy, and the pointer is dead afterwards.
    if (--mummy->_chainCount == 0) Destroy(mummy);
}

void MummyMech::Destroy(Mummy* destroyed) {
    auto place = std::find_if(_mummies.begin(), _mummies.end(), [=](auto& owned) { return owned.get() == destroyed; });
    // The mummy must be in the list. Taking it out into a local keeps it alive to the end of this
    // method, while the listener is called.
    const std::unique_ptr<Mummy> mummy = std::move(*place);
    _mummies.erase(place);
    const std::array body{mummy->bodyCell1, mummy->bodyCell2};
    for (BoardCell* cell : body) _mummiesByCell.erase(cell);
    // The goal is asked before it is counted, because this mummy may be the one that completes it.
    if (mummy->listener) mummy->listener->OnMummyDestroyed(_goal.IsOpen());
    _goal.CountForScore();
    _goal.Count();
    // Each step is done for both cells before the next begins. Their map entries are gone by now,
    // so this mech no longer blocks them.
    for (BoardCell* cell : body) api->GravityMech->RemoveCellPassThroughAbility(cell);
    for (BoardCell* cell : body) _cellGravityRouteAllowed(cell);
    for (BoardCell* cell : body) api->OnUnfixTileFromCellAffected(cell);
    for (BoardCell* cell : body) api->OnMovingFromCellAffected(cell);
    for (BoardCell* cell : body) api->OnFixTilesInCellAffected(cell);
    for (BoardCell* cell : body) api->OnMovingToCellAffected(cell);
}

// ---- Undo. That tiles pass the body is saved by gravity, with its ways.

struct MummyMech::StateData : MechState {
    // Positions in the list stand in for pointers, because the mummies themselves are freed and
    // made anew on loading.
    List<std::pair<BoardCell*, size_t>> mummyIndexesByCell;
    List<std::pair<BoardCell*, int>> bodyCellsAndChainCounts;
};

std::unique_ptr<MechState> MummyMech::SaveState(ISaveStateHelper&) {
    auto state = std::make_unique<StateData>();
    for (size_t i = 0; i < _mummies.size(); ++i) {
        state->bodyCellsAndChainCounts.emplace_back(_mummies[i]->bodyCell1, _mummies[i]->_chainCount);
        for (auto& [cell, mummy] : _mummiesByCell)
            if (mummy == _mummies[i].get()) state->mummyIndexesByCell.emplace_back(cell, i);
    }
    return state;
}

void MummyMech::ClearState(IClearStateHelper&) {
    _mummiesByCell.clear();
    _mummies.clear();
}

// The list must be empty, as ClearState leaves it, or the saved positions would point to the wrong
// mummies. A restored mummy has no listener and is not appearing.
void MummyMech::LoadState(const MechState& state, ILoadStateHelper&) {
    const auto& saved = static_cast<const StateData&>(state);
    for (auto& [bodyCell, chainCount] : saved.bodyCellsAndChainCounts) {
        Mummy& mummy = *_mummies.emplace_back(std::make_unique<Mummy>());
        mummy.bodyCell1 = bodyCell;
        mummy.bodyCell2 = bodyCell->DownCell;
        mummy._chainCount = chainCount;
    }
    for (auto& [cell, index] : saved.mummyIndexesByCell) _mummiesByCell[cell] = _mummies[index].get();
}

}  // namespace match3
