/*
 * Packs levels and tables for shipping. PackLevels writes the level files and fills the rows for
 * them in MadeTables; these become the JSON document into which the tables of content/library are
 * merged. Each language then gets a copy with the tables of its own folder merged over it. Names
 * in the lists carry a checksum of the text, so changed content is listed under another name.
 */
#include "pack/Library.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "base/File.h"
#include "base/Text.h"
#include "engine/content/Archive.h"
#include "engine/device/Gzip.h"
#include "game/library/LibraryFileList.h"
#include "game/shared/LevelsCacheInfo.h"
#include "level/LevelFile.h"
#include "pack/Files.h"
#include "pack/Rewards.h"

namespace fs = std::filesystem;
using game::shared::LevelsCacheInfo;

namespace {

constexpr const char* DefaultLocale = "en";  // for players whose language isn't there

// Rows that the packer makes; the tables add to them.
struct LevelRow {
    struct TypeLevel {
        int typeLevel = 0, levelData = 0;
        FIELDS(typeLevel, levelData)
    };
    int id = 0;
    std::string file;
    int pointId = 0;
    TypeLevel typeLevel;
    size_t size = 0;
    int difficulty = 0;
    FIELDS(id, file, pointId, typeLevel, size, difficulty)
};
struct ZoneRow {
    int id = 0;
    std::vector<int> levels;
    FIELDS(id, levels)
};
struct Control {
    struct Client {
        int lastLevel = 0;
        std::string testLevel;
        FIELDS(lastLevel, testLevel)
    };
    Client client;
    FIELDS(client)
};
// MergeTables matches these by file name: level.json adds to `level` or changes its rows.
struct MadeTables {
    std::vector<game::shared::BundleLibItem> bundle;
    std::vector<LevelRow> level;
    std::vector<ZoneRow> zone;
    Control control;
    FIELDS(bundle, level, zone, control)
};

std::string ShortSum(const std::string& bytes) { return fmt::format("{:08x}", engine::Archive::Checksum(bytes)); }

// Levels are files called like their ids: 7.level.
std::map<int, fs::path> LevelFilesById(const fs::path& folder) {
    std::map<int, fs::path> files;
    for (auto& file : FilesOfType(folder, ".level"))
        if (!files.emplace(text::ToNumber<int>(file.stem().string()).value_or(0), file).second || files.contains(0))
            throw std::runtime_error(fmt::format("{}: its name is to be a number of its own", file.string()));
    return files;
}

// The level for developers' tests is on no map.
void PackLevels(const fs::path& content, const fs::path& shipped, MadeTables& tables) {
    LevelsCacheInfo list;
    OrderedSet<std::string> names;
    auto ship = [&](const std::string& folder, const std::string& text) {
        // Devices keep a copy by this name, so a changed level has another.
        std::string name = fmt::format("{}/{}", folder, ShortSum(text)), file = text::Replace(name, "/", "_");
        names.insert(file);
        WriteIfOther(shipped / file, text);
        return name;
    };
    std::map<int, ZoneRow> zones;
    // The map goes by rising ids, so `lastLevel` ends as the highest one that isn't a bonus level,
    // and the levels of each zone are in order.
    for (auto& [id, file] : LevelFilesById(content / "levels")) {
        const LevelFile level(file);
        const bool isBonus = level.bonusOf != 0;
        const std::string name = ship(fmt::format("{}/{}", isBonus ? "eventLevel" : "level", id), level.text);
        tables.level.push_back({id, name, id, {isBonus, level.bonusOf}, level.text.size(), level.difficulty});
        (isBonus ? list._eventLevels : list._levels).push_back({id, name});
        zones[level.zone].id = level.zone;
        zones[level.zone].levels.push_back(id);
        if (!isBonus) tables.control.client.lastLevel = id;
    }
    for (auto& [id, zone] : zones) tables.zone.push_back(zone);
    if (const fs::path test = content / "test.level"; fs::exists(test)) {
        tables.control.client.testLevel = ship("level/test", LevelFile(test).text);
        // It gets no row in the tables and no zone, only this entry with id 0.
        list._levels.push_back({0, tables.control.client.testLevel});
    }
    WriteIfOther(shipped / LevelsCacheInfo::FILE_NAME, ToJson(list, true));
    // Has to wait until all levels are shipped, the test level too: its file begins with level_ as
    // well and would be deleted if `names` lacked it.
    for (const char* prefix : {"level_", "eventLevel_"}) RemoveOthers(shipped, prefix, names);
}

const int64_t* IdOf(const Json& row) {  // null if it has none
    const Json* id = row.Find("id");
    return id ? std::get_if<int64_t>(&id->value) : nullptr;
}

// Records get the other's fields, tables its rows: those with an id that is there change that one. Anything else of the
// other takes the place of what was there.
void Merge(Json& to, const Json& from) {
    auto* record = std::get_if<Json::Record>(&to.value);
    auto* fields = std::get_if<Json::Record>(&from.value);
    auto* list = std::get_if<Json::List>(&to.value);
    auto* rows = std::get_if<Json::List>(&from.value);
    // Only two records or two lists can be merged; the pointers are null for any other kind of
    // value.
    if (record && fields) {
        for (auto& [key, field] : *fields) {
            auto found = std::ranges::find(*record, key, &Json::Record::value_type::first);
            if (found == record->end())
                record->emplace_back(key, field);
            else
                Merge(found->second, field);
        }
    } else if (list && rows && std::ranges::all_of(*rows, IdOf)) {
        for (auto& row : *rows) {
            // Rows added in this loop are searched too, so two rows with the same id in one table
            // become one.
            auto found =
                std::ranges::find_if(*list, [&](auto& other) { return IdOf(other) && *IdOf(other) == *IdOf(row); });
            if (found == list->end())
                list->push_back(row);
            else
                Merge(*found, row);
        }
    } else {
        to = from;
    }
}

// Each table is a file called like it.
void MergeTables(Json& document, const fs::path& folder) {
    for (auto& file : FilesOfType(folder, ".json")) {
        try {
            // Wrapping the table in a record under the file's name lets Merge treat it as one
            // field of the document.
            Merge(document, Json::Record{{file.stem().string(), Json::Parse(ReadFile(file))}});
        } catch (const JsonError& error) {
            throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
        }
    }
}

}  // namespace

