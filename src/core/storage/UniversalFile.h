#pragma once
#include <string>
#include <string_view>

#include "base/Event.h"

namespace core {

// Whole files in the writable data folder; paths are relative to it. Writes report their failures to the log.
struct UniversalFile {
    // Writes the file as a whole: until that is done the old one stays. False if it failed.
    static bool Save(std::string_view path, std::string_view data);
    static void CreateDirectory(std::string_view path);  // makes the directory, and those above it
    static std::string Load(std::string_view path);      // throws
    static void Delete(std::string_view path);           // logs a failure
    static bool Exists(std::string_view path);

    static Event<>& OnDiskFull();
    static void NotifyDiskFull() { OnDiskFull()(); }
};

}  // namespace core
