/*
 * Carries a level's text from the shipped files or the download manager to whoever waits for it.
 * Both loaders end in SetComplete, which parses the text, or in SetError; these store the result,
 * mark the loader as completed and then call the listeners. OnDone and OnError look at that mark
 * to decide between subscribing and answering at once.
 */
#include "game/levels/LevelImporterLoaders.h"

#include "base/Log.h"
#include "base/Text.h"
#include "engine/device/ShippedFiles.h"
#include "game/levels/LevelImporterController.h"

namespace game::levels {

// After the end the callback is called inside this call, or not at all if the loading failed. It
// gets a copy of the text, since it may drop the loader that holds the original.
BaseLevelImporterLoader& BaseLevelImporterLoader::OnDone(const OnText& callback) {
    if (!_isCompleted)
        _callbacks += _onDone.Add(callback);
    else if (!_isError)
        callback(std::string(_levelContent));
    return *this;
}

BaseLevelImporterLoader& BaseLevelImporterLoader::OnError(const OnText& callback) {
    if (!_isCompleted)
        _callbacks += _onError.Add(callback);
    else if (_isError)
        callback(std::string(_errorText));
    return *this;
}

BaseLevelImporterLoader& BaseLevelImporterLoader::OnProgressChange(std::function<void(float)> callback) {
    _onProgressChange = std::move(callback);
    return *this;
}

void BaseLevelImporterLoader::SetComplete(const std::string& text) {
    try {
        _importer = LevelImporterController::CreateImporter(text, LevelLibItem->file);
    } catch (const std::exception& error) {
        // The kept copy must go before SetError, whose listeners may end this loader.
        ForgetText();
        return SetError(error.what());
    }
    _levelContent = text;
    // Marked before the event, so that a listener which adds another callback has it answered at
    // once.
    _isCompleted = true;
    _onDone(text);
}

void BaseLevelImporterLoader::SetError(const std::string& error) {
    _errorText = error;
    _isError = _isCompleted = true;
    _onError(error);
}

void BaseLevelImporterLoader::SetProgressChange(float progress) const {
    // Called through a copy, as the callback may replace itself or drop the loader while it runs.
    if (auto callback = _onProgressChange) callback(progress);
}

// Shipped files lie in one flat place: "a/b.json" is read as "a_b.json".
LocalLevelImporterLoader::LocalLevelImporterLoader(const library::Row<library::LevelLibItem>& item)
    : BaseLevelImporterLoader(item, text::Replace(item->file, "/", "_")) {
    engine::ShippedFiles::Instance()->Read(Name(), While(this, [this](const engine::FileAnswer& answer) {
                                               if (answer.ok) return SetComplete(answer.content);
                                               logs::Error("Local level '{}' loading error: {}", LevelLibItem->file,
                                                           answer.error);
                                               SetError("Local level loading error");
                                           }));
}

void WebLevelImporterLoader::ProcessRequest() {
    std::string uri = GetLevelUrl();
    // A file name that would lead out of its folder is refused before any request is made.
    if (!engine::Folder::StaysBelow(LevelLibItem->file)) return Fail("refused file name");
    // The callbacks are bound to the life of this loader, so a request that outlasts it doesn't
    // call into it.
    _downloads.AddRequest({.uri = std::move(uri),
                           .libItem = LevelLibItem,
                           .onStart = _onStart,
                           .onDone = While(this, [this](const std::string& text) { SetComplete(text); }),
                           .onError = While(this, [this](const std::string& error) { Fail(error); }),
                           .onProgressChange = While(this, [this](float progress) { SetProgressChange(progress); })});
}

std::string WebLevelImporterLoader::GetLevelUrl() const {
    if (LevelLibItem->file.empty()) logs::Error("levelLibItem id - {} - doesn't have a file", LevelLibItem->id);
    return _getFullStaticUrl(LevelLibItem->file);
}

void WebLevelImporterLoader::Fail(const std::string& error) {
    // Logged first, because SetError may end the loader and the item with it.
    logs::Warning("Level '{}' download error!", LevelLibItem->file);
    SetError(error);
}

}  // namespace game::levels
