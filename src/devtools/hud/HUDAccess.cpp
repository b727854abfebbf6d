#include "devtools/hud/HUDAccess.h"

#include "core/log/Debug.h"
#include "devtools/hud/HUDDelegate.h"
#include "game/assets/AssetFactory.h"

namespace devtools {

bool HUDAccess::IsForAll() const { return core::Debug::isDebugBuild && _hasPlayer; }

void HUDAccess::OnCanvas() {
    if (IsForAll()) Show();
}

void HUDAccess::OnAuthorized(const std::string& userType) { userType == "admin" || IsForAll() ? Show() : Hide(); }

// Files don't come any more once the game that they were asked for has gone: with the next one it begins anew.
void HUDAccess::Show() {
    if (_hud) return;
    game::shared::BundleLibItem item;
    item.file.binary = "devtools";
    _bundle =
        std::make_shared<game::assets::AssetFactory>(std::make_unique<game::assets::LocalAssetBundleLoader>(item));
    _loading = _bundle->OnPreloadAllAssets([this] {
        _hud = _bundle->InstantiateObject("DevTools", nullptr);
        _hud->Get<HUDDelegate>()->Begin(_bundle);
    });
    _bundle->PreloadAllAssets();
}

void HUDAccess::Hide() {
    _loading = nullptr;
    if (_hud) engine::Destroy(_hud.Get());
    _bundle.reset();
}

}  // namespace devtools
