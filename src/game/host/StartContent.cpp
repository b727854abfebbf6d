/*
 * Works out which bundles and levels a document of tables needs and this device lacks, then loads
 * them one at a time, bundles first. Check fills the two queues and the total size; Continue takes
 * the next item or ends, and each finished load comes back to Continue through OnLoaded. A failure
 * that counts goes through OnFailed to End, which reports the result.
 */
#include "game/host/StartContent.h"

#include "base/Log.h"
#include "game/assets/AssetsController.h"
#include "game/assets/WebAssetBundleLoadingManager.h"
#include "game/levels/LevelImporterController.h"
#include "game/library/LibrariesDataUtil.h"

namespace game::host {

using assets::AssetsController;
using assets::WebAssetBundleLoadingManager;
using levels::LevelImporterController;

// A call during a running check takes its place: the former callback is dropped without being
// told.
void StartContent::Check(const library::Document& document, bool hasToStay, OnDone onDone) {
    _onDone = std::move(onDone);
    _hasToStay = hasToStay;
    _bundles.clear();
    _levels.clear();
    _totalSize = _downloadedSize = 0;
    for (auto& bundle : library::LibrariesDataUtil::GetBundlesForStart(document))
        if (!AssetsController::Instance()->HasBundle(*bundle)) {
            _totalSize += bundle->file.size;
            _bundles.push_back(bundle);
        }
    for (auto& level : LevelImporterController::GetLevelsForStart(document))
        if (!LevelImporterController::Instance()->HasLevel(*level)) {
            _totalSize += level->size;
            _levels.push_back(level);
        }
    WebAssetBundleLoadingManager::Instance()->Start();
    Continue();
}

// Each of those that follow may end the loader that has called it.
void StartContent::Continue() {
    // The subscriptions go before the loaders, so that nothing is heard from a loader that is
    // being dropped.
    _loading.clear();
    _bundle.reset();
    _level.reset();
    if (!_bundles.empty()) return LoadBundle();
    if (!_levels.empty()) return LoadLevel();
    End(true);
}

void StartContent::LoadBundle() {
    const auto item = _bundles.front();
    const std::string what = fmt::format("{} (bundle {})", item->file.binary, item->id);
    _bundles.pop_front();
    _bundle = std::make_unique<assets::WebAssetBundleLoader>(*item, *WebAssetBundleLoadingManager::Instance());
    _loading += _bundle->OnProgressChange.Add([this, item](float progress) { Report(item->file.size, progress); });
    _loading += _bundle->OnDone.Add(
        [=, this] { OnLoaded(what, item->file.size, AssetsController::Instance()->HasBundle(*item)); });
    _loading += _bundle->OnError.Add([=, this] {
        // A failure ends the check if things have to stay or the bundle is marked as inBuild; any
        // other bundle is passed over.
        if (_hasToStay || item->inBuild) return OnFailed(what, _bundle->ErrorText());
        // With the installed tables a place's pictures keep nobody out: the map asks for them again.
        logs::Warning("content of the start: {}: {}", what, _bundle->ErrorText());
        Continue();
    });
    _bundle->ProcessRequest();
}

void StartContent::LoadLevel() {
    const auto item = _levels.front();
    const std::string what = fmt::format("{} (level {})", item->file, item->id);
    _levels.pop_front();
    // No callback is handed over here, so the controller's LastFile doesn't change through these
    // loads. Unlike a bundle, a level that fails always ends the check.
    _level = LevelImporterController::Instance()->GetLevelImporter(item, {});
    _level->OnProgressChange([this, item](float progress) { Report(item->size, progress); })
        .OnDone([=, this](auto&) { OnLoaded(what, item->size, LevelImporterController::Instance()->HasLevel(*item)); })
        .OnError([=, this](auto& why) { OnFailed(what, why); });
}

void StartContent::Report(uint32_t size, float progress) const {
    const auto part = static_cast<uint64_t>(static_cast<double>(size) * static_cast<double>(progress));
    // With files of 300 and 100 bytes, half of the second makes 300 + 50 of 400. Nothing is told
    // when the total is 0.
    if (_totalSize > 0) OnProgress(_downloadedSize + part, _totalSize);
}

// The tables that are installed are played with as long as the program runs, or a full disk would keep players out.
void StartContent::OnLoaded(const std::string& what, uint32_t size, bool hasStayed) {
    if (!hasStayed && _hasToStay) return OnFailed(what, "it didn't stay on the device");
    if (!hasStayed) logs::Warning("content of the start: {} didn't stay on the device", what);
    _downloadedSize += size;
    // Tells the new sum even if the loader's last progress fell short of 1.
    Report(0, 0);
    Continue();
}

void StartContent::OnFailed(const std::string& what, const std::string& why) {
    // Logged before End, which drops the loader and with it the callback that may own these texts.
    logs::Error("content of the start: {}: {}", what, why);
    End(false);
}

void StartContent::End(bool isThere) {
    // Taken out and called last, because the callback may begin another Check at once, which sets
    // these members anew.
    const OnDone onDone = std::exchange(_onDone, {});
    _loading.clear();
    _bundle.reset();
    _level.reset();
    onDone(isThere);
}

}  // namespace game::host
