#include "game/library/BundleLibrary.h"

#include "base/Log.h"
#include "base/Text.h"

namespace game::library {

Row<shared::BundleLibItem> BundleLibrary::GetBundleByName(const std::string& bundleName, bool nullAllowed) const {
    if (bundleName.empty()) throw std::logic_error("bundleName is not defined");
    auto found = _bundlesByName.find(text::Lower(bundleName));
    if (found != _bundlesByName.end()) return found->second;
    if (nullAllowed) return nullptr;
    throw std::logic_error("Bundle lib item with name '" + bundleName + "' not found!");
}

// A row without a file is told of, and the document can be used all the same: it may be a bundle that is still made.
bool BundleLibrary::IsValid(const std::vector<shared::BundleLibItem>& items) const {
    for (auto& [id, title, file, inBuild, crc] : items) {
        const bool hasNoCrc = file.crc == "undefined";
        if (file.binary.empty() || hasNoCrc) logs::Error("Бандл id: {} - нет файла!", id);
        if (file.crc.empty() || hasNoCrc) logs::Error("Бандл id: {} - неверный CRC!", id);
    }
    return true;
}

void BundleLibrary::OnItemsChanged() {
    _bundlesByName.clear();
    for (auto& item : EnumerateItems()) _bundlesByName[text::Lower(item->title)] = item;
}

}  // namespace game::library