void PackLibrary(const fs::path& content, const fs::path& shipped,
                 const std::vector<game::shared::BundleLibItem>& bundles) {
    if (!fs::is_directory(content / "library")) return;
    MadeTables made{.bundle = bundles};
    PackLevels(content, shipped, made);
    // PackLevels must have run by now, since `made` is copied into the document here.
    Json common = json::Write(made);
    MergeTables(common, content / "library");
    ReadRewards(common);

    game::library::LibraryGetFileListResponseData list{{.localeDefault = DefaultLocale}};
    // Sorted by name, so that the list comes out the same however the folder is read.
    std::map<std::string, fs::path> locales;
    for (auto& entry : fs::directory_iterator(content / "library"))
        if (entry.is_directory()) locales[entry.path().filename().string()] = entry.path();
    for (auto& [locale, folder] : locales) {
        // A fresh copy for each language, so that none sees the texts of another.
        Json document = common;
        MergeTables(document, folder);
        const std::string text = document.Write();
        WriteIfOther(shipped / fmt::format("Library_{}.bin", locale), engine::Gzip(text));
        // The sum is that of the unzipped text. It stands only in the listed name; the shipped
        // file is called by its language alone and is overwritten.
        list.response.files.push_back({locale, fmt::format("library/{}-{}.json", locale, ShortSum(text))});
    }
    WriteIfOther(shipped / "LibraryList.txt", ToJson(list, true));
}
