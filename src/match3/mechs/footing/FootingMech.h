#pragma once
#include <vector>

#include "base/Ordered.h"
#include "match3/core/BaseMech.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/Roles.h"

namespace match3 {

class FootingLevelMech : public BaseLevelMech {
public:
    std::vector<GridEdge> FootingEdges;
};
std::vector<BlockVersion> FootingBlocks();

// Footings are floors between cells: tiles don't fall straight through them, but may slide past. They never break.
class FootingMech : public BaseMech, public IGravityRouteAffectMech {
public:
    const OrderedSet<GridEdge>& footingEdges() const { return _footingEdges; }

    void Load(BaseLevel* level) override;
    Event<BoardCell*>& CellGravityRouteAllowedEvent() override { return _cellGravityRouteAllowed; }  // never raised
    bool TestAllowsGravityRoute(BoardCell* fromCell, BoardCell* toCell) override;

private:
    OrderedSet<GridEdge> _footingEdges;
    Event<BoardCell*> _cellGravityRouteAllowed;
};

}  // namespace match3
