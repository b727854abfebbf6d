/*
 * Keeps the friends from the social network in a map and derives two lists from it: those who have
 * the game and those who don't. GetFriendsInfo fills the map, then FriendsUseApp marks each
 * friend, rebuilds the lists and tells the listeners. The lists hold copies, so people added later
 * show up there only after another FriendsUseApp. The random choices all end in the static
 * GetRandomFriends.
 */
#include "game/meta/social/PlatformFriendsController.h"

#include <algorithm>
#include <random>

namespace game::meta {

void PlatformFriendsController::GetFriendsInfo(const std::vector<services::SocialNetwork::Person>& people) {
    using Gender = PlatformUser::UserGender;
    // A uid that occurs twice in the list keeps its first record. Any gender text other than
    // "male", even an empty one, becomes Female.
    for (const auto& person : people)
        _friends.try_emplace(person.uid, PlatformUser{.Uid = person.uid,
                                                      .FirstName = person.firstName,
                                                      .LastName = person.lastName,
                                                      .PicLink50x50 = person.picLink50x50,
                                                      .PicLink128x128 = person.picLink128x128,
                                                      .Online = person.online,
                                                      .Gender = person.gender == "male" ? Gender::Male : Gender::Female,
                                                      .Age = person.age,
                                                      .LastOnline = person.lastOnline});
}

void PlatformFriendsController::FriendsUseApp(const std::vector<std::string>& uids) {
    // Both lists are built anew, so a repeated call makes no duplicates and a friend who now has
    // the game changes lists.
    _inGame.clear();
    _notInGame.clear();
    for (auto& [uid, user] : _friends) {
        user.isAppUser = std::ranges::count(uids, uid) > 0;
        (user.isAppUser ? _inGame : _notInGame).push_back(user);
    }
    // Ascending, so a LastOnline of 1000 comes before 5000 and 0 comes first of all. Equal times
    // keep the map's uid order, which is also the order of the other list.
    std::ranges::stable_sort(_inGame, std::less(), &PlatformUser::LastOnline);
    OnUpdated();
    OnInitialized.Raise();
}

void PlatformFriendsController::Clear() {
    _friends.clear();
    _inGame.clear();
    _notInGame.clear();
}

static bool IsAmong(const std::vector<std::string>& uids, const PlatformUser& user) {
    return !user.Uid.empty() && std::ranges::count(uids, user.Uid) > 0;
}

PlatformFriendsController::Users PlatformFriendsController::GetRandomFriends(
    const Users& from, size_t maxFriends, const std::vector<std::string>& exceptUids) {
    Users chosen;
    // A short list is taken whole, in its own order, less the exceptions. An empty one ends here
    // too, so the modulo below never divides by zero.
    if (from.size() <= maxFriends) {
        std::ranges::copy_if(from, std::back_inserter(chosen), [&](auto& user) { return !IsAmong(exceptUids, user); });
        return chosen;
    }
    std::minstd_rand draw(1337);  // NOLINT: the same ones each time
    // This counts draws, not friends found: a repeated or excluded one uses up its draw. Five
    // draws with one repeat and one exception give three friends.
    for (size_t i = 0; i < maxFriends; ++i) {
        const PlatformUser& user = from[draw() % from.size()];
        if (!IsAmong(exceptUids, user) && std::ranges::count(chosen, user.Uid, &PlatformUser::Uid) == 0)
            chosen.push_back(user);
    }
    return chosen;
}

PlatformFriendsController::Users PlatformFriendsController::GetFriendsOnline(Users from) {
    std::erase_if(from, [](const PlatformUser& user) { return user.Online.empty(); });
    return from;
}

using Users = PlatformFriendsController::Users;

// The online filter comes after the choice: if two of the five chosen are online, two are returned
// and nobody is drawn in place of the rest.
static Users Five(const Users& from, const std::vector<std::string>& exceptUids, bool onlineOnly) {
    const Users chosen = PlatformFriendsController::GetRandomFriends(from, 5, exceptUids);
    return onlineOnly ? PlatformFriendsController::GetFriendsOnline(chosen) : chosen;
}

Users PlatformFriendsController::GetRandomFriendsInGame(const std::vector<std::string>& exceptUids,
                                                        bool onlineOnly) const {
    return Five(_inGame, exceptUids, onlineOnly);
}

Users PlatformFriendsController::GetRandomFriendsNotInGame(const std::vector<std::string>& exceptUids,
                                                           bool onlineOnly) const {
    return Five(_notInGame, exceptUids, onlineOnly);
}

// Reads the map itself, so it also works before FriendsUseApp has been called.
Users PlatformFriendsController::GetRandomFriends(const std::vector<std::string>& exceptUids, bool onlineOnly) const {
    Users all;
    for (const auto& [uid, user] : _friends) all.push_back(user);
    return Five(all, exceptUids, onlineOnly);
}

}  // namespace game::meta
