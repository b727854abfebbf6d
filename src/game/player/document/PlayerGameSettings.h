#pragma once
#include "base/Json.h"

namespace game::player {

// What belongs to this device, not to the player's document. SettingsController has its rules.
struct PlayerGameSettings {
    std::string locale = SystemLocale();
    bool isSoundsEnabled = true, isMusicEnabled = true, isNotificationsEnabled = true;
    bool isDirty = true;           // the document has changes that the server hasn't got yet
    std::string hash;              // tells this device from the player's others
    bool hasChangedHands = false;  // the document was another player's, and the server hasn't been asked since
    // The document is another account's: the next start begins with the guest's, see Player::ChangeHands.
    bool returnsToGuest = false;
    std::string sid, pid;  // the ids in the social network and on the mobile platform
    std::string currentPlatform;
    uint32_t id = 0;  // the player's number on the game server
    int libVersionCode = 0;
    FIELDS(locale, isSoundsEnabled, isMusicEnabled, isNotificationsEnabled, isDirty, hash, hasChangedHands,
           returnsToGuest, sid, pid, currentPlatform, id, libVersionCode)

    static std::string SystemLocale();
};

}  // namespace game::player
