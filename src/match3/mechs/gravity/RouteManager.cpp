/*
 * Builds and repairs the links along which tiles fall from cell to cell. OnLoad, OnPostLoad and
 * OnStart run in that order: the mechs are looked up, then each cell gets its straight passages,
 * then links are laid along passages and diagonals. A link is strong if its source is fed from a
 * generator, otherwise weak. Later events on the board make UpdateRoutesAtCell drop a cell's
 * sources, search for new ones and go on to the cells below, and some of them report a cell that
 * has a route again to the mech.
 */
#include "match3/mechs/gravity/RouteManager.h"

#include <algorithm>
#include <stdexcept>

#include "match3/core/BoardCell.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApi.h"
#include "match3/core/Roles.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/gravity/GravityMech.h"
#include "match3/mechs/gravity/Stoppers.h"

namespace match3 {

static constexpr int MaxRecursionDepth = 1000;

// The pool is shared by all RouteManager objects. A link belongs to it again once released, so no
// cell may go on using the pointer.
static M3Pool<RouteLink>& RouteLinkPool() {
    static M3Pool<RouteLink> pool(200);
    return pool;
}

static GravityCell* GravityCellOf(const BoardCell* cell) { return cell ? cell->gravityCell : nullptr; }

// The cells past the one straight below, to the right and to the left.
static GravityCell* DownRight(const GravityCell* cell) {
    const BoardCell* down = cell->boardCell->DownCell;
    return down ? GravityCellOf(down->RightCell) : nullptr;
}
static GravityCell* DownLeft(const GravityCell* cell) {
    const BoardCell* down = cell->boardCell->DownCell;
    return down ? GravityCellOf(down->LeftCell) : nullptr;
}

static RouteLinkStrength StrengthOfSource(const GravityCell* source) {
    return source->HasStrongSource() ? RouteLinkStrength::Strong : RouteLinkStrength::Weak;
}

// ---- Life cycle

void RouteManager::OnLoad() {
    MechApi* api = _mech->api;
    _routeAffectMechs = api->GetMechsOfType<IGravityRouteAffectMech>();
    _generatorMech = api->GeneratorMech;
    _portalMech = api->FindMech<IPortalMech>();
}

void RouteManager::OnPostLoad() {
    // Portals come second because they overwrite the default passages.
    LoadDefaultCellPassages();
    if (_portalMech) ResolvePassagesByPortals();
}

void RouteManager::OnStart() {
    // Until the flag is set, ResolveRoutesForCell does nothing, so a call that comes too early
    // can't build links on half-loaded routes.
    LoadRoutes();
    _routesAreLoaded = true;
    for (auto* mech : _routeAffectMechs)
        _routeChanges += mech->CellGravityRouteAllowedEvent().Add(
            [this](BoardCell* cell) { ResolveRoutesForCell(GravityCellOf(cell)); });
}

// The cells keep dead links: they go too, and may schedule nothing any more.
void RouteManager::Clear() {
    _routesAreLoaded = false;
    _routeChanges.clear();
    for (RouteLink* link : _activeLinks) RouteLinkPool().ReleaseItem(link);
    _activeLinks.clear();
    _routeAffectMechs.clear();
    _generatorMech = nullptr;
}

// ---- Passages

static GravityCell* NextSolidCell(const GravityCell* cell, BoardCell* BoardCell::*direction) {
    // Disabled cells and those that tiles pass behind are skipped. If row 3 is disabled, the
    // passage down from row 2 leads to row 4; at the edge of the board the result is null.
    BoardCell* next = cell->boardCell->*direction;
    while (next && (!next->IsEnabled() || next->gravityCell->passThroughCount > 0)) next = next->*direction;
    return GravityCellOf(next);
}

void RouteManager::LoadDefaultCellPassages() {
    for (BoardCell* cell : _mech->api->BoardCells()) {
        cell->gravityCell->upPassage = NextSolidCell(cell->gravityCell, &BoardCell::UpCell);
        cell->gravityCell->downPassage = NextSolidCell(cell->gravityCell, &BoardCell::DownCell);
    }
}

// The cells that were joined to either end lose that way: one above an exit can't fall past it.
void RouteManager::ResolvePassagesByPortals() {
    for (const auto& portal : _portalMech->Portals()) {
        GravityCell* entry = GravityCellOf(_mech->api->GetBoardCell(portal.InEdge.AdjCell1()));
        GravityCell* exit = GravityCellOf(_mech->api->GetBoardCell(portal.OutEdge.AdjCell2()));
        if (!entry || !exit) continue;
        // The old partner's pointer is cleared before the passage is replaced. With A above B, D
        // above C and a portal from A to C, A leads to C, while B has nothing above it and D
        // nothing below. If the entry stands right above the exit, this line already empties the
        // exit's upPassage, so the same step for the exit can't wipe the new passage.
        if (entry->downPassage) entry->downPassage->upPassage = nullptr;
        entry->downPassage = exit;
        entry->downIsPortal = true;
        if (exit->upPassage) exit->upPassage->downPassage = nullptr;
        exit->upPassage = entry;
        exit->upIsPortal = true;
    }
}

void RouteManager::OnCellPassThroughAbilityRemoved(GravityCell* cell) {
    if (!cell->boardCell->IsEnabled()) return;
    // The cell is solid now and is put between its neighbours: where A led to B, A now leads to
    // this cell and this cell to B. A neighbour whose passage on this side is a portal keeps it,
    // and the cell gets no passage there.
    GravityCell* above = NextSolidCell(cell, &BoardCell::UpCell);
    cell->upPassage = above && !above->downIsPortal ? above : nullptr;
    if (cell->upPassage) above->downPassage = cell;
    GravityCell* below = NextSolidCell(cell, &BoardCell::DownCell);
    cell->downPassage = below && !below->upIsPortal ? below : nullptr;
    if (cell->downPassage) below->upPassage = cell;
    // Runs after all passages are set, since the search for sources reads them. Either neighbour
    // may be null.
    ResolveRoutesForCell(above);
    ResolveRoutesForCell(cell);
    ResolveRoutesForCell(below);
}

// ---- Building the routes

void RouteManager::LoadRoutes() {
    // Straight chains are laid before diagonals, and strong before weak in each round. A cell with
    // a primary source refuses secondary links, so diagonals laid first would be torn down again
    // by the straight chains.
    auto needsWeakLinks = [](const GravityCell* cell) { return !cell->HasAnySource() && cell->CanBeUsedAsSource(); };
    const auto& generatorCells = _generatorMech->cellsWithActiveGenerator;

    for (BoardCell* boardCell : generatorCells) {
        GravityCell* cell = boardCell->gravityCell;
        // A route from the cell to itself asks the other mechs whether the generator may feed it
        // at all.
        if (!TestRouteAllowed(cell, cell)) continue;
        cell->hasGenerator = true;
        // A generator higher up may already have linked down into this cell. With generators in
        // rows 0 and 3 of a column, the chain from row 0 runs through row 3, and here the link
        // from row 2 to row 3 is cut; the one from row 3 to row 4 stays.
        BreakSources(cell);
        PropagatePrimaryLinks(cell, RouteLinkStrength::Strong);
    }
    for (BoardCell* cell : _mech->api->BoardCells())
        if (needsWeakLinks(cell->gravityCell)) PropagatePrimaryLinks(cell->gravityCell, RouteLinkStrength::Weak);
    for (BoardCell* cell : generatorCells)
        if (cell->gravityCell->hasGenerator) PropagateLinks(cell->gravityCell, RouteLinkStrength::Strong);
    for (BoardCell* cell : _mech->api->BoardCells())
        if (needsWeakLinks(cell->gravityCell)) PropagateLinks(cell->gravityCell, RouteLinkStrength::Weak);
}

void RouteManager::PropagatePrimaryLinks(GravityCell* source, RouteLinkStrength strength) {
    // Stops at the first cell where no new link can be made. A passage that leads back to its own
    // cell is an error.
    for (; TrySetPrimaryDest(source, strength); source = source->downPassage)
        if (source->downPassage == source) throw std::runtime_error("короткое замыкание порталов!");
}

void RouteManager::PropagateLinks(GravityCell* source, RouteLinkStrength strength, int recursionDepth) {
    if (recursionDepth > MaxRecursionDepth) throw std::runtime_error("infinite recursion!");  // portals in a ring
    GravityCell* straight = nullptr;
    // If no new link was made, an existing one is followed, so that diagonals are also tried from
    // the cells further down. The strong pass doesn't follow a link that stayed weak.
    if (TrySetPrimaryDest(source, strength)) {
        straight = source->downPassage;
    } else if (GravityCell* dest = source->PrimaryDestCell()) {
        if (strength == RouteLinkStrength::Weak || dest->HasStrongPrimarySource()) straight = dest;
    }
    // The whole way down is finished first, so diagonals are laid from the bottom up, and at each
    // cell to the right before the left.
    if (straight) PropagateLinks(straight, strength, recursionDepth + 1);
    for (GravityCell* dest : {DownRight(source), DownLeft(source)})
        if (TrySetSecondaryDest(source, dest, strength)) PropagateLinks(dest, strength, recursionDepth + 1);
}

bool RouteManager::TestRouteAllowed(const GravityCell* from, const GravityCell* to) const {
    if (!from || !to || !from->boardCell->IsEnabled() || !to->boardCell->IsEnabled()) return false;
    // One refusal is enough to forbid the route; with no such mechs it is allowed.
    return std::all_of(_routeAffectMechs.begin(), _routeAffectMechs.end(), [&](IGravityRouteAffectMech* mech) {
        return mech->TestAllowsGravityRoute(from->boardCell, to->boardCell);
    });
}

bool RouteManager::TrySetPrimaryDest(GravityCell* source, RouteLinkStrength strength) {
    GravityCell* dest = source->downPassage;
    return dest && !dest->HasStrongPrimarySource() && TestRouteAllowed(source, dest) &&
           TryMakeLink(source, dest, RouteLinkPriority::Primary, strength);
}

bool RouteManager::TrySetSecondaryDest(GravityCell* source, GravityCell* dest, RouteLinkStrength strength) {
    return dest && !dest->HasStrongPrimarySource() && TestRouteAllowed(source, dest) &&
           TryMakeLink(source, dest, RouteLinkPriority::Secondary, strength);
}

// ---- Repairing the routes

static int SourceGrade(const GravityCell* cell) { return cell->HasStrongSource() ? 2 : cell->HasAnySource() ? 1 : 0; }

void RouteManager::ResolveRoutesForCell(GravityCell* cell) {
    if (cell && _routesAreLoaded) UpdateRoutesAtCell(cell, true);
}

void RouteManager::UpdateRoutesAtCell(GravityCell* cell, bool forceUpdateDestLinks, int recursionDepth) {
    if (recursionDepth > MaxRecursionDepth) throw std::runtime_error("infinite recursion!");
    // Grades are 2 for a strong source, 1 for a weak one and 0 for none. They are compared at the
    // end to see whether the cells below are affected.
    const int gradeBefore = SourceGrade(cell);
    // Gathered before anything is broken: the cells linked now and those that could be linked.
    // Slots 2 and 3 hold the secondary dests, so a cell may have two at most. A cell can appear
    // twice and is then simply updated again.
    std::array<GravityCell*, 6> dests{};
    dests[0] = cell->PrimaryDestCell();
    dests[1] = cell->downPassage && cell->downPassage->boardCell->IsEnabled() ? cell->downPassage : nullptr;
    std::transform(cell->secondaryDestLinks.begin(), cell->secondaryDestLinks.end(), dests.begin() + 2,
                   [](const RouteLink* link) { return link->destCell; });
    dests[4] = DownRight(cell);
    dests[5] = DownLeft(cell);

    BreakSources(cell);
    const auto& generatorCells = _generatorMech->cellsWithActiveGenerator;
    cell->hasGenerator =
        std::find(generatorCells.begin(), generatorCells.end(), cell->boardCell) != generatorCells.end() &&
        TestRouteAllowed(cell, cell);
    // A generator makes other sources needless, and diagonals are tried only if nothing feeds the
    // cell straight.
    if (!cell->hasGenerator) FindPrimarySource(cell);
    if (!cell->HasAnySource()) FindSecondarySources(cell);

    // Links take their strength from their source, so a change from 2 to 1 must reach the cells
    // below, while an unchanged grade ends the walk. The first call of a repair forces one step
    // down regardless.
    if (!forceUpdateDestLinks && SourceGrade(cell) == gradeBefore) return;
    for (GravityCell* dest : dests)
        if (dest) UpdateRoutesAtCell(dest, false, recursionDepth + 1);
}

// Beside the two vertical passages the side neighbours are asked: one of them may be the entry of a portal that ends
// here.
void RouteManager::FindPrimarySource(GravityCell* cell) {
    const BoardCell* boardCell = cell->boardCell;
    for (GravityCell* source : {GravityCellOf(boardCell->LeftCell), GravityCellOf(boardCell->RightCell),
                                cell->upPassage, cell->downPassage}) {
        if (!source || !source->boardCell->IsEnabled() || !source->CanBeUsedAsSource()) continue;
        // The first source that is accepted wins, as a cell has one primary source link.
        if (LeadsStraightTo(source, cell) && TestRouteAllowed(source, cell) &&
            TryMakeLink(source, cell, RouteLinkPriority::Primary, StrengthOfSource(source)))
            return;
    }
}

bool RouteManager::LeadsStraightTo(const GravityCell* source, const GravityCell* dest) const {
    // If the source's bottom edge belongs to a portal, its exit decides alone and the passage
    // isn't looked at.
    if (_portalMech)
        if (auto exit = _portalMech->GetPosBehindPortalEdge(source->boardCell->Pos().BottomEdge()))
            return *exit == dest->boardCell->Pos();
    return source->downPassage == dest;
}

void RouteManager::FindSecondarySources(GravityCell* cell) {
    // The mirror of DownRight and DownLeft. Both sides are tried, so the cell can end up with two
    // secondary sources; in a column's top cell there are none.
    const BoardCell* up = cell->boardCell->UpCell;
    if (!up) return;
    for (GravityCell* source : {GravityCellOf(up->LeftCell), GravityCellOf(up->RightCell)})
        if (source && source->boardCell->IsEnabled() && source->CanBeUsedAsSource() && TestRouteAllowed(source, cell))
            TryMakeLink(source, cell, RouteLinkPriority::Secondary, StrengthOfSource(source));
}

// ---- What happens on the board

void RouteManager::OnTileFixedToCell(GravityCell* cell) {
    // A strongly fed cell, or one that already has a dest, needs no repair. Otherwise the forced
    // update lets the cells below search again, with this one among the candidates.
    if (!cell->HasStrongSource() && !cell->HasAnyDest()) UpdateRoutesAtCell(cell, true);
}

void RouteManager::OnTileUnfixedFromCell(GravityCell* cell, bool isCausedByMoveProcessStart) {
    if (isCausedByMoveProcessStart || cell->HasStrongSource() || cell->CanBeUsedAsSource()) return;
    // The cell can't feed others any more. Its dests are cut off and look for another source, and
    // those that find none pass the loss on, unless a tile is already falling towards them.
    for (GravityCell* dest : DetachDests(cell)) {
        if (!dest) continue;
        UpdateRoutesAtCell(dest, true);
        if (!dest->HasAnySource() && !dest->isDestForMoveProcess) PropagateSourcesLoss(dest);
    }
    UpdateRoutesAtCell(cell, true);
    // The emptied cell has a source and no tile on its way, so the mech is told that it can be
    // filled.
    if (cell->HasAnySource() && !cell->isDestForMoveProcess) _mech->OnRouteToCellFound(cell);
}

void RouteManager::OnMoveProcessChanged(GravityCell* fromCell, GravityCell* destCell) {
    if (!fromCell || fromCell->HasStrongSource()) return;
    // As long as something feeds the cell left behind, or another tile falls into it, its links
    // stay.
    if (!fromCell->HasAnySource() && !fromCell->isDestForMoveProcess)
        for (GravityCell* dest : DetachDests(fromCell)) {
            if (!dest) continue;
            UpdateRoutesAtCell(dest, true);
            // destCell is left out because the block below checks it on its own.
            if (!dest->HasAnySource() && dest != destCell && !dest->isDestForMoveProcess) PropagateSourcesLoss(dest);
        }
    if (!destCell->HasAnySource() && !destCell->isDestForMoveProcess) {
        UpdateRoutesAtCell(destCell, true);
        if (!destCell->HasAnySource() && !destCell->isDestForMoveProcess) PropagateSourcesLoss(destCell);
    }
    if (destCell->HasAnySource() && !destCell->isDestForMoveProcess) _mech->OnRouteToCellFound(destCell);
}

void RouteManager::PropagateSourcesLoss(GravityCell* cell) {
    // Goes down until it meets a cell that finds another source, that a tile is falling towards,
    // or that has no dests. Cells with a new source are reported to the mech.
    for (GravityCell* dest : DetachDests(cell)) {
        if (!dest) continue;
        UpdateRoutesAtCell(dest, true);
        if (dest->isDestForMoveProcess) continue;
        if (dest->HasAnySource())
            _mech->OnRouteToCellFound(dest);
        else
            PropagateSourcesLoss(dest);
    }
}

// ---- Links

static bool HasLinkFrom(const GravityCell* dest, const GravityCell* source) {
    return std::any_of(dest->secondarySourceLinks.begin(), dest->secondarySourceLinks.end(),
                       [source](const RouteLink* link) { return link->sourceCell == source; });
}

static bool HasSimilarLinkFrom(const GravityCell* dest, const GravityCell* source, RouteLinkStrength strength) {
    return std::any_of(
        dest->secondarySourceLinks.begin(), dest->secondarySourceLinks.end(), [=](const RouteLink* link) {
            // A strong link also satisfies a request for a weak one, but not the other way round.
            // This keeps a weak duplicate from being added beside it.
            return link->sourceCell == source && (link->strength == strength || strength == RouteLinkStrength::Weak);
        });
}

// In either direction.
static bool AreConnectedBySimilarLink(const GravityCell* source, const GravityCell* dest, RouteLinkStrength strength) {
    if (dest->PrimarySourceCell() == source) return dest->primarySourceLink->strength == strength;
    // A primary link of equal strength in the opposite direction also counts, so the two cells
    // don't end up feeding each other.
    if (source->PrimarySourceCell() == dest) return source->primarySourceLink->strength == strength;
    if (HasLinkFrom(dest, source)) return HasSimilarLinkFrom(dest, source, strength);
    return HasSimilarLinkFrom(source, dest, strength);
}

static bool CanTakeLink(const GravityCell* dest, RouteLinkPriority priority, RouteLinkStrength strength) {
    if (dest->hasGenerator) return false;
    // Secondary sources never stand in the way. A weak primary source gives way only to a strong
    // primary one: a strong diagonal is refused, a strong link from straight above is taken.
    return !dest->primarySourceLink ||
           (dest->primarySourceLink->strength == RouteLinkStrength::Weak && priority == RouteLinkPriority::Primary &&
            strength == RouteLinkStrength::Strong);
}

bool RouteManager::TryMakeLink(GravityCell* source, GravityCell* dest, RouteLinkPriority priority,
                               RouteLinkStrength strength) {
    if (AreConnectedBySimilarLink(source, dest, strength) || !CanTakeLink(dest, priority, strength)) return false;
    RouteLink link{priority, strength, source, dest};
    // Must come before Connect, or a primary link would be broken along with the sources it
    // replaces.
    BreakWeakerLinks(link);
    Connect(link);
    return true;
}

void RouteManager::BreakWeakerLinks(const RouteLink& newLink) {
    if (newLink.priority == RouteLinkPriority::Primary) {
        // A primary link replaces every source of the dest, diagonals included.
        BreakSources(newLink.destCell);
    } else if (newLink.strength == RouteLinkStrength::Strong) {
        // Only the weak link between the same two cells is replaced; the dest's other diagonal
        // stays. The loop must end with Break, which changes the list it runs over.
        for (RouteLink* link : newLink.sourceCell->secondaryDestLinks)
            if (link->destCell == newLink.destCell && link->strength == RouteLinkStrength::Weak) return Break(link);
    }
}

void RouteManager::Connect(const RouteLink& newLink) {
    RouteLink* link = RouteLinkPool().GetItem();
    *link = newLink;
    _activeLinks.push_back(link);
    // Read before the link is attached, because afterwards the answer would be true in any case.
    const bool hadSource = link->destCell->HasSourceLink();
    if (link->priority == RouteLinkPriority::Primary) {
        link->sourceCell->primaryDestLink = link;
        link->destCell->primarySourceLink = link;
    } else {
        link->sourceCell->secondaryDestLinks.Add(link);
        link->destCell->secondarySourceLinks.Add(link);
    }
    _stoppers->ScheduleTryClear(link->sourceCell);
    if (!hadSource) _stoppers->ScheduleTrySet(link->destCell);
}

void RouteManager::Break(RouteLink* link) {
    // The link must be active, so it can be broken just once.
    _activeLinks.erase(std::find(_activeLinks.begin(), _activeLinks.end(), link));
    if (link->priority == RouteLinkPriority::Primary) {
        // Connect can overwrite a source's primaryDestLink while the older link is still active.
        // Breaking that older link must not clear the newer one.
        if (link->sourceCell->primaryDestLink == link) link->sourceCell->primaryDestLink = nullptr;
        if (link->destCell->primarySourceLink == link) link->destCell->primarySourceLink = nullptr;
    } else {
        link->sourceCell->secondaryDestLinks.Remove(link);
        link->destCell->secondarySourceLinks.Remove(link);
    }
    _stoppers->ScheduleTrySet(link->sourceCell);
    // Comes last, as the fields of the link are read up to here.
    RouteLinkPool().ReleaseItem(link);
}

void RouteManager::BreakSources(GravityCell* cell) {
    // Break clears the pointer and shortens the lists itself. hasGenerator isn't touched.
    if (cell->primarySourceLink) Break(cell->primarySourceLink);
    while (!cell->secondarySourceLinks.empty()) Break(cell->secondarySourceLinks.back());
}

// Unlike Clear, this goes through Break, so the cells forget their links and the stoppers are
// scheduled.
void RouteManager::BreakAllLinks() {
    while (!_activeLinks.empty()) Break(_activeLinks.back());
}

RouteManager::DestCells RouteManager::DetachDests(GravityCell* cell) {
    // Slot 0 is for the primary dest and is null without one, so callers test each entry. The
    // cells are copied out before their links go back to the pool, which lets callers rebuild
    // links while they walk the result.
    DestCells dests{cell->PrimaryDestCell()};
    if (cell->primaryDestLink) Break(cell->primaryDestLink);
    for (size_t i = 1; !cell->secondaryDestLinks.empty(); ++i) {
        dests[i] = cell->secondaryDestLinks.back()->destCell;
        Break(cell->secondaryDestLinks.back());
    }
    return dests;
}

}  // namespace match3
