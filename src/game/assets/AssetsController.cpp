#include "game/assets/AssetsController.h"

#include "base/Log.h"
#include "core/util/JsonUtility.h"
#include "engine/device/ShippedFiles.h"

namespace game::assets {

void AssetsController::CreateInitProcess(core::Action onDone) {
    if (_bundlesCacheInfo) return onDone();
    auto read = [this, onDone = std::move(onDone)](const engine::FileAnswer& answer) {
        try {
            if (answer.ok) _bundlesCacheInfo = core::JsonUtility::FromJson<BundlesCacheInfo>(answer.content);
        } catch (const JsonError&) {  // it has been logged
        }
        if (!_bundlesCacheInfo)
            logs::Warning(
                "AssetsController.LoadBundlesCacheInfo: either info file hasn't been found or something goes wrong");
        onDone();
    };
    engine::ShippedFiles::Instance()->Read(BundlesCacheInfo::FILE_NAME, While(this, std::move(read)));
}

AssetFactoryPtr AssetsController::GetAssetFactory(const shared::BundleLibItem* bundleLibItem, bool loadDependencies) {
    if (!bundleLibItem) return nullptr;
    AssetFactoryPtr factory = FindFactory(*bundleLibItem);
    if (!loadDependencies) return factory;
    std::vector<AssetFactoryPtr> dependencies;
    for (const auto* needed : GetBundleDependencies(*bundleLibItem)) dependencies.push_back(FindFactory(*needed));
    static_cast<AssetFactory&>(*factory).SetDependencies(std::move(dependencies));
    return factory;
}

std::vector<const shared::BundleLibItem*> AssetsController::GetBundleDependencies(
    const shared::BundleLibItem& bundleLibItem) const {
    std::vector<const shared::BundleLibItem*> items;
    for (const std::string& name : bundleLibItem.file.dependencies)
        if (const auto* item = FindBundle(name)) items.push_back(item);
    return items;
}

AssetFactoryPtr AssetsController::FindFactory(const shared::BundleLibItem& bundleLibItem) {
    const int id = bundleLibItem.id;
    if (auto* known = _factoriesByIds.Get(id)) return *known;

    if (CheckInStreamingAssets(bundleLibItem.file.binary))
        return AddFactory(id, std::make_unique<LocalAssetBundleLoader>(bundleLibItem));
    auto loader = std::make_unique<WebAssetBundleLoader>(bundleLibItem, _web);
    auto& request = *loader;
    auto factory = AddFactory(id, std::move(loader));
    request.ProcessRequest();
    return factory;
}

std::shared_ptr<AssetFactory> AssetsController::AddFactory(int id, std::unique_ptr<BaseAssetBundleLoader> loader) {
    auto factory = std::make_shared<AssetFactory>(std::move(loader));
    _factoriesByIds[id] = factory;
    _listeners += factory->OnReady([this, id] { OnBundleReady(*_factoriesByIds.at(id)->AssetBundle()); });
    _listeners += factory->OnError([this, id] { _factoriesByIds.erase(id); });  // who asks again has it loaded again
    return factory;
}

void AssetsController::OnBundleReady(engine::Bundle& bundle) {
    bundle.elsewhere = [this, alive = life.id()](const std::type_info& kind, std::string_view name) {
        if (!Life::Alive(alive)) return std::shared_ptr<void>();
        auto found = FindLoaded(kind, name);
        const bool mayCome = !found && kind == typeid(engine::Sprite) && name.find('/') != std::string_view::npos;
        return mayCome ? AwaitSprite(std::string(name)) : found;
    };
    GiveAwaitedSprites(bundle);
}

// ---- Pictures whose atlas isn't there yet

// Clear, until it becomes that of the atlas.
std::shared_ptr<void> AssetsController::AwaitSprite(const std::string& name) {
    std::weak_ptr<engine::Sprite>& awaited = _awaitedSprites[name];
    if (auto known = awaited.lock()) return known;
    logs::Info("{} is shown once its atlas is there", name);
    const auto sprite = std::make_shared<engine::Sprite>(*engine::MakeSprite(std::make_shared<engine::Texture>(1, 1)));
    awaited = sprite;
    return sprite;
}

void AssetsController::GiveAwaitedSprites(engine::Bundle& bundle) {
    std::vector<std::string> given;
    for (auto& [name, awaited] : _awaitedSprites) {
        const auto sprite = awaited.lock();
        const auto found = sprite && bundle.Contains(name) ? bundle.Own<const engine::Sprite>(name) : nullptr;
        if (found) *sprite = *found;
        if (found || !sprite) given.push_back(name);
    }
    for (const std::string& name : given) _awaitedSprites.erase(name);
}

// ---- The end of a bundle, and where it lies

void AssetsController::DestroyAssetFactory(const AssetFactoryPtr& factory) {
    for (auto& [id, known] : _factoriesByIds) {
        if (known != factory) continue;
        factory->Dispose();
        _factoriesByIds.erase(id);
        return;
    }
}

bool AssetsController::HasBundle(const shared::BundleLibItem& bundleLibItem) const {
    return CheckInCache(bundleLibItem) || CheckInStreamingAssets(bundleLibItem.file.binary);
}

bool AssetsController::CheckInCache(const shared::BundleLibItem& bundleLibItem) const {
    const std::string name = GetFileNameFromUrl(bundleLibItem.file.binary);
    if (!name.empty()) return _web.HasCached(name);
    logs::Error("AssetsController.CheckInCache: no file in BundleLibItem id {}", bundleLibItem.id);
    return false;
}

bool AssetsController::CheckInStreamingAssets(const std::string& url) const {
    return _bundlesCacheInfo && _bundlesCacheInfo->HasInfo(url);
}

void AssetsController::DeleteFromCache(const shared::BundleLibItem& bundleLibItem) {
    const std::string name = GetFileNameFromUrl(bundleLibItem.file.binary);
    if (name.empty()) return;
    if (_web.DeleteCached(name))
        logs::Info("AssetsController.DeleteFromCache: asset {} has been deleted", name);
    else
        logs::Warning("AssetsController.DeleteFromCache error. Asset: {}", name);
}

engine::SpritePtr AssetsController::GetSpriteFromAtlasByName(const std::string& atlasName,
                                                             const std::string& spriteName) const {
    return std::static_pointer_cast<const engine::Sprite>(
        FindLoaded(typeid(engine::Sprite), atlasName + "/" + spriteName));
}

std::shared_ptr<void> AssetsController::FindLoaded(const std::type_info& kind, std::string_view name) const {
    for (auto& [id, factory] : _factoriesByIds)
        if (auto found = factory->IsLoaded() ? factory->AssetBundle()->FindOwn(kind, name) : nullptr) return found;
    return nullptr;
}

void AssetsController::PerformDispose() {
    life.End();
    _listeners.clear();
    for (auto& [id, factory] : std::exchange(_factoriesByIds, {})) {
        factory->StopLoading();
        factory->Dispose();
    }
    _bundlesCacheInfo.reset();
    _instance.Clear();
}

}  // namespace game::assets
