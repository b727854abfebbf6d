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
    uint64_t LastOnline = 0;  // when the friend was last there, in milliseconds
    bool isAppUser = false;   // whether the friend has the game
};

// The player's friends there, once the network has told them.
class PlatformFriendsController {
public:
    using Users = std::vector<PlatformUser>;

    Signal OnInitialized;  // the friends are there
    Event<> OnUpdated;

    // Adds people; those who are known already stay as they are.
    void GetFriendsInfo(const std::vector<services::SocialNetwork::Person>& people);
    // Says which friends have the game; to be called after GetFriendsInfo.
    void FriendsUseApp(const std::vector<std::string>& uids);

    void Clear();

    int FriendsCount() const { return static_cast<int>(_friends.size()); }
    const PlatformUser& GetFriend(const std::string& uid) const { return _friends.at(uid); }
    // Friends who have the game, first who has been away longest.
    const Users& FriendsInGame() const { return _inGame; }
    const Users& FriendsNotInGame() const { return _notInGame; }

    // Some of them, the same for the same list.
    static Users GetRandomFriends(const Users& from, size_t maxFriends, const std::vector<std::string>& exceptUids);
    static Users GetFriendsOnline(Users from);
    // Up to five friends, chosen as GetRandomFriends chooses.
    Users GetRandomFriendsInGame(const std::vector<std::string>& exceptUids, bool onlineOnly) const;
    Users GetRandomFriendsNotInGame(const std::vector<std::string>& exceptUids, bool onlineOnly) const;
    Users GetRandomFriends(const std::vector<std::string>& exceptUids, bool onlineOnly) const;

private:
    std::map<std::string, PlatformUser> _friends;  // all friends by their Uid
    Users _inGame, _notInGame;
};

}  // namespace game::meta
