#pragma once
#include <string>
#include <string_view>

#include "base/InstanceOf.h"
#include "engine/device/Folder.h"

namespace engine {

// Texts that are kept by key from one start to the next. Each is a file of its own, replaced as a whole, so that saving
// a large one costs nothing for the others. Failures throw as the folder does.
class Settings {
public:
    explicit Settings(Folder folder) : _folder(std::move(folder)) { _folder.Create(Place); }
    static Settings* Instance() { return InstanceOf<Settings>::Current(); }

    bool Has(std::string_view key) const { return _folder.Exists(FileOf(key)); }
    std::string Get(std::string_view key, std::string_view otherwise = {}) const;
    void Set(std::string_view key, std::string_view value) { _folder.Replace(FileOf(key), value); }
    void Delete(std::string_view key) { _folder.Delete(FileOf(key)); }

private:
    static constexpr const char* Place = "settings";
    static std::string FileOf(std::string_view key);

    InstanceOf<Settings> _instance{this};
    Folder _folder;
};

}  // namespace engine
