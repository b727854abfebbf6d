#pragma once
#include <filesystem>
#include <string>

// The file's bytes. Throws std::filesystem::filesystem_error if it can't be read.
std::string ReadFile(const std::filesystem::path& file);
