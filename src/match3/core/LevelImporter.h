#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include <fmt/core.h>
#include "base/Json.h"

#include "match3/core/GridRect.h"
#include "match3/core/Level.h"

namespace match3 {

// Where the cells of a level block lie. Blocks name cells and edges by index.
class BlockArea {
public:
    BlockArea() = default;
    BlockArea(const char* blockName, const GridRect& area) : _blockName(blockName), _area(area) {}

    GridCell Cell(int index) const;          // the cell with that index; an index outside the area refuses the level
    void Check(const GridCell& cell) const;  // refuses the level if the cell lies outside the area
    std::vector<GridCell> Cells(const std::vector<int>& indexes) const;
    // The cell with that index. One outside the area is let through: a mark there means nothing, and does no harm.
    GridCell Mark(int index) const { return _area.GetCellByIndex(index); }
    std::vector<GridCell> Marks(const std::vector<int>& indexes) const;
    // The number of layers of an element; fewer than 1 or more than `highest` refuse the level.
    int Level(int level, int highest) const;
    GridEdge Edge(int index) const { return _area.GetEdgeByIndex(index); }
    std::optional<int> Color(int color) const;  // no colour for an id below 1; an unknown id refuses the level
    [[noreturn]] void Refuse(const std::string& why) const;

private:
    const char* _blockName = "";
    GridRect _area;
};

// A goal as old level files have it: in the block of what is counted.
struct LegacyGoal {
    int count = 0;
    int subId = 0;
    bool allMode = false;
};

// The legacy goal that most old blocks have.
struct LegacyGoalSwitch {
    int on = 0;
    int cnt = 0;
    FIELDS(on, cnt)
    // With `elementCount` the goal is for all elements if the switch asks for that many.
    std::vector<LegacyGoal> Goals(size_t elementCount = 0) const;
};

// A legacy goal for elements: none, all of them, or so many.
struct LegacyGoalChoice {
    int type = 0;
    int cnt = 0;
    FIELDS(type, cnt)
    std::vector<LegacyGoal> Goals(size_t elementCount) const;
};

// One block of a level file, read by the reader of its version.
class BlockImporter {
public:
    explicit BlockImporter(int mechId) : RelatedMechId(mechId) {}
    virtual ~BlockImporter() = default;
    const int RelatedMechId;
    int Version = 0;  // the version of the block's format

    // The version of the game that a level needs for this block, for tools that write levels: often 0 for an empty one.
    // What a file states is the block's own version, by which its reader is found.
    virtual int GetMinRequiredVersion() const { return Version; }

    virtual void LoadSourceJsonText(std::string_view text) = 0;
    void LoadBoardArea(const BlockArea& area) { _area = area; }
    virtual void Import(BaseLevelMech& levelMech) const = 0;
    virtual std::vector<LegacyGoal> EnumerateLegacyGoals() const { return {}; }

protected:
    BlockArea _area;
};

// Of a record that names its JSON keys as FIELDS and puts itself into the level's data:
//
//     void Import(BombLevelMech& data, const BlockArea& area) const;
//     std::vector<LegacyGoal> LegacyGoals() const;                    // if it has any
//     int GetMinRequiredVersion(int version) const;                   // if it isn't always its version
template <class Block, class LevelMech>
class BlockImporterOf final : public BlockImporter {
public:
    using BlockImporter::BlockImporter;
    static std::unique_ptr<BlockImporter> Create(int mechId) { return std::make_unique<BlockImporterOf>(mechId); }

    const Block& Source() const { return _block; }
    void LoadSourceJsonText(std::string_view text) override { FromJson(text, _block); }
    int GetMinRequiredVersion() const override {
        if constexpr (requires { _block.GetMinRequiredVersion(Version); }) return _block.GetMinRequiredVersion(Version);
        return Version;
    }
    void Import(BaseLevelMech& levelMech) const override { _block.Import(dynamic_cast<LevelMech&>(levelMech), _area); }
    std::vector<LegacyGoal> EnumerateLegacyGoals() const override {
        if constexpr (requires { _block.LegacyGoals(); }) return _block.LegacyGoals();
        return {};
    }

private:
    Block _block;
};

// A level file, checked and taken apart. Whatever is wrong with it throws, an M3Exception with its code or a JsonError.
class JsonLevelImporter {
public:
    JsonLevelImporter(std::string_view jsonText, std::string fileName);

    const std::string& GetFileName() const { return _fileName; }
    // The mechs of this level that not every level has.
    const std::vector<int>& EnumerateExtraMechIds() const { return _extraMechIds; }
    bool HasMech(int mechId) const;
    const BlockImporter& GetMech(int mechId) const;

private:
    void AddMissingBlocks();
    GridRect ReadBoardArea() const;

    std::string _fileName;
    std::vector<std::unique_ptr<BlockImporter>> _blockImporters;
    std::vector<int> _extraMechIds;
};

}  // namespace match3
