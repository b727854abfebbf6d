#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "base/Ordered.h"

// Writes the file unless it has this content already: then it keeps its time. Says whether it was written.
bool WriteIfOther(const std::filesystem::path& file, const std::string& bytes);

// Deletes the files of a folder whose names begin like that, but for those that are named.
void RemoveOthers(const std::filesystem::path& folder, std::string_view prefix, const OrderedSet<std::string>& names);

// The files of a folder with that ending, by name; none if there is no folder. What an editor lays beside an open text,
// such as a link to nowhere, is none.
std::vector<std::filesystem::path> FilesOfType(const std::filesystem::path& folder, std::string_view type);
