#pragma once
#include <charconv>

#include "base/Json.h"

namespace game::shared {

struct BundleLibItemFile {
    uint32_t version = 0;  // a device keeps a copy for each
    std::string crc;       // CRC-32 in hexadecimal digits, or "undefined"
    std::string binary;    // where it lies below the static content
    std::vector<std::string> dependencies;
    uint32_t size = 0;  // in bytes
    FIELDS(version, crc, binary, dependencies, size)

    uint32_t Crc() const {  // 0: it can't be checked
        uint32_t number = 0;
        std::from_chars(crc.data(), crc.data() + crc.size(), number, 16);
        return number;
    }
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
