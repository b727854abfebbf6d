#include "game/assets/BundleLoaders.h"

#include "base/Log.h"
#include "engine/device/ShippedFiles.h"
#include "game/assets/BundlesCacheInfo.h"

namespace game::assets {

BaseAssetBundleLoader::BaseAssetBundleLoader(const shared::BundleLibItem& item)
    : BundleLibItem(item), _name(GetLocalBundleName(item.file.binary)) {}

void BaseAssetBundleLoader::SetComplete(std::shared_ptr<engine::Bundle> bundle) {
    _assetBundle = std::move(bundle);
    OnDone.Raise();
}

void BaseAssetBundleLoader::SetError(std::string error) {
    _errorText = std::move(error);
    OnError.Raise();
}

LocalAssetBundleLoader::LocalAssetBundleLoader(const shared::BundleLibItem& item) : BaseAssetBundleLoader(item) {
    engine::ShippedFiles::Instance()->Read(Name(), While(this, [this](engine::FileAnswer answer) {
                                               std::shared_ptr<engine::Bundle> bundle;
                                               try {
                                                   if (answer.ok)
                                                       bundle = engine::Bundle::Open(std::move(answer.content));
                                               } catch (const std::exception& error) {
                                                   answer.error = error.what();
                                               }
                                               if (bundle) return SetComplete(std::move(bundle));
                                               logs::Error("Local bundle '{}' loading error! {}",
                                                           BundleLibItem.file.binary, answer.error);
                                               SetError("Local bundle loading error");
                                           }));
}

void WebAssetBundleLoader::ProcessRequest() {
    if (GetFileNameFromUrl(BundleLibItem.file.binary).empty()) {
        logs::Error("bundleLibItem id - {} - doesn't have a file", BundleLibItem.id);
        return Fail("it has no file");
    }
    _web.AddRequest({BundleLibItem,
                     While(this, [this](std::shared_ptr<engine::Bundle> bundle) { SetComplete(std::move(bundle)); }),
                     While(this, [this](const std::string& error) { Fail(error); }),
                     While(this, [this](float progress) { OnProgressChange(progress); })});
}

void WebAssetBundleLoader::Fail(const std::string& error) {
    logs::Warning("Bundle '{}' download error!", BundleLibItem.file.binary);
    SetError(error);
}

}  // namespace game::assets
