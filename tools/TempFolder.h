#pragma once
#include <cstdlib>
#include <filesystem>
#include <string>

// An empty folder, which is deleted with this.
struct TempFolder {
    TempFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "zembrel.XXXXXX").string();
        path = mkdtemp(name.data());
    }
    ~TempFolder() { std::filesystem::remove_all(path); }
    TempFolder(const TempFolder&) = delete;

    std::filesystem::path path;
};
