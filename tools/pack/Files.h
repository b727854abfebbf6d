#pragma once
#include <filesystem>
#include <string>
#include <vector>

// Writes the file unless it has this content already: then it keeps its time. Says whether it was written.
bool WriteIfOther(const std::filesystem::path& file, const std::string& bytes);

// The files of a folder with that ending, by name; none if there is no folder.
std::vector<std::filesystem::path> FilesOfType(const std::filesystem::path& folder, std::string_view type);
