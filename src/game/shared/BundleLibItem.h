#pragma once
#include <charconv>

#include "base/Json.h"

namespace game::shared {

struct BundleLibItemFile {
    uint32_t version = 0;  // the file's version; a device keeps a copy of each
    std::string crc;       // CRC-32 in hexadecimal digits, or "undefined"
    std::string binary;    // the file's path below the static content
    std::vector<std::string> dependencies;
    uint32_t size = 0;  // in bytes
    FIELDS(version, crc, binary, dependencies, size)
};

// A row of the table of content bundles.
struct BundleLibItem {
    int id = 0;
    std::string title;  // its name, such as "ui/main_ui"
    BundleLibItemFile file;
    bool inBuild = false;  // whether each player has to have it, on any level
    uint32_t crc = 0;      // the file's checksum, where `file` names none

    uint32_t Checksum() const {  // 0: there is none to check by
        uint32_t checksum = crc;
        std::from_chars(file.crc.data(), file.crc.data() + file.crc.size(), checksum, 16);
        return checksum;
    }
    // The names of the bundles that it needs, or of those among them that begin so.
    std::vector<std::string> GetDependencies(std::string_view filter = {}) const {
        std::vector<std::string> names = file.dependencies;
        std::erase_if(names, [filter](const std::string& name) { return !name.starts_with(filter); });
        return names;
    }
    FIELDS(id, title, file, inBuild, crc)
};

}  // namespace game::shared
