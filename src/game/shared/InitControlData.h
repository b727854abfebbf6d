#pragma once
#include "base/Json.h"

namespace game::shared {

// What the server's greeting tells the game: which versions may go on, whether to report errors, and the texts of the
// dialogs that it decides on.
struct InitControlData {
    struct VersionControl {
        std::string title, description, selectBtn, date, lvlLocale;
        FIELDS(title, description, selectBtn, date, lvlLocale)
    };
    struct VersionAlert {
        std::string title, confirmLabel, okLabel, cancelBtn, confirmBtn, lvlLabel;
        std::vector<std::string> confirmationDictionary;  // words of which the player has to type one to confirm
        FIELDS(title, confirmLabel, okLabel, cancelBtn, confirmBtn, lvlLabel, confirmationDictionary)
    };
    struct AppVersion {
        std::string title, description, okBtn;
        FIELDS(title, description, okBtn)
    };
    struct LibraryUpdate {
        std::string title, description, okBtn, cancelBtn;
        FIELDS(title, description, okBtn, cancelBtn)
    };
    struct LibraryError {
        std::string title, description, tryLater, retry, support;
        FIELDS(title, description, tryLater, retry, support)
    };
    struct Window {
        VersionControl versionControl;
        VersionAlert versionAlert;
        AppVersion appVersion;
        LibraryUpdate libraryUpdate;
        LibraryError libraryError;
        FIELDS(versionControl, versionAlert, appVersion, libraryUpdate, libraryError)
    };
    bool enableDebugLogger = false;
    int kibanaSyncTime = 0;    // seconds between two reports of errors
    std::string appVersionV2;  // the oldest version of the game that may play
    // Older games can't take a test's tables: below the first version the player is asked to update, below the second
    // nothing is said.
    std::string libraryUpdateVersionV2, softLibraryUpdateVersionV2;
    std::string marketUrl;  // the store's page with the newest version
    Window window;
    FIELDS(enableDebugLogger, kibanaSyncTime, appVersionV2, libraryUpdateVersionV2, softLibraryUpdateVersionV2,
           marketUrl, window)
};

}  // namespace game::shared
