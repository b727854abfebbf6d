#pragma once
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"

// Portals without a level block: for trials of what falls through them.
class TrialPortals : public match3::BaseMech, public match3::IPortalMech {
public:
    static inline std::vector<Portal> portals;
    const std::vector<Portal>& Portals() const override { return portals; }
    std::optional<match3::GridCell> GetPosBehindPortalEdge(const match3::GridEdge& edge) const override {
        for (const Portal& portal : portals)
            if (portal.InEdge == edge) return portal.OutEdge.AdjCell2();
        return {};
    }
};
