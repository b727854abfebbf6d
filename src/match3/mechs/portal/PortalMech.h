#pragma once
#include <optional>
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/Roles.h"

namespace match3 {

class PortalLevelMech : public BaseLevelMech {
public:
    using Portal = IPortalMech::Portal;
    std::vector<Portal> Portals;
};
std::vector<BlockVersion> PortalBlocks();

// Portals let tiles that fall out of one cell drop into another. Gravity builds its ways from them; they never change.
class PortalMech : public BaseMech, public IPortalMech {
public:
    void Load(BaseLevel* level) override;
    const std::vector<Portal>& Portals() const override { return _portals; }
    std::optional<GridCell> GetPosBehindPortalEdge(const GridEdge& edge) const override;

private:
    std::vector<Portal> _portals;
};

}  // namespace match3
