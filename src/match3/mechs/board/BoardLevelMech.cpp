/*
 * Reads the board's block of a level file into BoardLevelMech. The JSON text is kept in a
 * BoardBlock, from which GetBoardArea tells the area and Import writes the area and the enabled
 * cells. LoadSourceJsonText has to come first, or a board with its own size comes out with 0 rows
 * and 0 columns.
 */
#include "match3/mechs/board/BoardLevelMech.h"

#include "match3/core/LevelImporter.h"
#include "match3/core/MechId.h"

namespace match3 {

namespace {

struct BoardBlock {
    int rowCount = 0, colCount = 0;
    std::vector<int> cells;
    FIELDS(rowCount, colCount, cells)
};

// Boards of version 1 have 9 rows and 11 columns, whatever they say.
template <bool HasSize>
class BoardBlockImporter final : public BlockImporter, public IBoardAreaSource {
public:
    using BlockImporter::BlockImporter;
    static std::unique_ptr<BlockImporter> Create(int mechId) { return std::make_unique<BoardBlockImporter>(mechId); }

    void LoadSourceJsonText(std::string_view text) override { FromJson(text, _block); }
    GridRect GetBoardArea() const override {
        return HasSize ? GridRect(0, 0, _block.rowCount, _block.colCount) : GridRect(0, 0, 9, 11);
    }
    void Import(BaseLevelMech& levelMech) const override {
        auto& board = dynamic_cast<BoardLevelMech&>(levelMech);
        board.Area = GetBoardArea();
        board.EnabledCells = _area.Cells(_block.cells);
    }

private:
    BoardBlock _block;
};

}  // namespace

std::vector<BlockVersion> BoardBlocks() {
    return {{1, BoardBlockImporter<false>::Create},
            {2, BoardBlockImporter<true>::Create},
            {3, BoardBlockImporter<true>::Create}};
}

std::unique_ptr<BlockImporter> CreateLegacyBoardBlockImporter(int blockVersion) {
    // Old version 20 becomes 1, so its area is 9 by 11 whatever the text says; 23 becomes 2, and 1
    // and 31 become 3, which take the size from the text. Other numbers give 0, which BoardBlocks
    // does not list.
    const int version = blockVersion == 20                        ? 1
                        : blockVersion == 23                      ? 2
                        : blockVersion == 1 || blockVersion == 31 ? 3
                                                                  : 0;
    return M3::FindMechById(MechId::BOARD)->CreateDataBlockImporter(version);
}

}  // namespace match3
