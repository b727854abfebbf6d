/*
 * Queues requests for bundles, answers them from the device's copies or the network, and reports
 * through the callbacks of each request. AddRequest gives _queue what to begin and where to
 * report, and Finish opens the received bytes as a bundle. Pausing and clearing act on that queue,
 * questions about copies on _cache.
 */
#pragma once
#include "game/assets/BundleCache.h"
#include "game/assets/DownloadQueue.h"
#include "game/assets/IWebBundles.h"

namespace game::assets {

// Downloads bundles from the content network. Each leaves a copy on the device, which serves from then on.
class WebAssetBundleLoadingManager final : public IWebBundles {
public:
    static WebAssetBundleLoadingManager* Instance() { return InstanceOf<WebAssetBundleLoadingManager>::Current(); }
    using GetFullStaticUrl = std::function<std::string(const std::string& partialUrl)>;
    WebAssetBundleLoadingManager(const engine::Folder& user, GetFullStaticUrl getFullStaticUrl)
        : _cache(user), _getFullStaticUrl(std::move(getFullStaticUrl)) {}

    void AddRequest(Request request) override;
    void Start() override { _queue.Start(); }
    void Pause() { _queue.Pause(); }
    bool IsPaused() const { return _queue.IsPaused(); }
    void Clear() { _queue.Clear(); }

    bool HasCached(const std::string& name) const override { return _cache.Has(name); }
    bool DeleteCached(const std::string& name) override { return _cache.Delete(name); }
    void DeleteUnused(int days) override { _cache.DeleteUnused(days); }

private:
    void Finish(const Request& request, engine::HttpAnswer answer) const;

    InstanceOf<WebAssetBundleLoadingManager> _instance{this};
    BundleCache _cache;
    GetFullStaticUrl _getFullStaticUrl;
    // Declared last and so destroyed first: its requests use the cache and the address function
    // above.
    DownloadQueue _queue{[] { return true; }};
};

}  // namespace game::assets
