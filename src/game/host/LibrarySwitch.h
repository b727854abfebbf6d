#pragma once
#include "game/host/LibraryTrial.h"
#include "game/host/StartContent.h"
#include "game/library/GameLibraryController.h"
#include "game/player/Player.h"
#include "game/player/sync/GameRequestController.h"

namespace game::host {

// Decides at the start which tables the player goes on with: the server's main ones, those of a test, or those that a
// developer has asked for. Others than the installed ones are downloaded, and take their place once all is there that
// they need. If none can be had, or nothing is to change, what the installed ones need is brought instead.
class LibrarySwitch {
public:
    LibrarySwitch(player::Player& player, player::GameRequestController& session,
                  library::GameLibraryController& libraries, LibraryTrial& trial)
        : _player(player), _session(session), _libraries(libraries), _trial(trial) {}

    // Looks once, when the player is authorised, whether a test wants other tables.
    void TryCheckAbTest(core::Action onDone);
    bool HasSwitched() const { return _hasSwitched; }

    StartContent content;
    Life life;

private:
    using LibraryMode = player::Player::LibraryMode;
    struct LibrarySwitchInfo {
        std::string libver, url;
        LibraryMode mode = LibraryMode::Main;
        int abId = 0;
        std::string abTrack = {};
    };
    // What came of trying some tables: they are installed now, they already were, the game can't use them, or they
    // couldn't be had. Only what couldn't be had may be tried again.
    enum class Outcome { New, Same, Refused, Unreachable };

    bool CheckClientNeedUpdateForAb(const std::string& libraryUpdateVersion) const;
    void ShowLibraryNeedUpdateConfirmWindow();

    void GetLibrarySwitchInfos(core::Action onDone);
    bool TestNeedExitFromCurrentHack() const;
    bool TestNeedExitFromCurrentAb() const;
    void TestNeedEnterToAb(core::Action onDone);
    void Add(const LibrarySwitchInfo& info);

    void TryUpdateGameLibrary(bool isFirstTry);
    void OnTried(Outcome outcome, bool isFirstTry);
    void ShowRetryOrIgnoreDialog();
    void TryUpdateGameLibraryFromInfo(const LibrarySwitchInfo& info, std::function<void(Outcome)> onDone);
    void ApplyNewLibrariesData(const library::Document& document, const std::string& url);
    void CheckCurrentGameLibrary();
    void ShowLibraryErrorWindow();

    player::Player& _player;
    player::GameRequestController& _session;
    library::GameLibraryController& _libraries;
    LibraryTrial& _trial;
    core::Action _onDone;
    std::vector<LibrarySwitchInfo> _infos;  // the tables that may be taken; the last one is tried first
    std::unique_ptr<engine::HttpCall> _download;
    bool _hasSwitched = false;
};

}  // namespace game::host
