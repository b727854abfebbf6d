/*
 * Turns the portals of a level block into pairs of edges and looks up where an entrance leads. Two
 * block layouts name the cells differently, but both go through AddPortal into PortalLevelMech,
 * from which Load copies the list that the lookup walks.
 */
#include "match3/mechs/portal/PortalMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {

// A portal runs from the bottom edge of its entrance cell to the top edge of its exit cell. Only
// entrances are compared, so two portals may share an exit.
void AddPortal(PortalLevelMech& data, const BlockArea& area, int in, int out) {
    const GridEdge inEdge = area.Cell(in).BottomEdge();
    for (const auto& portal : data.Portals)
        if (portal.InEdge == inEdge) area.Refuse("two portals have one entrance");
    data.Portals.push_back({inEdge, area.Cell(out).TopEdge()});
}

struct PortalBlockV1 {
    struct Gateway {
        int p = 0;
        FIELDS(p)
    };
    struct Portal {
        Gateway g1, g2;
        FIELDS(g1, g2)
    };
    std::vector<Portal> portals;
    FIELDS(portals)
    void Import(PortalLevelMech& data, const BlockArea& area) const {
        for (const Portal& portal : portals) AddPortal(data, area, portal.g1.p, portal.g2.p);
    }
};

struct PortalBlock {
    struct Portal {
        int in = 0, out = 0;
        FIELDS(in, out)
    };
    std::vector<Portal> portals;
    FIELDS(portals)
    void Import(PortalLevelMech& data, const BlockArea& area) const {
        for (const Portal& portal : portals) AddPortal(data, area, portal.in, portal.out);
    }
    // A block without portals asks for version 1 only, as it holds nothing that needs the newer
    // layout.
    int GetMinRequiredVersion(int version) const { return portals.empty() ? 1 : version; }
};

}  // namespace

std::vector<BlockVersion> PortalBlocks() {
    return {{1, BlockImporterOf<PortalBlockV1, PortalLevelMech>::Create},
            {2, BlockImporterOf<PortalBlock, PortalLevelMech>::Create}};
}

void PortalMech::Load(BaseLevel* level) { _portals = level->GetMech<PortalLevelMech>()->Portals; }

std::optional<GridCell> PortalMech::GetPosBehindPortalEdge(const GridEdge& edge) const {
    for (const Portal& portal : _portals)
        if (portal.InEdge == edge) return portal.OutEdge.AdjCell2();
    return {};
}

}  // namespace match3
