#pragma once
#include <functional>
#include <memory>
#include <string>

#include "base/Life.h"
#include "game/shared/PlayerFacts.h"

namespace game::library {

struct LibrariesData;
struct LibraryGetFileListResponseData;

enum class LibrarySource { Undefined = 0, Server = 1, Cache = 2, Embed = 3 };

// A document that stands on the device; none, if `data` is null.
struct LocalLibrary {
    std::shared_ptr<const LibrariesData> data;
    std::string url;  // where the document comes from
    LibrarySource source = LibrarySource::Undefined;
};

// Finds the document that was installed last. That which came with the game takes its place if the game is newer, the
// player has chosen another language, or there is none that can be used.
class LocalLibraryProvider {
public:
    using OnDone = std::function<void(const LocalLibrary& library)>;

    static constexpr const char* LIBRARY_URL_PLAYER_PREFS_KEY = "localLibraryUrl";
    static constexpr const char* LIBRARY_LOCALE_PLAYER_PREFS_KEY = "localLibraryLocale";
    static constexpr const char* LIBRARY_PERSISTENT_FOLDER = "Library";
    static constexpr const char* LIBRARY_PERSISTENT_FILENAME = "Library/Library.txt";
    static constexpr const char* LIBRARY_LIST_STREAMING_ASSETS_FILENAME = "LibraryList.txt";

    LocalLibraryProvider(shared::DeviceSettings& settings, int appVersionCode)
        : _settings(settings), _appVersionCode(appVersionCode) {}

    void TryGetLibrariesData(const OnDone& onDone);

    // Stores the document for the next start. Failures are only logged: that start then takes what came with the game.
    void SaveLibrariesData(const std::string& text, const std::string& sourceUrl) const;

    Life life;

private:
    std::string GetPreferredLocaleCode() const;
    LocalLibrary ReadStored() const;
    // These answer with `stored` if nothing comes of it.
    void Recover(const LocalLibrary& stored, const OnDone& onDone);
    void RecoverFrom(const LibraryGetFileListResponseData& list, const LocalLibrary& stored, const OnDone& onDone);

    shared::DeviceSettings& _settings;
    int _appVersionCode;
};

}  // namespace game::library
