/*
 * Finds a usable document on the device, preferring the stored one and falling back to those
 * shipped with the game. TryGetLibrariesData answers at once if ReadStored gives a Cache document
 * in the player's language. Otherwise Recover reads the list of shipped files, and RecoverFrom
 * picks a language, unpacks its document and stores it for the next start. Errors on the way
 * become empty results through Try, and then the caller gets the stored document, which may be
 * none.
 */
#include "game/library/LocalLibraryProvider.h"

#include "base/Log.h"
#include "base/Text.h"
#include "core/storage/Storage.h"
#include "core/storage/UniversalFile.h"
#include "engine/device/Gzip.h"
#include "engine/device/ShippedFiles.h"
#include "game/library/LibrariesData.h"
#include "game/library/LibraryFileList.h"
#include "game/library/LibraryList.h"

namespace game::library {

namespace {

// Null for one that the game couldn't run with.
Document ReadDocument(const std::string& text) {
    // The check needs a LibraryList to exist, but leaves its tables as they are.
    auto document = std::make_shared<LibrariesData>();
    FromJson(text, *document);
    return LibraryList::Instance()->IsDataValid(*document) ? document : nullptr;
}

const std::string& ContentOf(const engine::FileAnswer& answer) {
    // Makes a failed read an exception, so that Try handles it just like text that can't be
    // parsed.
    if (!answer.ok) throw std::runtime_error(answer.error);
    return answer.content;
}

// What the action gives, or nothing if it throws.
template <class Action>
auto Try(Action action) -> decltype(action()) {
    try {
        return action();
    } catch (const std::exception& failure) {
        logs::Error("library: {}", failure.what());
        // An empty result is a null document or a list without files, and callers treat both as
        // nothing found.
        return {};
    }
}

}  // namespace

// Lower case, as the codes in the list of files are compared letter by letter: a setting of "EN"
// finds "en".
std::string LocalLibraryProvider::GetPreferredLocaleCode() const { return text::Lower(_settings.Locale()); }

void LocalLibraryProvider::TryGetLibrariesData(const OnDone& onDone) {
    const LocalLibrary stored = ReadStored();
    const auto locale = core::PlayerPrefsStorage(nullptr).Load(LIBRARY_LOCALE_PLAYER_PREFS_KEY).Data;
    if (stored.source == LibrarySource::Cache && locale == GetPreferredLocaleCode()) return onDone(stored);
    Recover(stored, onDone);
}

LocalLibrary LocalLibraryProvider::ReadStored() const {
    // The url is stored last, so without it the file may be left from a save that didn't finish,
    // and isn't read.
    const auto url = core::PlayerPrefsStorage(nullptr).Load(LIBRARY_URL_PLAYER_PREFS_KEY).Data.value_or("");
    if (url.empty() || !core::UniversalFile::Exists(LIBRARY_PERSISTENT_FILENAME)) return {};
    const auto data = Try([] { return ReadDocument(core::UniversalFile::Load(LIBRARY_PERSISTENT_FILENAME)); });
    if (!data) return {};
    // An older game's is only taken if the one of this game can't be.
    const bool isOfThisGame = _settings.LibVersionCode() >= _appVersionCode;
    // Embed makes TryGetLibrariesData try the shipped document first. With a stored version of 41
    // and a game of 42 the result is Embed; with 42 or 43 it is Cache.
    return {data, url, isOfThisGame ? LibrarySource::Cache : LibrarySource::Embed};
}

void LocalLibraryProvider::Recover(const LocalLibrary& stored, const OnDone& onDone) {
    auto use = [=, this](const engine::FileAnswer& answer) {
        RecoverFrom(Try([&] { return FromJson<LibraryGetFileListResponseData>(ContentOf(answer)); }), stored, onDone);
    };
    engine::ShippedFiles::Instance()->Read(LIBRARY_LIST_STREAMING_ASSETS_FILENAME, While(this, use));
}

void LocalLibraryProvider::RecoverFrom(const LibraryGetFileListResponseData& list, const LocalLibrary& stored,
                                       const OnDone& onDone) {
    using FileData = LibraryGetFileListResponseData::FileData;
    const auto& [files, localeDefault] = list.response;
    auto file = std::ranges::find(files, GetPreferredLocaleCode(), &FileData::locale);
    if (file == files.end()) {
        if (stored.source == LibrarySource::Cache) return onDone(stored);  // the server may have that language
        file = std::ranges::find(files, localeDefault, &FileData::locale);
        if (file == files.end()) return onDone(stored);
        // From here on the default counts as the player's language, so the save below records it
        // and the next start finds a match. For a player with "fr" and a list of "en" and "ru"
        // with default "en", Library_en.bin is read.
        _settings.SetLocale(localeDefault);
    }
    // The url is copied because file points into the list, which needn't live until the answer
    // comes.
    auto use = [=, this, url = file->fileName](const engine::FileAnswer& answer) {
        std::string text;
        const auto data = Try([&] { return ReadDocument(text = engine::Gunzip(ContentOf(answer))); });
        if (!data) return onDone(stored);
        SaveLibrariesData(text, url);
        // Saving doesn't touch the version. Without this line the next start would take the
        // document for an older game's and recover again.
        _settings.SetLibVersionCode(_appVersionCode);
        onDone({data, url, LibrarySource::Embed});
    };
    engine::ShippedFiles::Instance()->Read("Library_" + file->locale + ".bin", While(this, use));
}

// The old one goes first: a document is never found beside the url of another.
void LocalLibraryProvider::SaveLibrariesData(const std::string& text, const std::string& sourceUrl) const {
    core::PlayerPrefsStorage storage(nullptr);
    storage.Remove(LIBRARY_URL_PLAYER_PREFS_KEY);
    if (core::UniversalFile::Exists(LIBRARY_PERSISTENT_FILENAME))
        core::UniversalFile::Delete(LIBRARY_PERSISTENT_FILENAME);
    core::UniversalFile::CreateDirectory(LIBRARY_PERSISTENT_FOLDER);
    if (!core::UniversalFile::Save(LIBRARY_PERSISTENT_FILENAME, text)) return;
    storage.Save(LIBRARY_LOCALE_PLAYER_PREFS_KEY, GetPreferredLocaleCode());
    storage.Save(LIBRARY_URL_PLAYER_PREFS_KEY, sourceUrl);
}

}  // namespace game::library
