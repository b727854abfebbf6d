#pragma once
#include "game/assets/BundleLoaders.h"
#include "game/assets/IAssetFactory.h"

namespace game::assets {

class AssetFactory final : public IAssetFactory {
public:
    explicit AssetFactory(std::unique_ptr<BaseAssetBundleLoader> loader);

    std::string Name() const override { return _name; }
    bool IsLoaded() const override { return _assetBundle != nullptr; }
    bool IsError() const override { return !Disposed() && _onError.Happened(); }

    Subscription OnReady(core::Action handler) override;
    Subscription OnError(core::Action handler) override;
    Subscription OnPreloadAllAssets(core::Action handler) override;

    void PreloadAllAssets() override;
    void StopPreloading() { _loadAllAssetsRequest.reset(); }  // before a disposal that can't wait
    bool Contains(const std::string& name) const override { return _assetBundle && _assetBundle->Contains(name); }

    const std::shared_ptr<engine::Bundle>& AssetBundle() const { return _assetBundle; }  // null until it is loaded

private:
    void PerformDispose() override;
    std::shared_ptr<void> GetAsset(const std::type_info& kind, const std::string& name,
                                   bool nullResultAllowed) override;
    [[noreturn]] void Fail(const std::string& text) const;
    void RequireAlive() const;

    std::string _name;
    std::unique_ptr<BaseAssetBundleLoader> _assetBundleLoader;  // until it has told
    std::shared_ptr<engine::Bundle> _assetBundle;
    Signal _onDone, _onError, _onPreloadAllAssets;
    std::shared_ptr<engine::AsyncOperation> _loadAllAssetsRequest;
    bool _preloadingScheduled = false;
    Subscriptions _loading;
};

}  // namespace game::assets
