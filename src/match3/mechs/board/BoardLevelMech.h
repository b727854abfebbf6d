#pragma once
#include <memory>
#include <vector>

#include "match3/core/GridRect.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

class BoardLevelMech : public BaseLevelMech {
public:
    GridRect Area;
    std::vector<GridCell> EnabledCells;  // in the order of the file
};

// The board's block says where the cells of all the others lie.
class IBoardAreaSource {
public:
    virtual GridRect GetBoardArea() const = 0;

protected:
    ~IBoardAreaSource() = default;
};

std::vector<BlockVersion> BoardBlocks();
// For level files from before the core version.
std::unique_ptr<BlockImporter> CreateLegacyBoardBlockImporter(int blockVersion);

}  // namespace match3
