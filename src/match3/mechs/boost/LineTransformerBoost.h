#pragma once
#include "match3/mechs/boost/Boost.h"
#include "match3/mechs/boost/BoostId.h"

namespace match3 {

// Makes a line of a plain tile.
class LineTransformerBoost : public Boost {
public:
    LineTransformerBoost() : Boost(BoostId::LINE_TRANSFORMER) {}

    bool TestCellIsValidForApply(const GridCell& pos) const;
    bool TryApply(const GridCell& pos);
};

}  // namespace match3
