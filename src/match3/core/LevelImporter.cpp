/*
 * Turns the JSON text of a level into one block importer for each block and refuses files that
 * this build cannot play. The constructor reads the frame, checks versions, creates the importers,
 * adds a missing goal block, and only then asks the board's importer for the area, which it hands
 * to all of them. BlockArea uses that area to check the cells, levels and colours that blocks
 * name. Refusals are thrown as M3Exception, and those about the whole file mostly carry a number
 * of their own.
 */
#include "match3/core/LevelImporter.h"

#include <algorithm>

#include "match3/core/M3.h"
#include "match3/core/MechId.h"
#include "match3/mechs/board/BoardLevelMech.h"
#include "match3/mechs/goal/GoalLevelMech.h"

namespace match3 {

namespace {

constexpr const char* Sender = "JsonLevelImporter";
constexpr int MaxBoardSide = 16;  // level files are downloaded, and painting a huge board would take minutes

struct LevelPreviewData {  // of a file that may be written in another way
    int buildVer = 0;
    FIELDS(buildVer)
};
struct LevelData {
    struct Block {
        std::string id;
        int reqVer = 0;
        std::string data;
        FIELDS(id, reqVer, data)
    };
    std::string project;
    int buildCoreVer = 0;
    std::vector<Block> blocks;
    FIELDS(project, buildCoreVer, blocks)
};

// The result is a view into the given text, which must outlive it.
std::string_view WithoutPrefix(std::string_view blockId) {
    constexpr std::string_view prefix = "mech:";  // of old files
    return blockId.starts_with(prefix) ? blockId.substr(prefix.size()) : blockId;
}

LevelData ReadFrame(std::string_view text) {
    if (text.empty()) throw M3Exception(Sender, "Source JSON is null or empty!", 1);
    LevelData level;
    try {
        const Json source = Json::Parse(text);
        // The preview is read before the full layout, so a file whose buildVer is 0 is refused
        // with code 3 before its blocks are looked at.
        LevelPreviewData preview;
        json::Read(source, preview);
        if (preview.buildVer == 0) throw M3Exception(Sender, "Invalid buildVer!", 3);
        json::Read(source, level);
    } catch (const JsonError& error) {
        throw M3Exception(Sender, "Source JSON is invalid!", 2, error.what());
    }
    if (level.project != M3::ProjectName)
        throw M3Exception(Sender, fmt::format("Wrong project (got:{}, need:{})!", level.project, M3::ProjectName), 7);
    return level;
}

// Looks for the block with the highest reqVer in one group, core or not, and compares only that
// one with the newest supported version. With versions 3, 7 and 7 against 5 the complaint names
// the first 7.
void CheckVersions(const LevelData& level, bool ofCore, int newest, const char* complaint, int code) {
    const LevelData::Block* most = nullptr;
    for (const LevelData::Block& block : level.blocks) {
        const MechDescriptor* mech = M3::FindMechByName(WithoutPrefix(block.id));
        // A block of an unknown mechanic counts as not core, so a file from a newer build can fail
        // here with a version message before CreateBlockImporter finds no importer for it.
        if ((mech && mech->IsCore()) == ofCore && (!most || block.reqVer > most->reqVer)) most = &block;
    }
    if (most && most->reqVer > newest)
        throw M3Exception(Sender, fmt::format("{} {}+ required for mech: {}!", complaint, most->reqVer, most->id),
                          code);
}

std::unique_ptr<BlockImporter> CreateBlockImporter(const LevelData::Block& block, bool legacyBoardMode) {
    std::unique_ptr<BlockImporter> importer;
    // The id is compared as written, so a board block with the old prefix takes the registry's
    // importer even in legacy mode.
    if (legacyBoardMode && block.id == "board")
        importer = CreateLegacyBoardBlockImporter(block.reqVer);
    else if (const MechDescriptor* mech = M3::FindMechByName(WithoutPrefix(block.id)))
        importer = mech->CreateDataBlockImporter(block.reqVer);
    // An unknown mechanic and a factory that returned null both end here, so callers always get an
    // importer.
    if (!importer)
        throw M3Exception("BaseBlockImporterFactory",
                          fmt::format("Can't create importer for block: {}, for version: {}", block.id, block.reqVer));
    return importer;
}

}  // namespace

// ---- BlockArea

GridCell BlockArea::Cell(int index) const {
    // On a board of 3 rows and 4 columns indexes 0 to 11 pass, and 11 is the last cell of the
    // third row. The check is needed because GetCellByIndex has none.
    if (index < 0 || index >= _area.CellCount()) Refuse(fmt::format("cell {} lies outside the board", index));
    return _area.GetCellByIndex(index);
}

std::vector<GridCell> BlockArea::Cells(const std::vector<int>& indexes) const {
    std::vector<GridCell> cells;
    for (int index : indexes) cells.push_back(Cell(index));
    return cells;
}

std::vector<GridCell> BlockArea::Marks(const std::vector<int>& indexes) const {
    std::vector<GridCell> cells;
    for (int index : indexes) cells.push_back(Mark(index));
    return cells;
}

void BlockArea::Check(const GridCell& cell) const {
    if (!_area.HasCell(cell)) Refuse(fmt::format("cell {} lies outside the board", cell.ToString()));
}

int BlockArea::Level(int level, int highest) const {
    if (level < 1 || level > highest) Refuse(fmt::format("no element has {} levels", level));
    return level;
}

std::optional<int> BlockArea::Color(int color) const {
    // Anything below 1 means no colour and is no error; only a positive id missing from the table
    // is refused.
    if (color < 1) return {};
    if (!M3::FindColorById(color)) Refuse(fmt::format("there is no colour {}", color));
    return color;
}

// It never returns, so the checks above need no branch after calling it.
void BlockArea::Refuse(const std::string& why) const {
    throw M3Exception(Sender, fmt::format("Block {}: {}!", _blockName, why));
}

std::vector<LegacyGoal> LegacyGoalSwitch::Goals(size_t elementCount) const {
    if (on != 1) return {};
    // The last value is true only if there are elements and cnt equals their number: 5 of 5 gives
    // true, 0 of 0 false.
    return {{cnt, 0, elementCount > 0 && cnt == static_cast<int>(elementCount)}};
}

std::vector<LegacyGoal> LegacyGoalChoice::Goals(size_t elementCount) const {
    const int all = static_cast<int>(elementCount);
    // Type 1 ignores cnt and takes the number of elements, type 2 takes cnt as it stands, and
    // other types give no goal.
    if (type == 1) return {{all, 0, true}};
    if (type == 2) return {{cnt, 0, cnt == all}};
    return {};
}

// ---- JsonLevelImporter

JsonLevelImporter::JsonLevelImporter(std::string_view jsonText, std::string fileName) : _fileName(std::move(fileName)) {
    const LevelData level = ReadFrame(jsonText);
    // A file with buildCoreVer 0 skips the core check and, below, has its board block read in
    // legacy mode.
    if (level.buildCoreVer >= 1) CheckVersions(level, true, M3::CoreVersion, "CoreVersion", 4);
    CheckVersions(level, false, M3::Version, "Version", 5);
    for (const LevelData::Block& block : level.blocks) {
        _blockImporters.push_back(CreateBlockImporter(block, level.buildCoreVer == 0));
        _blockImporters.back()->LoadSourceJsonText(block.data);
    }
    // This has to follow the loop, since HasMech searches the importers made so far, and to
    // precede the handing out of the area, so that an added goal block gets it too.
    AddMissingBlocks();
    const GridRect area = ReadBoardArea();
    for (auto& importer : _blockImporters) {
        const MechDescriptor* mech = M3::FindMechById(importer->RelatedMechId);
        importer->LoadBoardArea({mech->Name, area});
        if (mech->IncludingPolicy == InLevelIncludingPolicy::Optional) _extraMechIds.push_back(mech->Id);
    }
}

void JsonLevelImporter::AddMissingBlocks() {
    for (const MechDescriptor& mech : M3::Mechs()) {
        if (mech.IncludingPolicy != InLevelIncludingPolicy::Always ||
            mech.DataPolicy != LevelDataImportingPolicy::Always || HasMech(mech.Id))
            continue;
        // Only goals can be made up from the other blocks; any other mechanic that must have data
        // stops the import with code 6.
        if (mech.Id != MechId::GOAL)
            throw M3Exception(Sender, fmt::format("Can't create importer for missing block: {}", mech.Name), 6);
        _blockImporters.push_back(CreateMissingGoalBlockImporter(_blockImporters));
    }
}

GridRect JsonLevelImporter::ReadBoardArea() const {
    const GridRect area = dynamic_cast<const IBoardAreaSource&>(GetMech(MechId::BOARD)).GetBoardArea();
    // The area comes from the file, so it is checked before any block receives it: 16 by 16
    // passes, 17 by 4 does not.
    if (area.rowCount < 1 || area.colCount < 1 || area.rowCount > MaxBoardSide || area.colCount > MaxBoardSide)
        throw M3Exception(Sender, fmt::format("Block board: no board can have {} rows and {} columns!", area.rowCount,
                                              area.colCount));
    return area;
}

bool JsonLevelImporter::HasMech(int mechId) const {
    return std::any_of(_blockImporters.begin(), _blockImporters.end(),
                       [mechId](auto& importer) { return importer->RelatedMechId == mechId; });
}

// If two blocks belong to the same mechanic, the first in the list wins. The importer stays owned
// by this object, and an absent one throws, so callers that can do without it ask HasMech first.
const BlockImporter& JsonLevelImporter::GetMech(int mechId) const {
    for (auto& importer : _blockImporters)
        if (importer->RelatedMechId == mechId) return *importer;
    throw M3Exception(Sender, fmt::format("cant find mech block importer for: {}", M3::FindMechById(mechId)->Name));
}

}  // namespace match3
