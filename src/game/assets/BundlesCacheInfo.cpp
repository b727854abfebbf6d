#include "game/assets/BundlesCacheInfo.h"

#include <algorithm>

#include "base/Text.h"

namespace game::assets {

bool BundlesCacheInfo::HasInfo(std::string_view fileName) const {
    return std::ranges::find(bundles, fileName, &BundleInfo::fileName) != bundles.end();
}

std::string BundlesCacheInfo::GetUrl(int bundleId) const {
    auto found = std::ranges::find(bundles, bundleId, &BundleInfo::id);
    return found == bundles.end() ? std::string() : found->fileName;
}

std::string GetLocalBundleName(std::string_view binary) {
    return "bundles_" + text::Replace(std::string(binary.substr(0, binary.find('-'))), "/", "_");
}

std::string GetFileNameFromUrl(std::string_view url) {
    const std::string_view file = url.substr(url.rfind('/') + 1);
    const std::string_view name = file.substr(0, file.rfind('.'));
    return std::string(name == "." || name == ".." ? "" : name);
}

}  // namespace game::assets
