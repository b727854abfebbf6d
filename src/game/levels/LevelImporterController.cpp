/*
 * Chooses where a level is read from and makes the loader for it: a level in the list of shipped
 * ones gets the local loader, any other the web loader, which works through the shared download
 * manager. CreateInitProcess has to read that list first, as GetLevelImporter and HasLevel consult
 * it. The text becomes a level in CreateImporter, which the loaders use as well. GetLevelsForStart
 * needs only a document and none of the controller's state.
 */
#include "game/levels/LevelImporterController.h"

#include "base/Log.h"
#include "core/Juggler.h"
#include "core/util/JsonUtility.h"
#include "engine/device/ShippedFiles.h"
#include "game/library/LibrariesDataUtil.h"
#include "match3/core/LevelImporter.h"

namespace game::levels {

using library::LevelLibItem;
using library::Row;
using shared::LevelsCacheInfo;

// Goes on in every case: with a list that is already there onDone is called inside the call, and a
// list that can't be read only leaves a warning.
void LevelImporterController::CreateInitProcess(core::Action onDone) {
    if (_levelsCacheInfo) return onDone();
    auto read = [this, onDone = std::move(onDone)](const engine::FileAnswer& answer) {
        try {
            if (answer.ok) _levelsCacheInfo = core::JsonUtility::FromJson<LevelsCacheInfo>(answer.content);
        } catch (const JsonError&) {  // it has been logged
        }
        if (!_levelsCacheInfo)
            logs::Warning(
                "LevelImporterController.LoadLevelsCacheInfo: either info file hasn't been found or something goes "
                "wrong");
        onDone();
    };
    engine::ShippedFiles::Instance()->Read(LevelsCacheInfo::FILE_NAME, While(this, std::move(read)));
}

std::unique_ptr<BaseLevelImporterLoader> LevelImporterController::GetLevelImporter(
    const Row<LevelLibItem>& levelLibItem, std::function<void(LevelImporterPtr)> onDone) {
    if (!levelLibItem) return nullptr;
    std::unique_ptr<BaseLevelImporterLoader> loader;
    // The shipped file is preferred even if a downloaded copy exists. Its loader starts in its
    // constructor, while the web loader has to be started by ProcessRequest.
    if (CheckInStreamingAssets(*levelLibItem)) {
        loader = std::make_unique<LocalLevelImporterLoader>(levelLibItem);
    } else {
        auto web = std::make_unique<WebLevelImporterLoader>(levelLibItem, _downloads, _getFullStaticUrl);
        // A level that is on the device is done at once, and the caller must have the loader by then.
        core::Juggler::Invoke(web.get(), 0, [web = web.get()] { web->ProcessRequest(); });
        loader = std::move(web);
    }
    if (onDone)
        loader->OnDone(While(this, [this, loader = loader.get(), onDone = std::move(onDone)](auto&) {
            // The callback is kept by the loader itself, so the plain pointer lasts as long as the
            // callback can be called. The name is set first, so that onDone already finds it in
            // LastFile.
            _lastFile = loader->Importer()->GetFileName();
            onDone(loader->Importer());
        }));
    return loader;
}

bool LevelImporterController::HasLevel(const LevelLibItem& levelLibItem) const {
    return CheckInCache(levelLibItem) || CheckInStreamingAssets(levelLibItem);
}

bool LevelImporterController::CheckInCache(const LevelLibItem& levelLibItem) const {
    // An empty name can't be looked up: it is logged as an error and counts as not being on the
    // device.
    if (!levelLibItem.file.empty()) return _downloads.HasLevel(levelLibItem.file);
    logs::Error("LevelImporterController.CheckInCache: no file in LevelLibItem id {}", levelLibItem.id);
    return false;
}

bool LevelImporterController::CheckInStreamingAssets(const LevelLibItem& levelLibItem) const {
    // Both the file and the type of the level must match an entry; without a list no level counts
    // as shipped.
    return _levelsCacheInfo && _levelsCacheInfo->HasInfo(levelLibItem.file, levelLibItem.typeLevel.typeLevel);
}

LevelImporterPtr LevelImporterController::CreateImporter(std::string_view json, const std::string& fileName) {
    return std::make_shared<match3::JsonLevelImporter>(json, fileName);
}

std::unique_ptr<engine::HttpCall> LevelImporterController::CreateImporterFromFileAsync(
    const std::string& url, std::function<void(LevelImporterPtr, const std::string& error)> onDone) {
    return engine::Http::Instance()->Send({.url = url, .limit = WebLevelLoadingManager::LargestLevel},
                                          [=](const engine::HttpAnswer& answer) {
                                              std::string error = answer.error;
                                              LevelImporterPtr importer;
                                              // CreateImporter throws if the text is no level; its
                                              // reason then takes the place of the answer's error.
                                              try {
                                                  if (answer.outcome == engine::HttpAnswer::Outcome::Success)
                                                      importer = CreateImporter(answer.body, url);
                                              } catch (const std::exception& failure) {
                                                  error = failure.what();
                                              }
                                              // The level decides which of the two is told: with
                                              // one the text is empty, without one a reason such
                                              // as "timeout" arrives as "error: timeout".
                                              onDone(importer, importer ? "" : "error: " + error);
                                          });
}

// Keeps the order of the zone and gives each level once. Ids 7, 9, 7, 12 with no row for 12 give
// the levels 7 and 9; without a zone the result is empty.
std::vector<Row<LevelLibItem>> LevelImporterController::GetLevelsForStart(const library::Document& document) {
    const auto zone = library::LibrariesDataUtil::GetZoneOfPlayer(document);
    std::vector<Row<LevelLibItem>> levels;
    if (!zone) return levels;
    OrderedSet<int> taken;
    for (int id : zone->levels) {
        if (!taken.insert(id)) continue;
        auto level = std::ranges::find(document->level, id, &LevelLibItem::id);
        // The pointer leads into the document, so the row is given the document along with it.
        if (level != document->level.end()) levels.emplace_back(document, &*level);
    }
    return levels;
}

void LevelImporterController::PerformDispose() {
    // Life ends first, so that callbacks bound to it don't reach a controller that is being put
    // away.
    life.End();
    _levelsCacheInfo.reset();
    _instance.Clear();
}

}  // namespace game::levels
