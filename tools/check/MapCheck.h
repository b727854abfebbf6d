#pragma once
#include <string>
#include <vector>

class Shelf;

// What the tables want to see of a zone on the map.
struct ZoneOnMap {
    std::string bundle;  // the bundle with the part of the map on which the zone is
    int order = 0;
    size_t levels = 0, statues = 0;  // how many levels and statues all zones of that part have
};

// Names the zones that can't be shown as the tables have them. Objects are made for it: there has to be a stage.
std::vector<std::string> CheckMap(const std::vector<ZoneOnMap>& zones, const Shelf& shelf);
