/*
 * Installs a document as the one the game runs with. SetData checks it, remembers it with its
 * address, fills the tables, backs it up if asked and at last announces the new status; the start
 * goes the same way with the device's own document. The version texts are read from whatever
 * document is current.
 */
#include "game/library/GameLibraryController.h"

#include "base/Log.h"
#include "core/Config.h"
#include "game/library/LibrariesData.h"

namespace game::library {

void GameLibraryController::LoadDataFromLocal(const core::Action& onDone) {
    _localLibraryProvider.TryGetLibrariesData([=, this](const LocalLibrary& local) {
        // No backup is asked for, as the document comes from the device, and it isn't actual until
        // the server has confirmed it.
        if (!local.data || local.url.empty() || !SetData(local.data, false, local.url, local.source, false))
            throw std::runtime_error(
                "local library initialization failed! Please, check libraries in StreamingAssets.");
        onDone();
    });
}

bool GameLibraryController::SetData(const Document& librariesData, bool withLocalBackup, const std::string& dataUrl,
                                    LibrarySource source, bool isActual) {
    // Has to come first: a refused document must leave the current one and its tables untouched.
    if (!_libraryList.IsDataValid(*librariesData)) return false;
    _currentData = librariesData;
    _currentUrl = dataUrl;
    logs::Warning("GameLibraryController.CurrentUrl = {}", dataUrl);
    _libraryList.LoadData(librariesData);
    if (withLocalBackup) _localLibraryProvider.SaveLibrariesData(ToJson(*librariesData), dataUrl);
    // Last, so that whoever hears the event finds the new document and filled tables.
    ChangeStatus(source, isActual);
    return true;
}

void GameLibraryController::ChangeStatus(LibrarySource source, bool isActual) {
    _currentSource = source;
    _currentIsActual = isActual;
    StatusChangedEvent();
}

GameLibraryController::VersionInfo GameLibraryController::GetCurrentVersionInfo() {
    const Document data = Instance() ? Instance()->CurrentData() : nullptr;
    if (!data) return {};
    if (!data->overrideLibrary.empty()) return {data->overrideLibrary, true};
    return {core::LibraryConfig::GetLibverForShow(data->version), false};
}

std::string GameLibraryController::GetCurrentVersionForShow() {
    const auto [name, isOverridden] = GetCurrentVersionInfo();
    // An override named "x1" is shown as "prod(x1)".
    return isOverridden ? "prod(" + name + ")" : name;
}

}  // namespace game::library
