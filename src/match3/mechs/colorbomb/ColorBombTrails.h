#pragma once
#include "match3/core/CellList.h"

namespace match3 {

class M3Randomizer;

// What flies from a blowing colour bomb to one of its targets.
struct ColorBombTrailStruct {
    BoardCell* TargetCell;
    float FlyTime;    // ms
    float DelayTime;  // ms from the blow to the start of the flight

    int ArrivalTime() const { return static_cast<int>(DelayTime + FlyTime); }
};

// How fast trails fly: the more there are, the faster.
struct ColorBombTrailPace {
    int flyTime;  // the time that few trails fly, in ms; the first one starts after the same time
    int minFlyTime;
    int flyTimeKoef;

    int GetFlyTime(size_t targetCount) const;
};

// Sends a trail to every target: in turn over the four quadrants around the origin, to a random target in each.
void MakeColorBombTrails(const BoardCell* originCell, const CellList& targetCells, const ColorBombTrailPace& pace,
                         M3Randomizer& random, List<ColorBombTrailStruct>& trails);

}  // namespace match3
