#pragma once
#include "game/server/requests/Clans.h"
#include "server/methods/Methods.h"

// What happens in a clan, whoever does it: players by their requests, or their neighbours by themselves.
namespace devserver::clans {

using ClanRefusal = game::server::EClanErrorCodes;
using enum game::server::EClanErrorCodes;
void Require(bool condition, ClanRefusal code, const char* why);

enum SystemType { Joined, Left, Promoted, Demoted };

void Say(Context& context, Clan& clan, const Player& player, const std::string& type, const std::string& text,
         int systemType = 0);
void ForgetJoinRequest(Clan& clan, int uid);
void Enter(Context& context, Clan& clan, Player& player);
void Exit(Context& context, Clan& clan, Player& player);
// One member helps another; `id` is a row of the table of help requests.
void Help(Context& context, Clan& clan, Player& asking, const Player& helper, int id);

// What the neighbours do: a little whenever a player looks at the clan.
void LetOthersAct(Context& context, Clan& clan);
void LetHeadsAccept(Context& context, Player& player);  // lets heads accept the player into clans that he has asked

}  // namespace devserver::clans
