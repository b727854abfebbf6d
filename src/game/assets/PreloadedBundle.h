#pragma once
#include "game/assets/IAssetFactory.h"
#include "game/shared/BundleLibItem.h"

namespace game::assets {

// A bundle for pictures that appear at once when they are wanted: all its assets are read first. One that couldn't be
// had is asked for again when the network is back. Others may use the same one.
class PreloadedBundle {
public:
    ~PreloadedBundle() { Clear(); }

    void Load(const shared::BundleLibItem& bundle, core::Action onError);  // loads this one in place of another
    void Clear();
    bool IsWanted() const { return _factory != nullptr; }  // it is there, or was asked for
    // Null until all assets are at hand. They outlive it with whoever still shows them.
    AssetFactoryPtr Factory() const { return _isReady ? _factory : nullptr; }

private:
    AssetFactoryPtr _factory;
    bool _isReady = false;
    Subscriptions _loading;
};

}  // namespace game::assets
