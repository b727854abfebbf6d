#pragma once
#include <filesystem>
#include <vector>

#include "game/shared/BundleLibItem.h"

// Makes what ships of content/library and content/levels: a document of tables for each language and their list, the
// level files and theirs. docs/library.md says what goes where. Content without a library has none of these.
void PackLibrary(const std::filesystem::path& content, const std::filesystem::path& shipped,
                 const std::vector<game::shared::BundleLibItem>& bundles);
