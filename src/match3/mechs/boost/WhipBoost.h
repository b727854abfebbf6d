#pragma once
#include "match3/mechs/boost/Boost.h"
#include "match3/mechs/boost/BoostId.h"

namespace match3 {

// Strikes one cell.
class WhipBoost : public Boost {
public:
    WhipBoost() : Boost(BoostId::WHIP) {}

    bool TestCellIsValidForApply(const GridCell& pos) const;  // whether a strike would change something there
    bool TryApply(const GridCell& pos);
};

}  // namespace match3
