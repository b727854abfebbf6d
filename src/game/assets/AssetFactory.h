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
    bool IsDependenciesLoaded() const override { return IsLoaded() && _onDependenciesDone.Happened(); }
    bool IsDependenciesError() const override { return !Disposed() && _onDependenciesError.Happened(); }

    Subscription OnReady(core::Action handler) override { return Listen(_onDone, std::move(handler)); }
    Subscription OnError(core::Action handler) override { return Listen(_onError, std::move(handler)); }
    Subscription OnDependenciesReady(core::Action handler) override {
        return Listen(_onDependenciesDone, std::move(handler));
    }
    Subscription OnDependenciesError(core::Action handler) override {
        return Listen(_onDependenciesError, std::move(handler));
    }
    Subscription OnPreloadAllAssets(core::Action handler) override {
        return Listen(_allAssets.done, std::move(handler));
    }
    Subscription OnPreloadAllAtlases(core::Action handler) override {
        return Listen(_allAtlases.done, std::move(handler));
    }

    void PreloadAllAssets() override { Preload(_allAssets); }
    void PreloadAllAtlases() override { Preload(_allAtlases); }
    bool Contains(const std::string& name) const override { return _assetBundle && _assetBundle->Contains(name); }

    // To be called once; the factory then tells when all of them are there.
    void SetDependencies(std::vector<AssetFactoryPtr> dependencies);
    void StopLoading();  // gives up loading, before a disposal that can't wait

    const std::shared_ptr<engine::Bundle>& AssetBundle() const { return _assetBundle; }  // null until it is loaded

    Life life;

private:
    struct Preloading {
        Signal done;
        std::shared_ptr<engine::AsyncOperation> request;
        bool isScheduled = false;
    };

    void PerformDispose() override;
    std::shared_ptr<void> GetAsset(const std::type_info& kind, const std::string& name,
                                   bool nullResultAllowed) override;
    void GetAssetAsync(const std::type_info& kind, const std::string& name, Taker<void> handler,
                       bool nullResultAllowed) override;
    engine::Routine Load(const std::type_info& kind, std::string name, Taker<void> handler, bool nullResultAllowed);
    void Preload(Preloading& what);
    void AwaitDependencies(std::vector<AssetFactoryPtr> dependencies);
    Subscription Listen(Signal& signal, core::Action handler) const;
    [[noreturn]] void Fail(const std::string& text) const;
    void RequireAlive() const;

    std::string _name;
    std::unique_ptr<BaseAssetBundleLoader> _assetBundleLoader;  // the loader, until it has told how the loading went
    std::shared_ptr<engine::Bundle> _assetBundle;
    Signal _onDone, _onError, _onDependenciesDone, _onDependenciesError;
    Preloading _allAssets, _allAtlases;
    bool _asyncInstantiationWasUsed = false, _hasDependencies = false;
    int _asyncAssetLoadingCount = 0;
    Subscriptions _loading;
};

}  // namespace game::assets
