#pragma once
#include "server/methods/Methods.h"

// What happens in a clan, whoever does it: players by their requests, or their neighbours by themselves.
namespace devserver::clans {

enum ClanRefusal {
    WrongClanMessageType = 600,
    UndefinedClanRank = 601,
    RankAccessError = 602,
    NoEmptySlots = 603,
    ClanNotFound = 604,
    ClanAlreadyExist = 605,
    UserNotAMember = 606,
    ClanSettingChangeFailed = 607,
    MemberNotFound = 608,
    AlreadyInTheClan = 611,
    TooManyRequests = 612,
    RankNotEnoughError = 616,
    LeaderCantLeave = 620,
    CantKickYourself = 621,
    CantKickNotClanUser = 622,
    CantAcceptUserRequest = 624,
    CantChangeRankYourself = 625,
    RequestHelpAlreadyExists = 627,
    RequestTypeDontExists = 628,
    CantHelpYourself = 630,
    RequestHelpDontExists = 631,
    UserHasAlreadyHelped = 632,
    RequestHelpHasOverdue = 633,
    RequestHelpMaxHelpers = 634,
    ClanEnterCountDown = 635,
    NotEnoughLevel = 636
};
void Require(bool condition, ClanRefusal code, const char* why);

enum SystemType { Joined, Left, Promoted, Demoted };

void Say(Context& context, Clan& clan, const Player& player, const std::string& type, const std::string& text,
         int systemType = 0);
void ForgetJoinRequest(Clan& clan, int uid);
void AskToEnter(Context& context, Clan& clan, const Player& player, const std::string& text);
void Enter(Context& context, Clan& clan, Player& player);
void Exit(Context& context, Clan& clan, Player& player);
// One member helps another; `id` is a row of the table of help requests.
void Help(Context& context, Clan& clan, Player& asking, const Player& helper, int id);

// What the neighbours do: a little whenever a player looks at the clan.
void LetOthersAct(Context& context, Clan& clan);
void LetHeadsAccept(Context& context, Player& player);  // lets heads accept the player into clans that he has asked

}  // namespace devserver::clans
