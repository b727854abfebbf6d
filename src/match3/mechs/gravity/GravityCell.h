#pragma once
#include <array>
#include <cstddef>
#include <string>

namespace match3 {

class BoardCell;
struct GravityCell;

enum class RouteLinkPriority { Primary, Secondary };
enum class RouteLinkStrength { Strong, Weak };

// One step of a route. A primary link carries a tile straight on, a secondary one diagonally past an obstacle. A strong
// link traces back to a generator, a weak one to a cell that merely holds a tile.
struct RouteLink {
    RouteLinkPriority priority;
    RouteLinkStrength strength;
    GravityCell* sourceCell;
    GravityCell* destCell;

    std::string ToString() const;
};

// The secondary links on one side of a cell, in the order they were added. There are never more than two: each joins
// the cell to one of its two upper or two lower diagonals.
class SecondaryLinks {
public:
    int size() const { return _count; }
    bool empty() const { return _count == 0; }
    RouteLink* operator[](int index) const { return _links[static_cast<size_t>(index)]; }
    RouteLink* back() const { return (*this)[_count - 1]; }
    RouteLink* const* begin() const { return _links.data(); }
    RouteLink* const* end() const { return _links.data() + _count; }
    void Add(RouteLink* link);
    bool Remove(const RouteLink* link);  // false if the link isn't among them

private:
    std::array<RouteLink*, 2> _links{};
    int _count = 0;
};

// What an undo brings back of a gravity cell, beside the links.
struct GravityCellState {
    // The next cell up along the fall, past holes and through portals; downPassage is its counterpart.
    GravityCell* upPassage = nullptr;
    GravityCell* downPassage = nullptr;
    bool upIsPortal = false;
    bool downIsPortal = false;
    int passThroughCount = 0;  // how many elements let tiles pass behind them here: the fall goes on to the cell beyond
    bool hasGenerator = false;  // an active generator feeds this cell, which therefore has no source links
    bool isStopper = false;     // the cell holds a tile that can't move on
};

// What gravity knows of one board cell: where its tiles come from and where they go on to. They always leave downwards.
struct GravityCell : GravityCellState {
    explicit GravityCell(BoardCell* cell) : boardCell(cell) {}

    BoardCell* boardCell;

    RouteLink* primarySourceLink = nullptr;
    RouteLink* primaryDestLink = nullptr;
    SecondaryLinks secondarySourceLinks;
    SecondaryLinks secondaryDestLinks;

    bool isDestForMoveProcess = false;  // a tile is falling towards this cell

    // What the next batch of extra actions does with this cell.
    bool trySetStopperScheduled = false;
    bool tryClearStopperScheduled = false;
    bool tryStartMoveScheduled = false;

    GravityCell* PrimarySourceCell() const { return primarySourceLink ? primarySourceLink->sourceCell : nullptr; }
    GravityCell* PrimaryDestCell() const { return primaryDestLink ? primaryDestLink->destCell : nullptr; }
    bool HasSourceLink() const { return primarySourceLink || !secondarySourceLinks.empty(); }
    bool HasAnySource() const { return hasGenerator || HasSourceLink(); }
    bool HasStrongPrimarySource() const;
    bool HasStrongSource() const;
    bool HasAnyDest() const { return primaryDestLink || !secondaryDestLinks.empty(); }
    bool CanBeUsedAsSource() const;
    std::string ToString() const;  // the cell's place as a text
};

}  // namespace match3
