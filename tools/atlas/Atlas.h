#pragma once
#include <filesystem>

// Renders a folder of drawings into OUT/FOLDER.png with its list OUT/FOLDER.json; what has no room there goes on the
// pages FOLDER-2, FOLDER-3 ... Does nothing when neither the folder nor this tool changed since, and the pages are as
// they were drawn. Returns whether it did.
bool PackAtlas(const std::filesystem::path& folder, const std::filesystem::path& out);
