#pragma once
#include <filesystem>
#include <string>
#include <string_view>

// The file's bytes. Throws std::filesystem::filesystem_error if it can't be read.
std::string ReadFile(const std::filesystem::path& file);

// Throws the same if not all of the bytes have got there, as on a full disk.
void WriteFile(const std::filesystem::path& file, std::string_view bytes);
