#pragma once
#include <map>

#include "base/Event.h"
#include "services/social/SocialNetwork.h"

namespace game::meta {

// Somebody whom the player knows in the social network.
struct PlatformUser {
    enum class UserGender { Male, Female };
    std::string Uid, FirstName, LastName, PicLink50x50, PicLink128x128, Online;  // Online: empty for who isn't
    UserGender Gender = UserGender::Male;
    uint32_t Age = 0;
    uint64_t LastOnline = 0;  // milliseconds
    bool isAppUser = false;   // has the game
};

// The player's friends there, once the network has told them.
class PlatformFriendsController {
public:
    using Users = std::vector<PlatformUser>;

    Signal OnInitialized;  // they are there
    Event<> OnUpdated;

    void GetFriendsInfo(const std::vector<services::SocialNetwork::Person>& people);  // those it knows stay as they are
    void FriendsUseApp(const std::vector<std::string>& uids);  // after that; others don't have it

    void Clear();

    int FriendsCount() const { return static_cast<int>(_friends.size()); }
    const PlatformUser& GetFriend(const std::string& uid) const { return _friends.at(uid); }
    const Users& FriendsInGame() const { return _inGame; }  // who has been away longest comes first
    const Users& FriendsNotInGame() const { return _notInGame; }

    // Some of them, the same for the same list.
    static Users GetRandomFriends(const Users& from, size_t maxFriends, const std::vector<std::string>& exceptUids);
    static Users GetFriendsOnline(Users from);
    // Up to five, with the same rule.
    Users GetRandomFriendsInGame(const std::vector<std::string>& exceptUids, bool onlineOnly) const;
    Users GetRandomFriendsNotInGame(const std::vector<std::string>& exceptUids, bool onlineOnly) const;
    Users GetRandomFriends(const std::vector<std::string>& exceptUids, bool onlineOnly) const;

private:
    std::map<std::string, PlatformUser> _friends;  // by Uid
    Users _inGame, _notInGame;
};

}  // namespace game::meta
