#pragma once
#include "engine/Clock.h"
#include "game/player/document/PlayerData.h"
#include "game/server/RequestController.h"
#include "game/shared/Rewards.h"

namespace game::player {

// The server's copy of the player's game.
struct ResponseGame {
    struct ResponseSharedClan {
        struct ClanRequest {  // a request of the player to join a clan
            uint32_t id = 0;
            int requestId = 0;  // the clan's id
            int64_t timestamp = 0;
            FIELDS(id, requestId, timestamp)
        };
        uint32_t id = 0;
        std::string lastMessage;
        int64_t clanEnterStamp = 0;
        std::vector<ClanRequest> requestList;
        FIELDS(id, lastMessage, clanEnterStamp, requestList)
    };

    std::string lastSyncDevice;  // the hash of the device that stored it last
    int64_t lastSyncStamp = 0;
    PlayerData syncData;
    server::Spare<ResponseSharedClan> sharedClan;
    uint32_t _id = 0;
    FIELDS(lastSyncDevice, lastSyncStamp, syncData, sharedClan, _id)

    bool IsThere() const { return lastSyncStamp != 0 || !lastSyncDevice.empty(); }

    // A copy that is there but isn't told, as when the server's own store is down, can't be read: it would pass for the
    // game of a new player. A real one has a stamp.
    friend void Read(const Json& from, ResponseGame& to) {
        json::Read<ResponseGame>(from, to);
        if (to.IsThere() && to.syncData.stamp == -1 && ToJson(to.syncData) == ToJson(PlayerData()))
            json::WrongKind("a game");
    }
};

// What the server has given the player; the game shows it and confirms that.
struct ResponseReward {
    int id = 0;
    std::string title, text;
    std::vector<shared::DropData> drop;
    FIELDS(id, title, text, drop)
};

struct AuthorizeResponse {
    struct ResponseGeoIP {
        std::string country;
        FIELDS(country)
    };
    struct ResponseUser {
        std::optional<ResponseGame> game;  // the server's copy of the game; always there if the answer is whole
        server::Spare<std::string> type;   // the kind of the account: user, admin or system
        server::Spare<ResponseGeoIP> geoIp;
        server::Spare<std::optional<int64_t>> creation;
        FIELDS(game, type, geoIp, creation)
    };
    ResponseUser user;
    server::Spare<std::vector<server::Spare<std::optional<ResponseReward>>>> rewards;
    FIELDS(user, rewards)
};

struct SyncGetDataResponse {
    std::optional<ResponseGame> game;  // the server's copy of the game; always there if the answer is whole
    FIELDS(game)
};

struct AuthorizeRequest {
    static constexpr const char* method = "authorize";
    static server::Sent<AuthorizeResponse> Send();
};
struct SyncGetDataRequest {
    static server::Sent<SyncGetDataResponse> Send();
};

constexpr double LongestGlanceAway = 60;  // seconds in which nobody plays elsewhere

// For questions that bring the server's copy. An answer that was on its way while the device slept doesn't know what
// has been played elsewhere since: it is asked for anew. No other takes `longest` seconds, but on a very slow machine.
template <class Question, class Sent, class Owner, class F>
void TellFresh(const Sent& asked, Owner* owner, F onResult, double longest = 20) {
    const auto uptime = [] { return engine::Clock::Instance().Uptime(); };
    asked->Tell(owner, [=, since = uptime()](const auto& result) {
        if (uptime() - since > longest)
            return TellFresh<Question>(Question::Send(), owner, onResult, LongestGlanceAway);
        onResult(result);
    });
}

// Sends the document as it is now, not as it will be when the request's turn comes.
struct SyncSetDataRequest {
    static server::Sent<server::Response> Send();
};
struct TakeRewardsRequest {
    static server::Sent<server::Response> Send(const std::vector<int>& ids);
};

}  // namespace game::player
