/*
 * Keeps a record in the settings of the tables that were installed before a trial, and puts them
 * back when the trial wasn't passed. Begin notes the address, locale, mode, version and test of
 * the present tables and copies their file; Pass drops that record and the copy. If a start finds
 * the trial still running, TakeBack has PutBack restore them and counts a lost start, which
 * IsAllowed weighs later.
 */
#include "game/host/LibraryTrial.h"

#include "base/Log.h"
#include "core/storage/Storage.h"
#include "core/storage/UniversalFile.h"
#include "core/util/TimeUtil.h"
#include "engine/Guard.h"
#include "engine/device/Settings.h"
#include "game/library/LocalLibraryProvider.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"

namespace game::host {

using core::UniversalFile;
using library::LocalLibraryProvider;
using player::Player;

static constexpr const char *TrialKey = "libraryTrial", *FormerFile = "Library/Former.txt";

struct LibraryTrial::State {
    bool isRunning = false;
    int lostStarts = 0;
    int64_t lastLost = 0;
    // The tables before: without an address those that came with the game take their place.
    std::string url, locale;
    int mode = 0;
    std::string libver;
    player::ABTestData test;
    FIELDS(isRunning, lostStarts, lastLost, url, locale, mode, libver, test)

    bool IsLostToday() const {
        // A rolling day, not the calendar's: a loss at 20:00 counts until 20:00 the next day. If
        // the clock has been set back to before the loss, the difference is negative and the loss
        // doesn't count.
        const int64_t passed = core::TimeUtil::GetTimestamp() - lastLost;
        return lostStarts > 0 && passed >= 0 && passed < core::TimeUtil::SECONDS_PER_DAY;
    }
};

LibraryTrial::State LibraryTrial::Load() {
    try {
        return FromJson<State>(engine::Settings::Instance()->Get(TrialKey, "{}"));
    } catch (const JsonError&) {  // nobody knows what was there before
        return {};
    }
}

void LibraryTrial::Store(const State& state) { core::PlayerPrefsStorage(nullptr).Save(TrialKey, state); }

bool LibraryTrial::IsAllowed() const {
    const State state = Load();
    return state.lostStarts < 2 || !state.IsLostToday();
}

static bool TryCopy(const char* from, const char* to) {
    bool isThere = false;
    if (UniversalFile::Exists(from))
        engine::Guarded([&] { isThere = UniversalFile::Save(to, UniversalFile::Load(from)); });
    return isThere;
}

void LibraryTrial::Begin() {
    auto& settings = *engine::Settings::Instance();
    State state = Load();
    if (std::exchange(state.isRunning, true)) return;  // nobody has played with the tables that are installed
    state.url = settings.Get(LocalLibraryProvider::LIBRARY_URL_PLAYER_PREFS_KEY);
    state.locale = settings.Get(LocalLibraryProvider::LIBRARY_LOCALE_PLAYER_PREFS_KEY);
    state.mode = static_cast<int>(_player.GetCurrentLibraryMode());
    state.libver = _player.GetCurrentLibver();
    state.test = _player.GetData().abTestData;
    // Without a copy there is nothing to return to: the empty address makes PutBack leave the file
    // alone and store no address.
    if (!TryCopy(LocalLibraryProvider::LIBRARY_PERSISTENT_FILENAME, FormerFile)) state.url.clear();
    Store(state);
}

void LibraryTrial::Pass() {
    const State state = Load();
    if (!state.isRunning) return;
    // The lost starts outlive the trial, so passing one doesn't reset their count; all else goes
    // back to its defaults.
    Store({.lostStarts = state.lostStarts, .lastLost = state.lastLost});
    if (UniversalFile::Exists(FormerFile)) UniversalFile::Delete(FormerFile);
}

// It may be ended at any point: then the next start does all of it again.
void LibraryTrial::TakeBack() {
    State state = Load();
    if (!state.isRunning) return;
    logs::Warning("library: the last start didn't get as far as the map, the tables before it are back");
    PutBack(state);
    state.isRunning = false;
    // A loss at 20:00 after one at 10:00 makes 2, and IsAllowed says no for a day from then; after
    // a longer gap the count begins at 1 again.
    state.lostStarts = state.IsLostToday() ? state.lostStarts + 1 : 1;
    state.lastLost = core::TimeUtil::GetTimestamp();
    Store(state);
}

void LibraryTrial::PutBack(const State& former) {
    core::PlayerPrefsStorage storage(nullptr);
    storage.Remove(LocalLibraryProvider::LIBRARY_URL_PLAYER_PREFS_KEY);  // of other tables than the file has soon
    if (!former.url.empty() && TryCopy(FormerFile, LocalLibraryProvider::LIBRARY_PERSISTENT_FILENAME)) {
        // The address is saved last, once the file and the locale that belong to it are in place.
        storage.Save(LocalLibraryProvider::LIBRARY_LOCALE_PLAYER_PREFS_KEY, former.locale);
        storage.Save(LocalLibraryProvider::LIBRARY_URL_PLAYER_PREFS_KEY, former.url);
    }
    const auto mode = static_cast<Player::LibraryMode>(former.mode);
    if (mode != _player.GetCurrentLibraryMode() || former.libver != _player.GetCurrentLibver())
        _player.SetLibraryMode(mode, former.libver, former.test.id, former.test.track);
}

}  // namespace game::host
