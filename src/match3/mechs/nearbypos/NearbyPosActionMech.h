#pragma once
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/Grid.h"

namespace match3 {

class BoardCell;
class INearbyPosActionAffectMech;
class INearbyPosActionReactMech;
class TutorialMech;

// The player's move of a tile towards a neighbouring cell: says whether it is allowed, and offers it to the mechs that
// may carry it out. The first that takes it decides what the move does.
class NearbyPosActionMech : public BaseMech {
public:
    void Load(BaseLevel* level) override;
    void Dispose() override;

    bool TryTrigger(const GridCell& from, const GridCell& to);
    bool TestPosIsGoodForTrigger(const GridCell& from, bool checkTutorial);
    bool TestPosIsGoodForTrigger(BoardCell* from, bool checkTutorial);
    bool CheckTileSwapPossible(BoardCell* fromCell, BoardCell* toCell);

    // Whether the move counts as a turn for sure, whatever the tiles' colours.
    bool WillTriggerWithGuaranteedTurnRegardlessTileColors(BoardCell* fromCell, BoardCell* toCell);

private:
    std::vector<INearbyPosActionAffectMech*> _affectors;
    // Mechs that may carry a move out, those with the highest priority first.
    std::vector<INearbyPosActionReactMech*> _reactors;
    TutorialMech* _tutorialMech = nullptr;
};

}  // namespace match3
