/*
 * Reads the marks of colour groups from a level block into the cells that the painter mech later
 * uses.
 */
#include "match3/mechs/painter/PainterLevelMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {
struct PainterBlock {
    std::vector<int> colorGroupMarks;
    FIELDS(colorGroupMarks)
    void Import(PainterLevelMech& data, const BlockArea& area) const {
        data.ColorGroupMarkedCells = area.Marks(colorGroupMarks);
    }
    // A block without marks asks for no version at all.
    int GetMinRequiredVersion(int version) const { return colorGroupMarks.empty() ? 0 : version; }
};
}  // namespace

std::vector<BlockVersion> PainterBlocks() { return {{1, BlockImporterOf<PainterBlock, PainterLevelMech>::Create}}; }

}  // namespace match3
