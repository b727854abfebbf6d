#pragma once
#include "engine/device/Folder.h"
#include "game/shared/BundleLibItem.h"

namespace game::assets {

// The copies of downloaded bundles that the device keeps, one for each name and version. They may be read and written
// beside the frames. Whatever is wrong with a copy, it counts as none.
class BundleCache {
public:
    static constexpr const char* CachePath = "Bundles";
    explicit BundleCache(engine::Folder files) : _files(std::move(files)) {}

    bool Has(const std::string& name) const;  // whether there is a copy of that bundle, in any version
    bool Delete(const std::string& name) const;
    void DeleteUnused(int days) const;  // deletes copies that nobody has read for so many days

    std::string Read(const shared::BundleLibItem& item) const;  // the copy's bytes; empty if there is none
    void Write(const shared::BundleLibItem& item, std::string_view bundle) const;
    void Delete(const shared::BundleLibItem& item) const;

    // Whether these bytes are that bundle; true if that can't be checked.
    static bool Fits(const shared::BundleLibItem& item, std::string_view bundle);

private:
    engine::Folder _files;
};

}  // namespace game::assets
