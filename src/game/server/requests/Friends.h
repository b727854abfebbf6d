/*
 * Describes the answers about other players and declares the requests that bring them.
 * `FriendData` is the common form of a player: the two rankings hold a list of it, while looking
 * up or adding a follower brings a single one. Contacts of the social network and full profiles
 * have forms of their own, and the profile takes its clan from the clan requests.
 */
#pragma once
#include "game/server/requests/Clans.h"

namespace game::server {

// Players in the order of their ranking.
struct GetUserTopResponse {
    // A short form of the clan, without the members and messages that `ClanGetCurrentResponse`
    // carries.
    struct Clan {
        int id = 0;
        std::string title;
        int icon = 0, rate = 0, membersCount = 0;
        std::string country;
        FIELDS(id, title, icon, rate, membersCount, country)
    };
    struct FriendData {
        int id = 0;
        std::string platformId;
        int rating = 0;  // the player's rating, in stars
        std::string country;
        Clan clan;
        std::string nickName;
        int level = 0;
        FIELDS(id, platformId, rating, country, clan, nickName, level)
        std::string FriendNickName() const;  // the friend's name as it can be shown
    };
    std::vector<FriendData> result;
    FIELDS(result)
};
struct GetUserTopRequest {
    static Sent<GetUserTopResponse> Send(bool local, int count);  // local: of the player's country
};
struct GetFriendsTopRequest {
    static Sent<GetUserTopResponse> Send();
};

// Serves both the lookup and the invitation, so a caller gets the player's data from either
// without a second request.
struct FriendGetResponse {
    GetUserTopResponse::FriendData user;
    FIELDS(user)
};
struct FriendGetRequest {
    static Sent<FriendGetResponse> Send(int uid);
};
struct FriendInviteRequest {
    static Sent<FriendGetResponse> Send(int uid);
};
struct FriendRemoveRequest {
    static Sent<Response> Send(int uid);
};

// Friends of the social network, page by page.
struct FriendsGetResponse {
    struct PlatformAvatarInfo {
        std::string link;
        int square = 0, size = 0;
        FIELDS(link, square, size)
    };
    struct Contact {
        int level = 0;
        std::vector<PlatformAvatarInfo> platform_avatar_info;
        std::string platform_first_name;
        // A number here, while `FriendData::platformId` is text: the two have to be converted
        // before they are compared. The requests above take a `uid`, not this id.
        int platform_id = 0;
        std::string platform_last_name;
        int summary_stars = 0, uid = 0;
        // Text, unlike the two flags after it, so it can't be tested as a bool.
        std::string online;
        bool mobile = false, social = false;
        FIELDS(level, platform_avatar_info, platform_first_name, platform_id, platform_last_name, summary_stars, uid,
               online, mobile, social)
    };
    std::vector<Contact> contacts;
    FIELDS(contacts)
};
struct FriendsGetRequest {
    static Sent<FriendsGetResponse> Send(int step);
};
struct GetPlatformFriendsTopRequest {
    static Sent<Response> Send(int count);
};

// What everybody may see of a player.
struct UserGetProfileResponse {
    std::string nickName;
    int level = 0;
    // Text here, but an int in `FriendData`; code that handles both has to convert one of them.
    std::string rating;
    std::vector<int> statues;
    int frameId = 0;
    std::string avatarUrl;
    int avatarId = 0;
    // The full form of a clan; its id is 0 if the player is in none, so check that before using
    // the rest.
    ClanGetCurrentResponse clan;
    FIELDS(nickName, level, rating, statues, frameId, avatarUrl, avatarId, clan)
};
struct UserGetProfileRequest {
    static Sent<UserGetProfileResponse> Send(int uid);
};

}  // namespace game::server
