#pragma once
#include "game/assets/IAssetFactory.h"
#include "game/library/shop/BankLibrary.h"

namespace game::meta {

// The pictures of the pack that an offer sells at the moment: a bundle of content, which other offers may share.
class OfferPictures {
public:
    ~OfferPictures() { Clear(); }

    void Load(const library::BankLibItem& pack);  // those of another pack go; asked again, it does nothing
    void Clear();

    int PackId() const { return _packId; }  // 0: none so far
    // Null until all of them are at hand. They outlive it with whoever still shows them.
    assets::AssetFactoryPtr Factory() const { return _isReady ? _factory : nullptr; }

private:
    int _packId = 0;
    assets::AssetFactoryPtr _factory;
    bool _isReady = false;
    Subscriptions _loading;
};

}  // namespace game::meta
