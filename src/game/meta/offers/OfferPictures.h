#pragma once
#include "game/assets/PreloadedBundle.h"
#include "game/library/shop/BankLibrary.h"

namespace game::meta {

// The pictures of the pack that an offer sells at the moment: a bundle of content, which other offers may share.
class OfferPictures {
public:
    // Loads this pack's pictures in place of another one's; called again for the same pack it does nothing.
    void Load(const library::BankLibItem& pack);
    void Clear();

    int PackId() const { return _packId; }  // the pack whose pictures these are; 0: none so far
    assets::AssetFactoryPtr Factory() const { return _bundle.Factory(); }  // null until all of them are at hand

private:
    int _packId = 0;
    assets::PreloadedBundle _bundle;
};

}  // namespace game::meta
