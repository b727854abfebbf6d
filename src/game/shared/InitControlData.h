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
        std::vector<std::string> confirmationDictionary;  // words of which one has to be typed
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
    int kibanaSyncTime = 0;                                          // seconds
    std::string appVersionV2;                                        // the oldest that may play
    std::string libraryUpdateVersionV2, softLibraryUpdateVersionV2;  // the oldest that must take the tables of a test
    std::string marketUrl;                                           // where a new app is had
    Window window;
    FIELDS(enableDebugLogger, kibanaSyncTime, appVersionV2, libraryUpdateVersionV2, softLibraryUpdateVersionV2,
           marketUrl, window)
};

}  // namespace game::shared
