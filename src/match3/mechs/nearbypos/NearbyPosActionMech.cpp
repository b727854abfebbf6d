/*
 * Decides whether a move from one cell to its neighbour may happen and hands it to the mech that
 * performs it. Load collects the mechs that can veto a move and those that can carry it out; the
 * checks then need every veto holder to agree, while a single taker is enough. The tutorial, if
 * there is one, has a say of its own in real moves and on request in position tests.
 */
#include "match3/mechs/nearbypos/NearbyPosActionMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/Roles.h"
#include "match3/core/Tile.h"
#include "match3/mechs/simpletile/SimpleTileMech.h"
#include "match3/mechs/tutorial/TutorialMech.h"

namespace match3 {

void NearbyPosActionMech::Load(BaseLevel*) {
    _affectors = api->GetMechsOfType<INearbyPosActionAffectMech>();
    _reactors = api->GetMechsOfType<INearbyPosActionReactMech>();
    // A stable sort keeps mechs of equal priority in the order in which they were collected, so
    // the choice between them does not vary.
    std::stable_sort(_reactors.begin(), _reactors.end(), [](auto* left, auto* right) {
        return left->NearbyPosActionReactPriority() > right->NearbyPosActionReactPriority();
    });
    _tutorialMech = api->FindMech<TutorialMech>();
}

void NearbyPosActionMech::Dispose() {
    _affectors.clear();
    _reactors.clear();
}

bool NearbyPosActionMech::TryTrigger(const GridCell& from, const GridCell& to) {
    if (!from.IsAdjTo(to)) return false;
    BoardCell *fromCell = api->GetBoardCell(from), *toCell = api->GetBoardCell(to);
    if (!fromCell || !toCell || !CheckTileSwapPossible(fromCell, toCell)) return false;
    if (_tutorialMech && !_tutorialMech->TestAllowsNearbyPosAction(fromCell, toCell)) return false;
    // The search stops at the first mech that returns true; those of lower priority are not
    // offered the move.
    return std::any_of(_reactors.begin(), _reactors.end(), [=](INearbyPosActionReactMech* mech) {
        return mech->TryPerformNearbyPosAction(fromCell, toCell);
    });
}

bool NearbyPosActionMech::CheckTileSwapPossible(BoardCell* fromCell, BoardCell* toCell) {
    // Both cells must be non-null. The target needs a tile; a tile in the source cell is not asked
    // for here. With no affectors the answer rests on the cells alone.
    return fromCell->IsEnabled() && toCell->IsEnabled() && toCell->fixedTile &&
           std::all_of(_affectors.begin(), _affectors.end(), [=](INearbyPosActionAffectMech* mech) {
               return mech->TestAllowsNearbyPosAction(fromCell, toCell);
           });
}

bool NearbyPosActionMech::WillTriggerWithGuaranteedTurnRegardlessTileColors(BoardCell* fromCell, BoardCell* toCell) {
    const auto isPlain = [this](const Tile* tile) { return tile && tile->ParentMech == api->SimpleTileMech; };
    if (isPlain(fromCell->fixedTile) && isPlain(toCell->fixedTile)) return false;  // most pairs: these need a match
    // Only asks and performs nothing. Unlike TryTrigger, it requires a tile in the source cell and
    // leaves out the tutorial.
    return fromCell->fixedTile && CheckTileSwapPossible(fromCell, toCell) &&
           std::any_of(_reactors.begin(), _reactors.end(), [=](INearbyPosActionReactMech* mech) {
               return mech->WillPerformNearbyPosActionWithGuaranteedTurnRegardlessTileColors(fromCell, toCell);
           });
}

bool NearbyPosActionMech::TestPosIsGoodForTrigger(const GridCell& from, bool checkTutorial) {
    return TestPosIsGoodForTrigger(api->GetBoardCell(from), checkTutorial);
}

bool NearbyPosActionMech::TestPosIsGoodForTrigger(BoardCell* from, bool checkTutorial) {
    if (!from || !from->IsEnabled()) return false;
    const bool allowed = std::all_of(_affectors.begin(), _affectors.end(), [from](INearbyPosActionAffectMech* mech) {
        return mech->TestCellIsGoodForNearbyPosAction(from);
    });
    // Without a tutorial mech the position passes, even if the caller wants the tutorial checked.
    return allowed && (!checkTutorial || !_tutorialMech || _tutorialMech->TestCellIsGoodForNearbyPosAction(from));
}

}  // namespace match3
