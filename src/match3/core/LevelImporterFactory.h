#pragma once
#include "match3/core/LevelImporter.h"

namespace match3 {

// A level of which a tool has the blocks in memory, as records or as their texts.
struct BackupLevelData {
    struct Block {
        std::string id;   // the mechanic's name
        int version = 0;  // of the block
        std::string data;
    };
    std::vector<Block> blocks;

    template <class Record>
    void Add(std::string id, int version, const Record& record) {
        blocks.push_back({std::move(id), version, ToJson(record)});
    }
};

struct LevelImporterFactory {
    static std::shared_ptr<const JsonLevelImporter> CreateImporterFromJsonText(std::string_view jsonText,
                                                                               std::string fileName);
    static std::shared_ptr<const JsonLevelImporter> CreateImporterFromFile(const std::string& fileName);
    // As if it had been read from that file, by this version of the game.
    static std::shared_ptr<const JsonLevelImporter> CreateImporterFromBackup(const BackupLevelData& backup,
                                                                             std::string fileName);
};

}  // namespace match3
