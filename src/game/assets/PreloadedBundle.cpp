#include "game/assets/PreloadedBundle.h"

#include "engine/device/OnlineStatus.h"
#include "game/assets/GameAssetsController.h"
#include "game/assets/WebAssetBundleLoadingManager.h"

namespace game::assets {

void PreloadedBundle::Load(const shared::BundleLibItem& bundle, core::Action onError) {
    Clear();
    auto* assets = GameAssetsController::Instance();
    if (!assets) return;  // a player without the game around it, in a tool
    _factory = assets->GetAssetFactory(&bundle);
    if (auto* web = WebAssetBundleLoadingManager::Instance()) web->Start();
    _loading += _factory->OnReady([this] {
        _loading += _factory->OnPreloadAllAssets([this] { _isReady = true; });
        _factory->PreloadAllAssets();
    });
    _loading += _factory->OnError([this, bundle, onError = std::move(onError)] {
        onError();
        if (auto* online = engine::OnlineStatus::Instance())
            _loading += online->OnChanged.Add([this, bundle, onError](bool isOnline) {
                if (isOnline) Load(shared::BundleLibItem(bundle), core::Action(onError));  // copies: Load ends this
            });
    });
}

// One that others have, too, is theirs; one that still loads can't be destroyed, and is there for whoever asks next.
void PreloadedBundle::Clear() {
    constexpr long OwnAndThatOfTheAssets = 2;
    _loading.clear();
    const auto factory = std::exchange(_factory, nullptr);
    auto* assets = GameAssetsController::Instance();
    if (std::exchange(_isReady, false) && assets && factory.use_count() <= OwnAndThatOfTheAssets)
        assets->DestroyAssetFactory(factory);
}

}  // namespace game::assets
