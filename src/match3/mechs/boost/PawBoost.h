#pragma once
#include <vector>

#include "match3/mechs/boost/Boost.h"
#include "match3/mechs/boost/BoostId.h"

namespace match3 {

class IPawBoostAffectMech;

// Swaps any two tiles. That is no turn.
class PawBoost : public Boost {
public:
    PawBoost() : Boost(BoostId::PAW) {}

    void Load(MechApi* hub) override;

    bool TestCellIsValidForSwap(const GridCell& pos) const;
    bool TryMakeSwap(const GridCell& fromPos, const GridCell& toPos);

private:
    std::vector<IPawBoostAffectMech*> _affectMechs;
};

}  // namespace match3
