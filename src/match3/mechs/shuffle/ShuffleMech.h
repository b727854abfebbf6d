#pragma once
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/CellList.h"
#include "match3/core/Roles.h"

namespace match3 {

class IShuffleMechListener {
public:
    virtual ~IShuffleMechListener() = default;
    virtual void StartShuffle(const List<Tile*>& shufflableTiles) = 0;  // each tile still has its old Pos
    virtual void OnShuffleDone() = 0;
};

// Rearranges the tiles when the board rests and offers no move. If that can't help, the round is lost.
class ShuffleMech : public BaseMech, public IStabilityReactMech {
public:
    IShuffleMechListener* listener = nullptr;
    int shuffleCount = 0;  // how many shuffles began in this round, for its statistics

    void Load(BaseLevel* level) override;
    void MakeShuffleForDebug() { MakeShuffle(true); }

    int StabilityReactPriority() override { return -1100; }
    void ReactOnStability() override;

private:
    void MakeShuffle(bool forDebug);
    bool TryShuffle(const CellList& cells, List<Tile*>& tiles);
    CellList GetShufflableCells();

    std::vector<IShuffleAffectMech*> _affectMechs;
};

}  // namespace match3
