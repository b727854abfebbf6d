#pragma once
#include "match3/mechs/boost/Boost.h"
#include "match3/mechs/boost/BoostId.h"

namespace match3 {

class BoardCell;

// Strikes a cell's row and column.
class MaulBoost : public Boost {
public:
    MaulBoost() : Boost(BoostId::MAUL) {}

    bool TestCellIsValidForApply(const GridCell& pos) const;
    bool TryApply(const GridCell& pos);

private:
    void MakeHit(BoardCell* fromCell);
};

}  // namespace match3
