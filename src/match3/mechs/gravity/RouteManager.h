#pragma once
#include <array>
#include <vector>

#include "base/Event.h"
#include "match3/core/List.h"
#include "match3/mechs/gravity/GravityCell.h"

namespace match3 {

class GeneratorMech;
class GravityMech;
class IGravityRouteAffectMech;
class IPortalMech;
class Stoppers;

// The graph along which tiles fall. It is built when the round starts and repaired around a cell whenever something
// there may have opened or closed a way.
class RouteManager {
public:
    RouteManager(GravityMech* mech, Stoppers* stoppers) : _mech(mech), _stoppers(stoppers) {}

    void OnLoad();
    void OnPostLoad();
    void OnStart();
    void Clear();

    void OnTileFixedToCell(GravityCell* cell);
    void OnTileUnfixedFromCell(GravityCell* cell, bool isCausedByMoveProcessStart);
    // Called when a fall between the two cells has started, arrived or been cut short.
    void OnMoveProcessChanged(GravityCell* fromCell, GravityCell* destCell);
    void OnCellPassThroughAbilityRemoved(GravityCell* cell);

    // Finds the cell's sources anew. The cells below follow if that changed what the cell gets, or if forced.
    void UpdateRoutesAtCell(GravityCell* cell, bool forceUpdateDestLinks, int recursionDepth = 0);

    const List<RouteLink*>& ActiveLinks() const { return _activeLinks; }
    void RestoreLink(const RouteLink& saved) { Connect(saved); }
    void BreakAllLinks();

private:
    // Where a cell's tiles go: first straight on, then diagonally; null where there is no way.
    using DestCells = std::array<GravityCell*, 3>;

    void LoadDefaultCellPassages();
    void ResolvePassagesByPortals();
    void LoadRoutes();
    void ResolveRoutesForCell(GravityCell* cell);

    bool TestRouteAllowed(const GravityCell* from, const GravityCell* to) const;
    bool TrySetPrimaryDest(GravityCell* source, RouteLinkStrength strength);
    bool TrySetSecondaryDest(GravityCell* source, GravityCell* dest, RouteLinkStrength strength);
    void PropagatePrimaryLinks(GravityCell* source, RouteLinkStrength strength);
    void PropagateLinks(GravityCell* source, RouteLinkStrength strength, int recursionDepth = 0);

    void FindPrimarySource(GravityCell* cell);
    void FindSecondarySources(GravityCell* cell);
    bool LeadsStraightTo(const GravityCell* source, const GravityCell* dest) const;

    bool TryMakeLink(GravityCell* source, GravityCell* dest, RouteLinkPriority priority, RouteLinkStrength strength);
    void BreakWeakerLinks(const RouteLink& newLink);
    void Connect(const RouteLink& link);
    void Break(RouteLink* link);
    void BreakSources(GravityCell* cell);
    DestCells DetachDests(GravityCell* cell);

    void PropagateSourcesLoss(GravityCell* cell);

    GravityMech* _mech;
    Stoppers* _stoppers;
    std::vector<IGravityRouteAffectMech*> _routeAffectMechs;
    GeneratorMech* _generatorMech = nullptr;
    IPortalMech* _portalMech = nullptr;
    List<RouteLink*> _activeLinks;
    Subscriptions _routeChanges;
    bool _routesAreLoaded = false;
};

}  // namespace match3
