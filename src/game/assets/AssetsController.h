#pragma once
#include <optional>

#include "base/InstanceOf.h"
#include "core/process/Process.h"
#include "game/assets/AssetFactory.h"
#include "game/assets/BundlesCacheInfo.h"

namespace game::assets {

// Hands out one factory for each bundle, and keeps it until it is destroyed. Templates of one bundle find in the others
// what theirs lacks. A picture that they call by its atlas may come later: it is seen once a bundle has brought that.
class AssetsController : public core::TObject {
public:
    static AssetsController* Instance() { return InstanceOf<AssetsController>::Current(); }
    explicit AssetsController(IWebBundles& web) : _web(web) {}

    // To be run once, in this order. Without the list of shipped bundles, all come from the network.
    void CreateInitProcess(core::Action onDone);
    virtual std::shared_ptr<core::Process> ContinueInitProcess() = 0;

    // Begins to load it if nobody has asked for it before, or if that failed; with what it needs, if that is wanted.
    // None for no item.
    AssetFactoryPtr GetAssetFactory(const shared::BundleLibItem* bundleLibItem, bool loadDependencies = false);
    std::vector<const shared::BundleLibItem*> GetBundleDependencies(const shared::BundleLibItem& bundleLibItem) const;
    void DestroyAssetFactory(const AssetFactoryPtr& factory);

    // Whether this device has the bundle, in any version.
    bool HasBundle(const shared::BundleLibItem& bundleLibItem) const;
    bool CheckInCache(const shared::BundleLibItem& bundleLibItem) const;
    bool CheckInStreamingAssets(const std::string& url) const;  // whether that file comes with the game
    void DeleteFromCache(const shared::BundleLibItem& bundleLibItem);

    // Null if no loaded bundle has it.
    engine::SpritePtr GetSpriteFromAtlasByName(const std::string& atlasName, const std::string& spriteName) const;

    Life life;

protected:
    void PerformDispose() override;
    // The bundle's row; null if there is none.
    virtual const shared::BundleLibItem* FindBundle(const std::string& name) const = 0;

    IWebBundles& _web;

private:
    std::shared_ptr<AssetFactory> AddFactory(int id, std::unique_ptr<BaseAssetBundleLoader> loader);
    AssetFactoryPtr FindFactory(const shared::BundleLibItem& bundleLibItem);
    std::shared_ptr<void> FindLoaded(const std::type_info& kind, std::string_view name) const;
    void OnBundleReady(engine::Bundle& bundle);
    std::shared_ptr<void> AwaitSprite(const std::string& name);
    void GiveAwaitedSprites(engine::Bundle& bundle);

    InstanceOf<AssetsController> _instance{this};
    OrderedMap<int, std::shared_ptr<AssetFactory>> _factoriesByIds;
    // Sprites that no bundle has brought yet, by "atlas/name".
    OrderedMap<std::string, std::weak_ptr<engine::Sprite>> _awaitedSprites;
    std::optional<BundlesCacheInfo> _bundlesCacheInfo;
    Subscriptions _listeners;
};

}  // namespace game::assets
