#pragma once
#include "match3/core/Grid.h"
#include "match3/core/LevelImporter.h"

namespace match3 {

// One cell of an element that breaks layer by layer, as the level has it.
struct CellLayers {
    GridCell Pos;
    int Level;
};

// Such a cell as level files have it.
struct CellLayersEntry {
    int p = 0, l = 0;
    FIELDS(p, l)
    CellLayers Read(const BlockArea& area, int highest) const { return {area.Cell(p), area.Level(l, highest)}; }
};

}  // namespace match3
