#pragma once
#include "base/Json.h"

namespace game::shared {

// What the server's greeting tells the game: whether to report errors, and the texts of the two dialogs in which the
// player chooses between saved games.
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
    struct Window {
        VersionControl versionControl;
        VersionAlert versionAlert;
        FIELDS(versionControl, versionAlert)
    };
    bool enableDebugLogger = false;
    int kibanaSyncTime = 0;  // seconds
    Window window;
    FIELDS(enableDebugLogger, kibanaSyncTime, window)
};

}  // namespace game::shared
