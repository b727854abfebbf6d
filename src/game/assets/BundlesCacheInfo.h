#pragma once
#include "base/Json.h"

namespace game::assets {

struct BundleInfo {
    int id = 0;
    std::string fileName;  // the `file.binary` of the bundle's row
    FIELDS(id, fileName)
};

// The list of the bundles that come with the game.
struct BundlesCacheInfo {
    static constexpr const char* FILE_NAME = "BundlesCacheInfo.txt";

    std::vector<BundleInfo> bundles;
    FIELDS(bundles)

    bool HasInfo(std::string_view fileName) const;
    bool HasInfo(int bundleID) const { return !GetUrl(bundleID).empty(); }
    std::string GetUrl(int bundleId) const;  // the url of that bundle; empty if it isn't in the list
};

// How a bundle's file is called among the shipped ones: "bundles_ui_main_ui" for "ui/main_ui-5f3a.bin".
std::string GetLocalBundleName(std::string_view binary);
// How copies of a url are called in the cache of downloads: "main_ui-5f3a". Empty if no file can be called so, for the
// url may come from a server.
std::string GetFileNameFromUrl(std::string_view url);

}  // namespace game::assets
