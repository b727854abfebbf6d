/*
 * Keeps the short lists of diagonal links and answers where a cell can get its tiles from. The
 * lists hold bare pointers and own nothing.
 */
#include "match3/mechs/gravity/GravityCell.h"

#include <fmt/core.h>

#include <algorithm>
#include <stdexcept>

#include "match3/core/BoardCell.h"

namespace match3 {

std::string RouteLink::ToString() const {
    return fmt::format("{} >> {} - {} - {}", sourceCell->ToString(), destCell->ToString(),
                       priority == RouteLinkPriority::Primary ? "Primary" : "Secondary",
                       strength == RouteLinkStrength::Strong ? "Strong" : "Weak");
}

void SecondaryLinks::Add(RouteLink* link) {
    // Thrown before anything changes, as a third link would be written past the array.
    if (_count == static_cast<int>(_links.size())) throw std::logic_error("too many secondary links!");
    _links[static_cast<size_t>(_count++)] = link;
}

bool SecondaryLinks::Remove(const RouteLink* link) {
    auto last = _links.begin() + _count;
    auto place = std::find(_links.begin(), last, link);
    if (place == last) return false;
    // Closes the gap and keeps the order: taking the first of two links moves the second to place
    // 0. The old pointer in place 1 stays but lies beyond end().
    std::copy(place + 1, last, place);
    --_count;
    return true;
}

static bool IsStrong(const RouteLink* link) { return link->strength == RouteLinkStrength::Strong; }

bool GravityCell::HasStrongPrimarySource() const {
    // A generator is a strong source without having any link.
    return hasGenerator || (primarySourceLink && IsStrong(primarySourceLink));
}

bool GravityCell::HasStrongSource() const {
    return HasStrongPrimarySource() || std::any_of(secondarySourceLinks.begin(), secondarySourceLinks.end(), IsStrong);
}

bool GravityCell::CanBeUsedAsSource() const { return isDestForMoveProcess || boardCell->fixedTile || HasAnySource(); }
std::string GravityCell::ToString() const { return boardCell->ToString(); }

}  // namespace match3
