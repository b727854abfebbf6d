#include "engine/device/Settings.h"

#include <fmt/format.h>

namespace engine {

std::string Settings::Get(std::string_view key, std::string_view otherwise) const {
    std::string file = FileOf(key);
    return _folder.Exists(file) ? _folder.Read(file) : std::string(otherwise);
}

std::string Settings::FileOf(std::string_view key) {
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_-.";
    std::string file = fmt::format("{}/", Place);
    for (char c : key) {
        if (plain.find(c) != plain.npos)
            file += c;
        else
            file += fmt::format("%{:02X}", static_cast<unsigned char>(c));
    }
    return file + ".txt";
}

}  // namespace engine
