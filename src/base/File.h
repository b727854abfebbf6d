#pragma once
#include <filesystem>
#include <string>

// All that is in it, byte by byte. Throws std::filesystem::filesystem_error if it can't be read.
std::string ReadFile(const std::filesystem::path& file);
