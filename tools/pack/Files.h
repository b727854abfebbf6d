#pragma once
#include <filesystem>
#include <string>
#include <vector>

// False if it stands there already: whoever looks at its time sees no change.
bool WriteIfOther(const std::filesystem::path& file, const std::string& bytes);

// Those of a folder that end so, by name; none if there is no folder.
std::vector<std::filesystem::path> FilesOfType(const std::filesystem::path& folder, std::string_view type);
