#pragma once
#include <memory>
#include <string_view>
#include <vector>

namespace match3 {

class BaseLevelMech;
class BaseMech;
class BlockImporter;

enum class InLevelIncludingPolicy {
    Always,
    Optional,  // in a round only if the level has a block of this mechanic
};

enum class LevelDataImportingPolicy {
    Never,     // the mechanic has no level data
    Optional,  // a level without a block of this mechanic gets its defaults
    Always,
};

// A version of a mechanic's level block, and what reads it.
struct BlockVersion {
    int version;
    std::unique_ptr<BlockImporter> (*create)(int mechId);
};

// What the registry knows of a mechanic.
struct MechDescriptor {
    int Id;
    const char* Name;  // also the name of its level block
    InLevelIncludingPolicy IncludingPolicy;
    LevelDataImportingPolicy DataPolicy;
    std::unique_ptr<BaseMech> (*CreateMech)();
    std::unique_ptr<BaseLevelMech> (*CreateLevelMech)() = nullptr;
    std::vector<BlockVersion> Blocks = {};
    bool SupportsMultipleRoundGoals = false;

    bool IsCore() const;  // whether it is the board, which has to be read before all other blocks
    // What reads blocks of that version; null for an unknown one.
    std::unique_ptr<BlockImporter> CreateDataBlockImporter(int blockVersion) const;
};

struct ColorDescriptor {
    int Id;
    const char* Name;
};

// The catalogue of the model. The order of the mechanics is their order in every round, and through it decides who is
// loaded, started, updated and asked first.
struct M3 {
    static constexpr std::string_view ProjectName = "zembrel";
    static constexpr std::string_view ProjectNameCode = "ZRL";
    static constexpr int Version = 9;      // the newest level blocks that can be read
    static constexpr int CoreVersion = 3;  // the newest version of board blocks that can be read

    static constexpr int DEFAULT_TILE_BLOW_TIME = 250;  // a cell stays locked so long after its tile blew

    static const std::vector<int>& ColorIds();  // 1 to 8 and 10: don't use them as positions in a list
    static const ColorDescriptor* FindColorById(int colorId);

    static const std::vector<MechDescriptor>& Mechs();
    static const MechDescriptor* FindMechById(int mechId);
    static const MechDescriptor* FindMechByName(std::string_view name);
};

}  // namespace match3
