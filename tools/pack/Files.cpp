/*
 * Keeps a folder of made files up to date without touching what hasn't changed, and lists folders
 * in a fixed order.
 */
#include "pack/Files.h"

#include <algorithm>

#include "base/File.h"

namespace fs = std::filesystem;

bool WriteIfOther(const fs::path& file, const std::string& bytes) {
    if (fs::exists(file) && ReadFile(file) == bytes) return false;
    WriteFile(file, bytes);
    return true;
}

void RemoveOthers(const fs::path& folder, std::string_view prefix, const OrderedSet<std::string>& names) {
    for (auto& entry : fs::directory_iterator(folder))
        if (const std::string name = entry.path().filename(); name.starts_with(prefix) && !names.contains(name))
            fs::remove(entry.path());
}

std::vector<fs::path> FilesOfType(const fs::path& folder, std::string_view type) {
    std::vector<fs::path> files;
    if (fs::is_directory(folder))
        for (auto& entry : fs::directory_iterator(folder))
            if (entry.path().extension() == type && entry.is_regular_file()) files.push_back(entry.path());
    // The iterator promises no order. Paths are compared as text, so 10.level comes before
    // 7.level.
    std::ranges::sort(files);
    return files;
}
