/*
 * Waits for a loader to deliver an asset bundle and then hands out assets from it, at once or
 * through a routine that waits for them. The loader's outcome goes on through _onDone and
 * _onError, and SetDependencies extends the wait to other factories. Preloading all assets and
 * fetching them one by one asynchronously exclude each other, and disposal is refused while either
 * is under way.
 */
#include "game/assets/AssetFactory.h"

#include "engine/motion/Frame.h"

namespace game::assets {

// Each handler may end this factory: nothing follows it.
AssetFactory::AssetFactory(std::unique_ptr<BaseAssetBundleLoader> loader)
    : _name(loader->Name()), _assetBundleLoader(std::move(loader)) {
    // The bundle is taken over before its loader is released. From then on a null
    // _assetBundleLoader tells Preload that there is nothing left to urge on.
    _loading += _assetBundleLoader->OnDone.Add([this] {
        _assetBundle = _assetBundleLoader->AssetBundle();
        _assetBundleLoader.reset();
        _onDone.Raise();
    });
    _loading += _assetBundleLoader->OnError.Add([this] {
        _assetBundleLoader.reset();
        _onError.Raise();
    });
    _loading += _assetBundleLoader->OnProgressChange.Add([this](float progress) { OnProgressChange(progress); });
}

Subscription AssetFactory::Listen(Signal& signal, core::Action handler) const {
    RequireAlive();
    return signal.Add(std::move(handler));
}

// ---- The bundles that it needs

void AssetFactory::SetDependencies(std::vector<AssetFactoryPtr> dependencies) {
    // Only the first call counts; later lists are ignored.
    if (std::exchange(_hasDependencies, true)) return;
    _loading += _onError.Add([this] { _onDependenciesError.Raise(); });
    _loading += _onDone.Add([this, dependencies = std::move(dependencies)] { AwaitDependencies(dependencies); });
}

// Waits for one factory at a time, from the back: with A and B it awaits B, then calls itself with
// A alone, then with an empty list, which raises the signal.
void AssetFactory::AwaitDependencies(std::vector<AssetFactoryPtr> dependencies) {
    if (dependencies.empty()) return _onDependenciesDone.Raise();
    const AssetFactoryPtr next = dependencies.back();
    dependencies.pop_back();
    _loading += next->OnError([this] { _onDependenciesError.Raise(); });
    _loading += next->OnReady([this, dependencies = std::move(dependencies)] { AwaitDependencies(dependencies); });
}

// ---- All at once

void AssetFactory::Preload(Preloading& what) {
    RequireAlive();
    // A single GetAssetAsync call rules out preloading for good, since the flag isn't reset here.
    if (_asyncInstantiationWasUsed) Fail("preloading is not allowed after instantiations of assets");
    // Stands before the test for isScheduled, so a repeated call still urges the loader on.
    if (_assetBundleLoader) _assetBundleLoader->GoOn();
    if (std::exchange(what.isScheduled, true)) return;
    _loading += _onDone.Add([this, &what] {
        what.request = _assetBundle->Preload();
        _loading += what.request->completed.Add([&what] {
            // The request is cleared before the signal, because PerformDispose refuses while one
            // is pending and a handler may want to dispose.
            what.request.reset();
            what.done.Raise();
        });
    });
}

// Clears just what PerformDispose checks for, so that a factory can be disposed in the middle of
// loading.
void AssetFactory::StopLoading() {
    life.End();
    _allAssets.request.reset();
    _allAtlases.request.reset();
    _asyncAssetLoadingCount = 0;
}

void AssetFactory::PerformDispose() {
    // All checks come before the first release: a refused disposal leaves the factory as it was.
    if (_allAssets.request) Fail("dispose is not allowed while all assets loading");
    if (_allAtlases.request) Fail("dispose is not allowed while all atlases loading");
    if (_asyncAssetLoadingCount > 0) Fail("dispose is not allowed while any asset instantiating");
    _loading.clear();
    _assetBundleLoader.reset();
    _assetBundle.reset();
}

// ---- One by one

static std::string NameInBundle(const std::string& name) { return name.substr(0, name.rfind('.')); }

std::shared_ptr<void> AssetFactory::GetAsset(const std::type_info& kind, const std::string& name,
                                             bool nullResultAllowed) {
    RequireAlive();
    // The name is looked up without its last extension, "hero.png" as "hero". A bundle that hasn't
    // arrived counts as an asset not found.
    auto asset = _assetBundle ? _assetBundle->FindOwn(kind, NameInBundle(name)) : nullptr;
    if (!asset && !nullResultAllowed) Fail("asset '" + name + "' not found");
    return asset;
}

void AssetFactory::GetAssetAsync(const std::type_info& kind, const std::string& name, Taker<void> handler,
                                 bool nullResultAllowed) {
    RequireAlive();
    if (_allAssets.isScheduled) Fail("async instantiation is not allowed if all assets preloading used");
    _asyncInstantiationWasUsed = true;
    engine::Frame::Instance().routines.Start(this, Load(kind, name, std::move(handler), nullResultAllowed));
}

// The name and handler are taken by value, since the routine outlives the call that started it;
// type_info objects last as long as the program.
engine::Routine AssetFactory::Load(const std::type_info& kind, std::string name, Taker<void> handler,
                                   bool nullResultAllowed) {
    while (!_assetBundle && !IsError()) co_await engine::NextFrame();
    // After a failed load this is skipped, and GetAsset below either throws or yields null, as
    // nullResultAllowed says.
    if (_assetBundle) {
        ++_asyncAssetLoadingCount;
        const auto request = _assetBundle->Prepare(kind, NameInBundle(name));
        while (!request->completed.Happened()) co_await engine::NextFrame();
        // Counted down before the handler runs, or a handler that disposes of the factory would be
        // refused.
        --_asyncAssetLoadingCount;
    }
    handler(GetAsset(kind, name, nullResultAllowed));  // it may end this factory
}

void AssetFactory::RequireAlive() const {
    if (Disposed()) Fail("factory was disposed!");
}

void AssetFactory::Fail(const std::string& text) const {
    throw std::logic_error("AssetFactory '" + _name + "': " + text);
}

}  // namespace game::assets
