#pragma once

namespace match3 {

struct GravityCell;
class GravityMech;

// Keeps the marks on cells whose tiles can't move on, past which tiles above may slide diagonally. Changes of links
// come in bursts, so their consequences wait for one batch a millisecond later.
class Stoppers {
public:
    explicit Stoppers(GravityMech* mech) : _mech(mech) {}

    void TrySet(GravityCell* cell);  // marks the cell if its tile can't move on, then its sources in the same way
    void Clear(GravityCell* cell);   // takes the mark off the cell and off all above it, without looking at their tiles

    void ScheduleTrySet(GravityCell* cell);
    void ScheduleTryClear(GravityCell* cell);
    void ScheduleTryStartMove(GravityCell* cell);

private:
    void TryClear(GravityCell* cell);
    void Schedule(bool GravityCell::*request, GravityCell* cell);
    void PerformScheduledExtraActions();

    GravityMech* _mech;
    bool _extraActionsScheduled = false;
};

}  // namespace match3
