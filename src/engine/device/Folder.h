#pragma once
#include <filesystem>
#include <string>
#include <string_view>

#include "base/InstanceOf.h"

namespace engine {

// The files below one folder. Names are relative, with "/" between their parts; one that would leave the folder is
// refused, so names may come from a server. Failures throw std::filesystem::filesystem_error with the system's code.
class Folder {
public:
    explicit Folder(std::filesystem::path root) : _root(std::move(root)) {}

    bool Exists(std::string_view name) const;  // false for a refused name too
    std::string Read(std::string_view name) const;
    // Writes a file as a whole: whoever reads it later, even after a power cut, finds the old content or the new one.
    void Replace(std::string_view name, std::string_view content) const;
    // Waits until the disk has the names in a folder, too: before that a power cut may bring a replaced file back.
    // Does nothing where the file system can't.
    void SyncNames(std::string_view name) const;
    // Makes a new file without waiting for the disk: after the end of the program it is there, but after a power cut
    // any part of it may be missing.
    void Create(std::string_view name, std::string_view content) const;
    void Delete(std::string_view name) const;        // deletes the file; a missing one is no error
    void CreateFolder(std::string_view name) const;  // makes the folder, and those above it

    std::filesystem::path PathOf(std::string_view name) const;
    static bool StaysBelow(std::string_view name);  // whether the name stays inside the folder; others are refused

private:
    std::filesystem::path _root;
};

// Where this user's files are kept.
class UserFolder : public Folder {
public:
    using Folder::Folder;
    static UserFolder* Instance() { return InstanceOf<UserFolder>::Current(); }

private:
    InstanceOf<UserFolder> _instance{this};
};

}  // namespace engine
