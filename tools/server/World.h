#pragma once
#include "base/Json.h"

namespace devserver {

// All that the server keeps, as it stands in its file. Stamps are Unix time in seconds where nothing else is said.

struct Mail {
    int mailId = 0;
    int id = 0;  // the kind of gift: 1 a life, 2 turns
    std::string from, senderFullName;
    int64_t stamp = 0;
    FIELDS(mailId, id, from, senderFullName, stamp)
};

struct Purchase {
    int bankId = 0;
    std::string token;
    int64_t stamp = 0;
    FIELDS(bankId, token, stamp)
};

struct Player {
    int uid = 0;
    std::string platformId;  // whoever calls by this name is this player: nobody else may see it
    bool isBot = false;      // whether this is somebody who only fills the world
    std::string language = "en", country, nickName;
    int64_t creation = 0;
    int sessionId = 0;
    int level = 1, rating = 0, frameId = 0, avatarId = 0;  // what others see of the player
    std::vector<int> statues;

    std::string lastSyncDevice;  // the hash of the device that has sent the document last
    int64_t lastSyncStamp = 0;
    Json syncData;

    int64_t clanEnterStamp = 0;
    std::vector<int> followers;
    std::vector<Mail> mails;
    std::vector<Purchase> purchases;
    Json::List rewards;  // rewards that the game hasn't confirmed yet
    FIELDS(uid, platformId, isBot, language, country, nickName, creation, sessionId, level, rating, frameId, avatarId,
           statues, lastSyncDevice, lastSyncStamp, syncData, clanEnterStamp, followers, mails, purchases, rewards)

    int64_t seen = 0;  // when the player's game has called last
    bool IsOnline(int64_t now) const;
    std::string PublicId() const { return std::to_string(uid); }  // the number by which others send gifts
};

struct Clan {
    enum Rank { Ordinary, Deputy, Head };
    struct Member {
        int uid = 0, rank = Ordinary;
        FIELDS(uid, rank)
    };
    struct Message {
        int systemType = 0;
        std::string id;
        int uid = 0;
        std::string type, name, text;  // the message's type: text, system, or join for a wish that waits for its answer
        int64_t creation = 0;          // when the message was written, in milliseconds
        FIELDS(systemType, id, uid, type, name, text, creation)
    };
    struct HelpRequest {
        std::string id;
        int64_t stamp = 0;
        int userId = 0;
        std::vector<int> helpedUids;
        int type = 0;  // the kind of gift that helps
        FIELDS(id, stamp, userId, helpedUids, type)
    };

    int id = 0;
    std::string title, description, language, country;
    int icon = 1, minLevel = 1;
    bool isPrivate = false;
    std::vector<Member> members;
    std::vector<Message> messages;
    std::vector<HelpRequest> helpRequests;
    int64_t visitStamp = 0;  // when one of those who fill the world has come by himself last
    int linesSaid = 0;       // by those who fill the world
    FIELDS(id, title, description, language, country, icon, minLevel, isPrivate, members, messages, helpRequests,
           visitStamp, linesSaid)

    Member* Find(int uid);         // the member with that number; null for somebody who isn't in the clan
    bool HasAsked(int uid) const;  // whether that player has asked to join
};

struct World {
    int lastId = 0;  // the last id that was given to anything
    std::vector<Player> players;
    std::vector<Clan> clans;
    Json::List abTesting;                                            // tests of tables, as the greeting lists them
    std::string libraryUpdateVersionV2, softLibraryUpdateVersionV2;  // older games don't get the tables of tests
    FIELDS(lastId, players, clans, abTesting, libraryUpdateVersionV2, softLibraryUpdateVersionV2)

    bool isEverybodyAdmin = false;  // whether everybody is an admin in this run

    Player* Find(int uid);
    Player* Find(std::string_view platformId);
    Player* FindPublic(std::string_view publicId);
    Clan* FindClan(int id);
    Clan* ClanOf(int uid);
};

}  // namespace devserver
