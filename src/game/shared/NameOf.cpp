#include "game/shared/NameOf.h"

#include "base/TypedText.h"

namespace game::shared {

std::string NameOf(const std::string& nick, int64_t uid) {
    constexpr size_t LONGEST = 24;
    const std::string name = text::OfPlayer(nick, LONGEST);
    const bool hasName = !name.empty() && name != "undefined";  // how the server says that there is none
    return hasName ? name : "Player_" + std::to_string(uid);
}

std::string ClanNameOf(const std::string& title) { return text::OfPlayer(title, LongestClanName); }

}  // namespace game::shared
