/*
 * Every way of making an importer ends in the one that takes JSON text, so a level from a file, a
 * string or memory goes through the same reading. Blocks in memory are first written out as a
 * whole level file and then parsed again. Whatever the importer's constructor throws passes on to
 * the caller.
 */
#include "match3/core/LevelImporterFactory.h"

#include "base/File.h"
#include "match3/core/M3.h"

namespace match3 {

std::shared_ptr<const JsonLevelImporter> LevelImporterFactory::CreateImporterFromJsonText(std::string_view jsonText,
                                                                                          std::string fileName) {
    return std::make_shared<JsonLevelImporter>(jsonText, std::move(fileName));
}

std::shared_ptr<const JsonLevelImporter> LevelImporterFactory::CreateImporterFromFile(const std::string& fileName) {
    return CreateImporterFromJsonText(ReadFile(fileName), fileName);
}

std::shared_ptr<const JsonLevelImporter> LevelImporterFactory::CreateImporterFromBackup(const BackupLevelData& backup,
                                                                                        std::string fileName) {
    Json::List blocks;
    // The block's data goes in as a JSON string that holds its text, not as a nested record.
    for (const auto& [id, version, data] : backup.blocks)
        blocks.push_back(Json::Record{{"id", id}, {"reqVer", int64_t{version}}, {"data", data}});
    const Json level = Json::Record{{"project", std::string(M3::ProjectName)},
                                    {"buildVer", int64_t{M3::Version}},
                                    {"buildCoreVer", int64_t{M3::CoreVersion}},
                                    {"blocks", blocks}};
    return CreateImporterFromJsonText(level.Write(), std::move(fileName));
}

}  // namespace match3
