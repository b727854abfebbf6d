#pragma once
#include "base/Event.h"
#include "base/Life.h"
#include "engine/content/Bundle.h"
#include "game/assets/IWebBundles.h"

namespace game::assets {

// Brings one bundle into memory and tells once how that went; late comers hear it too.
class BaseAssetBundleLoader {
public:
    explicit BaseAssetBundleLoader(const shared::BundleLibItem& item);
    virtual ~BaseAssetBundleLoader() = default;

    // The name of the bundle's file among those that come with the game.
    const std::string& Name() const { return _name; }
    // The bundle, once the loader is done.
    const std::shared_ptr<engine::Bundle>& AssetBundle() const { return _assetBundle; }
    const std::string& ErrorText() const { return _errorText; }
    virtual void GoOn() {}  // ends a pause: somebody waits for it

    Signal OnDone, OnError;
    Event<float> OnProgressChange;  // tells the part that has been loaded, 0 to 1

    Life life;

protected:
    // Whoever hears of these may end the loader: nothing may follow them.
    void SetComplete(std::shared_ptr<engine::Bundle> bundle);
    void SetError(std::string error);

    const shared::BundleLibItem BundleLibItem;

private:
    std::string _name, _errorText;
    std::shared_ptr<engine::Bundle> _assetBundle;
};

// Loads from the files that come with the game. It begins when it is made.
class LocalAssetBundleLoader final : public BaseAssetBundleLoader {
public:
    explicit LocalAssetBundleLoader(const shared::BundleLibItem& item);
};

// Loads from the content network, or the copy that the device has kept.
class WebAssetBundleLoader final : public BaseAssetBundleLoader {
public:
    WebAssetBundleLoader(const shared::BundleLibItem& item, IWebBundles& web)
        : BaseAssetBundleLoader(item), _web(web) {}
    void ProcessRequest();
    void GoOn() override { _web.Start(); }

private:
    void Fail(const std::string& error);
    IWebBundles& _web;
};

}  // namespace game::assets
