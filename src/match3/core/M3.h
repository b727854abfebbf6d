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
    Optional,  // only if the level has a block of it
};

enum class LevelDataImportingPolicy {
    Never,     // it has none
    Optional,  // defaults without a block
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
    const char* Name;  // of its level block too
    InLevelIncludingPolicy IncludingPolicy;
    LevelDataImportingPolicy DataPolicy;
    std::unique_ptr<BaseMech> (*CreateMech)();
    std::unique_ptr<BaseLevelMech> (*CreateLevelMech)() = nullptr;
    std::vector<BlockVersion> Blocks = {};
    bool SupportsMultipleRoundGoals = false;

    bool IsCore() const;  // the board, without which nothing else can be read
    std::unique_ptr<BlockImporter> CreateDataBlockImporter(int blockVersion) const;  // null for an unknown version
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
    static constexpr int CoreVersion = 3;  // and the newest board blocks

    static constexpr int DEFAULT_TILE_BLOW_TIME = 250;  // a cell stays locked so long after its tile blew

    static const std::vector<int>& ColorIds();  // 1 to 8 and 10: never an index
    static const ColorDescriptor* FindColorById(int colorId);

    static const std::vector<MechDescriptor>& Mechs();
    static const MechDescriptor* FindMechById(int mechId);
    static const MechDescriptor* FindMechByName(std::string_view name);
};

}  // namespace match3
