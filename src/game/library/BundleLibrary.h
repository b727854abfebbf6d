#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/BundleLibItem.h"

namespace game::library {

class BundleLibrary final : public BaseItemListLibrary<BundleLibrary, shared::BundleLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    // The row of that name, whether it is written with capitals or not. Throws if there is none, unless that is
    // allowed.
    Row<shared::BundleLibItem> GetBundleByName(const std::string& bundleName, bool nullAllowed) const;
    bool IsValid(const std::vector<shared::BundleLibItem>& items) const override;

protected:
    void OnItemsChanged() override;

private:
    std::unordered_map<std::string, Row<shared::BundleLibItem>> _bundlesByName;
};

}  // namespace game::library
