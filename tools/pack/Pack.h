#pragma once
#include <filesystem>
#include <string>
#include <vector>

// Makes of a content folder what is shipped: one file a bundle, and their list. What it works with is kept in `made`,
// so that the next time only what has changed is drawn again; there stands bundle.json too, the rows for the table of
// bundles. Returns the titles of those that have changed.
std::vector<std::string> PackContent(const std::filesystem::path& content, const std::filesystem::path& shipped,
                                     const std::filesystem::path& made);
