#pragma once
#include <filesystem>
#include <string>
#include <string_view>

// The file's bytes. Throws std::filesystem::filesystem_error if it can't be read.
std::string ReadFile(const std::filesystem::path& file);

// Throws the same if not all of the bytes have got there, as on a full disk.
void WriteFile(const std::filesystem::path& file, std::string_view bytes);

// As flock, which it is where the file's disk has locks. Some networks' have none: what runs on this computer is told
// apart there, too. False if somebody else has the lock; true if no locks can be had at all.
bool LockFile(int file, int how);

// Keeps others who ask here from that folder until this program ends, however it does. False if one of them has it.
bool TakeFolder(const std::filesystem::path& folder);
void LeaveFolder();  // lets others have it before
