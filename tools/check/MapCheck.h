#pragma once
#include <string>
#include <vector>

class Shelf;

// What the tables want to see of a zone on the map.
struct ZoneOnMap {
    std::string bundle;  // of its part
    int order = 0;
    size_t levels = 0, statues = 0;  // of all zones of that part
};

// Names the zones that can't be shown as the tables have them. Objects are made for it: there has to be a stage.
std::vector<std::string> CheckMap(const std::vector<ZoneOnMap>& zones, const Shelf& shelf);
