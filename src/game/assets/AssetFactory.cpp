#include "game/assets/AssetFactory.h"

namespace game::assets {

// Each handler may end this factory: nothing follows it.
AssetFactory::AssetFactory(std::unique_ptr<BaseAssetBundleLoader> loader)
    : _name(loader->Name()), _assetBundleLoader(std::move(loader)) {
    _loading += _assetBundleLoader->OnDone.Add([this] {
        _assetBundle = _assetBundleLoader->AssetBundle();
        _assetBundleLoader.reset();
        _onDone.Raise();
    });
    _loading += _assetBundleLoader->OnError.Add([this] {
        _assetBundleLoader.reset();
        _onError.Raise();
    });
    _loading += _assetBundleLoader->OnProgressChange.Add([this](float progress) { OnProgressChange(progress); });
}

Subscription AssetFactory::OnReady(core::Action handler) {
    RequireAlive();
    return _onDone.Add(std::move(handler));
}

Subscription AssetFactory::OnError(core::Action handler) {
    RequireAlive();
    return _onError.Add(std::move(handler));
}

Subscription AssetFactory::OnPreloadAllAssets(core::Action handler) {
    RequireAlive();
    return _onPreloadAllAssets.Add(std::move(handler));
}

void AssetFactory::PreloadAllAssets() {
    RequireAlive();
    if (_preloadingScheduled) return;
    _preloadingScheduled = true;
    _loading += _onDone.Add([this] {
        _loadAllAssetsRequest = _assetBundle->Preload();
        _loading += _loadAllAssetsRequest->completed.Add([this] {
            _loadAllAssetsRequest.reset();
            _onPreloadAllAssets.Raise();
        });
    });
}

void AssetFactory::PerformDispose() {
    if (_loadAllAssetsRequest) Fail("dispose is not allowed while all assets loading");
    _loading.clear();
    _assetBundleLoader.reset();
    _assetBundle.reset();
}

std::shared_ptr<void> AssetFactory::GetAsset(const std::type_info& kind, const std::string& name,
                                             bool nullResultAllowed) {
    RequireAlive();
    auto asset = _assetBundle ? _assetBundle->FindOwn(kind, name.substr(0, name.rfind('.'))) : nullptr;
    if (!asset && !nullResultAllowed) Fail("asset '" + name + "' not found");
    return asset;
}

void AssetFactory::RequireAlive() const {
    if (Disposed()) Fail("factory was disposed!");
}

void AssetFactory::Fail(const std::string& text) const {
    throw std::logic_error("AssetFactory '" + _name + "': " + text);
}

}  // namespace game::assets
