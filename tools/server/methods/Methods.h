#pragma once
#include <functional>
#include <map>

#include "server/Call.h"
#include "server/Content.h"
#include "server/World.h"

namespace devserver {

// What a method works with, while it has the world for itself.
struct Context {
    const Call& call;
    World& world;
    const Content& content;
    const Json& texts;  // texts that the server itself says, by language
    std::string host;
    int64_t now;      // the server's time in milliseconds
    bool isSociable;  // see Server::Setup

    int64_t Now() const { return now / 1000; }
    Player& Caller() const;        // the player who calls; refuses the call if nobody is known by that name
    Player& Other(int uid) const;  // the player with that number; refuses the call if there is none
    int NewId() const { return ++world.lastId; }
};

using Method = Json (*)(Context&);  // a method of the server: it gives the answer
using Methods = std::map<std::string_view, Method>;

extern const Methods ConnectionMethods, PlayerMethods, ClanMethods, FriendMethods, MailMethods;

const Method* FindMethod(std::string_view name);  // the method of that name; null if there is none

// A player as the rankings and lists of friends show one.
Json FriendData(Context& context, const Player& player);
// A clan with all that its members see; one with the id 0 if there is none.
Json ClanData(Context& context, const Clan* clan);
Json ClanInList(Context& context, const Clan& clan);
void SendGift(Context& context, Player& to, const Player& from, int kind);

}  // namespace devserver
