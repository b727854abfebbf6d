#pragma once
#include "base/Json.h"

namespace game::shared {

struct BundleLibItemFile {
    uint32_t version = 0;  // a device keeps a copy for each
    std::string crc;       // CRC-32 in hexadecimal digits
    std::string binary;    // where it lies below the static content
    std::vector<std::string> dependencies;
    uint32_t size = 0;  // in bytes
    FIELDS(version, crc, binary, dependencies, size)
};

// A row of the table of content bundles.
struct BundleLibItem {
    int id = 0;
    std::string title;  // its name, such as "ui/main_ui"
    BundleLibItemFile file;
    bool inBuild = false;  // it comes with the game
    FIELDS(id, title, file, inBuild)
};

}  // namespace game::shared
