#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/InstanceOf.h"

namespace game::library {

struct LibrariesData;

// Owns all tables: as long as it lives, each is reached through its own Instance().
class LibraryList {
public:
    static LibraryList* Instance() { return InstanceOf<LibraryList>::Current(); }
    LibraryList();

    // Fills all tables, in place of what they held.
    void LoadData(const std::shared_ptr<const LibrariesData>& document);
    void ClearData() { LoadData(nullptr); }
    // Whether the game could run with it; what speaks against that is logged.
    bool IsDataValid(const LibrariesData& document) const;
    std::string GetFilter() const;  // {"advTargeting":{},...

private:
    struct Library {
        std::string name;
        std::function<void(const std::shared_ptr<const LibrariesData>&)> load;
        std::function<bool(const LibrariesData&)> isValid;
    };
    template <class Table, class Part>
    void Add(const char* name, Part LibrariesData::*part);

    InstanceOf<LibraryList> _instance{this};
    std::vector<Library> _items;
};

}  // namespace game::library
