#include "game/meta/offers/OfferPictures.h"

#include "base/Log.h"
#include "game/assets/GameAssetsController.h"
#include "game/assets/WebAssetBundleLoadingManager.h"
#include "game/meta/offers/OfferNames.h"

namespace game::meta {

void OfferPictures::Load(const library::BankLibItem& pack) {
    if (pack.id == _packId) return;
    Clear();
    _packId = pack.id;
    auto complain = [type = NameOf(pack.type), id = pack.id](const char* what) {
        logs::Error("Offer type: {} - bundle {}! Offer will not show. Bank id: {}", type, what, id);
    };
    const auto bundle = pack.Bundle();
    if (!bundle) return complain("is null");
    auto* assets = assets::GameAssetsController::Instance();
    if (!assets) return;  // nobody sees pictures there
    _factory = assets->GetAssetFactory(bundle.get());
    if (auto* web = assets::WebAssetBundleLoadingManager::Instance()) web->Start();
    _loading += _factory->OnReady([this] {
        _loading += _factory->OnPreloadAllAssets([this] { _isReady = true; });
        _factory->PreloadAllAssets();
    });
    _loading += _factory->OnError([complain] { complain("loaded with error"); });
}

// One that others have, too, is theirs; one that still loads can't be destroyed, and is there for whoever asks next.
void OfferPictures::Clear() {
    constexpr long OwnAndThatOfTheAssets = 2;
    _loading.clear();
    const auto factory = std::exchange(_factory, nullptr);
    auto* assets = assets::GameAssetsController::Instance();
    if (std::exchange(_isReady, false) && assets && factory.use_count() <= OwnAndThatOfTheAssets)
        assets->DestroyAssetFactory(factory);
    _packId = 0;
}

}  // namespace game::meta
