// What players do with clans.
#include <algorithm>

#include "base/Text.h"
#include "server/methods/ClanLife.h"

namespace devserver {

using namespace clans;

namespace {

constexpr size_t LongestTitle = 30;

// ---- What the methods need

Clan& OwnClan(Context& context) {
    // The lookup goes by the caller, not by an argument, so the methods built on this act only on
    // the caller's own clan.
    Clan* clan = context.world.ClanOf(context.Caller().uid);
    Require(clan, UserNotAMember, "not in a clan");
    return *clan;
}

Clan& FindClan(Context& context, const char* argument) {
    Clan* clan = context.world.FindClan(context.call.Number(argument));
    Require(clan, ClanNotFound, "no such clan");
    return *clan;
}

// The caller's clan, for what only deputies and the head may do.
Clan& LedClan(Context& context) {
    // Ranks are compared as numbers that grow from Ordinary to Head. Find may be dereferenced
    // because OwnClan has just found the clan by this very member.
    Clan& clan = OwnClan(context);
    Require(clan.Find(context.Caller().uid)->rank >= Clan::Deputy, RankAccessError, "only for deputies and the head");
    return clan;
}

// Added up anew on each call from the members' ratings, so there is no stored sum to keep up to
// date.
int Rate(World& world, const Clan& clan) {
    int rate = 0;
    for (const Clan::Member& member : clan.members) rate += world.Find(member.uid)->rating;
    return rate;
}

// ---- Finding one

// The strongest first.
Json List(Context& context, const std::function<bool(const Clan&)>& isWanted, int count) {
    // Rates are stored negated so that an ascending sort puts the highest first: 80 and 50 become
    // -80 and -50. Only the rate is compared, so equal clans keep their order in the world. The
    // pointers lead into the world's clans, which must not be added or removed until the answer is
    // built.
    std::vector<std::pair<int, const Clan*>> clans;
    for (const Clan& clan : context.world.clans)
        if (isWanted(clan)) clans.emplace_back(-Rate(context.world, clan), &clan);
    std::ranges::stable_sort(clans, std::less(), &std::pair<int, const Clan*>::first);
    Json::List result;
    for (auto& [rate, clan] : clans)
        if (std::ssize(result) < count) result.push_back(ClanInList(context, *clan));
    return Json::Record{{"result", result}};
}

Json Search(Context& context) {
    // Both titles are lowered, so case doesn't matter, and a part of the title is enough. An empty
    // title is found in every clan.
    const std::string title = text::Lower(context.call.Text("title"));
    // 0 stands for no limit.
    const int membersMax = context.call.Number("membersMax");
    const bool onlyPublic = context.call.Text("onlyPublic") == "true";
    const auto isWanted = [&](const Clan& clan) {
        return text::Lower(clan.title).find(title) != std::string::npos &&
               (membersMax == 0 || std::ssize(clan.members) <= membersMax) && !(onlyPublic && clan.isPrivate);
    };
    return List(context, isWanted, context.call.Number("count"));
}

Json GetClanTop(Context& context) {
    const bool isLocal = context.call.Text("local") == "true";
    const std::string& country = context.Caller().country;
    // Without a count the limit is the largest int, so all clans that fit are listed.
    return List(
        context, [&](const Clan& clan) { return !isLocal || clan.country == country; },
        context.call.Has("count") ? context.call.Number("count") : std::numeric_limits<int>::max());
}

Json GetClanById(Context& context) { return ClanData(context, &FindClan(context, "id")); }

// Looking at the clan is what sets the bots going. A player without a clan gives bot heads the
// chance to accept an earlier wish instead. The clan is therefore looked up again for the answer:
// somebody accepted just now sees the new clan already in this reply, and its bots act from the
// next look on.
Json GetMyClan(Context& context) {
    Player& player = context.Caller();
    Clan* clan = context.world.ClanOf(player.uid);
    if (clan) {
        LetOthersAct(context, *clan);
    } else {
        LetHeadsAccept(context, player);
    }
    return ClanData(context, context.world.ClanOf(player.uid));
}

// ---- Making and leading one

bool IsText(std::string_view text, size_t most) { return !text::Trim(text).empty() && text::Length(text) <= most; }

// Serves both a clan in the making and one that is in use. The description and the emblem are
// checked before the first assignment, so a refusal by either leaves the clan as it was.
void ReadSettings(Context& context, Clan& clan) {
    const Call& call = context.call;
    const Rules rules = context.content.ReadRules();
    const auto longest = static_cast<size_t>(rules.control.client.clanDescriptionLimit);
    Require(text::Length(call.Text("description")) <= longest, ClanSettingChangeFailed, "the description is too long");
    const int icon = call.Number("icon");  // 0 is the first, too
    Require(icon == 0 || std::ranges::count(rules.clanIcon, icon, &Rules::Icon::id), ClanSettingChangeFailed,
            "no such emblem");
    clan.description = call.Text("description");
    clan.icon = icon;
    clan.minLevel = call.Number("minLevel");
    clan.language = call.Text("language");
    clan.isPrivate = call.Text("private") == "true";
    // Optional: without it a new clan keeps the country of its founder, which Create has filled
    // in, and an old one the country it has.
    if (call.Has("country")) clan.country = call.Text("country");
}

// The clan is built aside and joins the world only after every check, so a refusal leaves no
// half-made clan behind. The founder is entered here rather than by Enter, because the rank must
// be Head and nobody has to be told.
Json Create(Context& context) {
    Player& player = context.Caller();
    Require(!context.world.ClanOf(player.uid), AlreadyInTheClan, "already in a clan");
    Clan clan{.id = context.NewId(), .title = context.call.Text("title"), .country = player.country};
    Require(IsText(clan.title, LongestTitle), ClanSettingChangeFailed, "no name, or too long a one");
    // The comparison is exact, unlike that of Search: "Fox" and "fox" can exist side by side.
    Require(!std::ranges::count(context.world.clans, clan.title, &Clan::title), ClanAlreadyExist, "the name is taken");
    ReadSettings(context, clan);
    // The same clearing as in Enter: a founder must not stay on the lists of other clans as
    // somebody to accept.
    for (Clan& other : context.world.clans) ForgetJoinRequest(other, player.uid);
    clan.members.push_back({player.uid, Clan::Head});
    player.clanEnterStamp = context.Now();
    context.world.clans.push_back(std::move(clan));
    // The local clan has been moved from, so the answer is made from the one in the world.
    return ClanData(context, &context.world.clans.back());
}

Json ChangeClanSettings(Context& context) {
    Clan& clan = LedClan(context);
    ReadSettings(context, clan);
    // The clan is wrapped in "result" here and in JoinRequest, while Create, GetMyClan and
    // ChangeUserRank return it bare.
    return Json::Record{{"result", ClanData(context, &clan)}};
}

// Who makes another one the head is its deputy from then on.
Json ChangeUserRank(Context& context) {
    // All checks come before the first change of rank, as two members may change at once.
    Clan& clan = LedClan(context);
    const int rank = context.call.Number("rank");
    // The caller is surely a member, since LedClan has found the clan by them; the other may be
    // null until the next check has passed.
    Clan::Member &own = *clan.Find(context.Caller().uid), *other = clan.Find(context.call.Number("uid"));
    Require(other, MemberNotFound, "no such member");
    Require(other != &own, CantChangeRankYourself, "nobody changes their own rank");
    Require(rank >= Clan::Ordinary && rank <= Clan::Head, UndefinedClanRank, "no such rank");
    // The other must stand strictly below the caller and can rise no higher than the caller's
    // rank. So a deputy can make an ordinary member a deputy, but can neither name a head nor
    // touch another deputy.
    Require(other->rank < own.rank && rank <= own.rank, RankNotEnoughError, "the rank is too low");
    // Keeps the clan at one head. Only a head gets here with this rank, since the check above
    // refuses ranks over one's own.
    if (rank == Clan::Head) own.rank = Clan::Deputy;
    // Has to be worked out before the new rank overwrites the old one.
    const bool isUp = rank > other->rank;
    other->rank = rank;
    Say(context, clan, context.Other(other->uid), "system", "", isUp ? Promoted : Demoted);
    return ClanData(context, &clan);
}

// Rank decides strictly: a deputy can exclude ordinary members, but neither other deputies nor the
// head.
Json KickUser(Context& context) {
    Clan& clan = LedClan(context);
    const Clan::Member &own = *clan.Find(context.Caller().uid), *other = clan.Find(context.call.Number("uid"));
    Require(other, CantKickNotClanUser, "no such member");
    Require(other != &own, CantKickYourself, "nobody excludes themselves");
    Require(other->rank < own.rank, RankNotEnoughError, "the rank is too low");
    // Exit erases the member that the pointer leads to, so it must not be used afterwards. The
    // clan itself survives, because the caller is still in it.
    Exit(context, clan, context.Other(other->uid));
    return Json::Record{};
}

// ---- Coming and going

Json JoinRequest(Context& context) {
    // An open clan is entered at once. In a private one the wish is kept as a "join" message until
    // somebody accepts or rejects it, and a second wish is refused meanwhile. The level is checked
    // only here, so a wish that waits isn't measured again when it is accepted.
    Player& player = context.Caller();
    Clan& clan = FindClan(context, "clanId");
    Require(!context.world.ClanOf(player.uid), AlreadyInTheClan, "already in a clan");
    Require(player.level >= clan.minLevel, NotEnoughLevel, "the level is too low");
    Require(!clan.isPrivate || !clan.HasAsked(player.uid), TooManyRequests, "asked before");
    if (clan.isPrivate)
        Say(context, clan, player, "join", context.call.Text("text"));
    else
        Enter(context, clan, player);
    // After a wish to a private clan the player is still in none, so the answer is the bare id 0
    // that ClanData gives for null.
    return Json::Record{{"result", ClanData(context, context.world.ClanOf(player.uid))}};
}

// Somebody who has asked to join, and whom the answer is for.
Player& Asking(Context& context, Clan& clan) {
    // Shared by accepting and rejecting. If the player has found a clan in the meantime, the
    // outdated wish is removed before the refusal is thrown; otherwise it would stay in the list
    // and be refused each time.
    Player& player = context.Other(context.call.Number("userId"));
    if (context.world.ClanOf(player.uid)) {
        ForgetJoinRequest(clan, player.uid);
        throw Refusal(static_cast<int>(AlreadyInTheClan), "already in a clan");
    }
    Require(clan.HasAsked(player.uid), CantAcceptUserRequest, "hasn't asked");
    return player;
}

Json AcceptJoin(Context& context) {
    Clan& clan = LedClan(context);
    // The argument is evaluated first, so the wish is verified before Enter removes it. Enter can
    // still refuse, for example when the clan is full, and then the wish stays.
    Enter(context, clan, Asking(context, clan));
    return Json::Record{};
}

Json RejectJoin(Context& context) {
    Clan& clan = LedClan(context);
    // Only the wish goes. Nothing records the rejection, so the player can ask again.
    ForgetJoinRequest(clan, Asking(context, clan).uid);
    return Json::Record{};
}

Json Leave(Context& context) {
    Clan& clan = OwnClan(context);
    Player& player = context.Caller();
    // A head has to hand over the rank first, unless nobody else is left; in that case Exit
    // removes the clan along with its last member.
    Require(clan.members.size() == 1 || clan.Find(player.uid)->rank != Clan::Head, LeaderCantLeave,
            "the head can't leave the others");
    Exit(context, clan, player);
    return Json::Record{};
}

// ---- Chat and help

Json Message(Context& context) {
    // The other types have a meaning of their own: a "join" message is a wish to enter, and
    // "system" ones tell of comings, goings and ranks.
    Require(context.call.Text("type") == "text", WrongClanMessageType, "only texts are said");
    const auto longest = static_cast<size_t>(context.content.ReadRules().control.client.clan.messageCharacterLimit);
    // Blanks alone count as nothing, but the length is measured, and the text kept, with its
    // blanks.
    Require(IsText(context.call.Text("text"), longest), WrongClanMessageType, "nothing, or too much of it");
    Say(context, OwnClan(context), context.Caller(), "text", context.call.Text("text"));
    return Json::Record{};
}

Json AskHelp(Context& context) {
    Clan& clan = OwnClan(context);
    const Player& player = context.Caller();
    const Rules rules = context.content.ReadRules();
    const auto rule = std::ranges::find(rules.clanHelpRequest, context.call.Number("type"), &Rules::HelpRequest::id);
    Require(rule != rules.clanHelpRequest.end(), RequestTypeDontExists, "no such kind of help");
    // Counted from the moment of entering: with a stamp of 1000 and a countdown of 300, asking
    // works from 1300 on.
    Require(context.Now() >= player.clanEnterStamp + rules.control.client.clan.enterCountDown, ClanEnterCountDown,
            "too new in the clan");
    // A request that has run out may still be in the list, since the general clearing happens only
    // when somebody looks at the clan. Left there, it would make the next check refuse a new one.
    std::erase_if(clan.helpRequests, [&](const Clan::HelpRequest& request) {
        return request.userId == player.uid && request.type == rule->mailId &&
               context.Now() >= request.stamp + rule->lifetime;
    });
    // One open request of each kind per player. Kinds are compared by mailId, so rows that share
    // one also share the place.
    for (const Clan::HelpRequest& request : clan.helpRequests)
        Require(request.userId != player.uid || request.type != rule->mailId, RequestHelpAlreadyExists, "asked before");
    clan.helpRequests.push_back({std::to_string(context.NewId()), context.Now(), player.uid, {}, rule->mailId});
    return Json::Record{};
}

Json GiveHelp(Context& context) {
    const Call& call = context.call;
    // A "pid" that is found wins; if it is missing or unknown, "userId" decides. The request is
    // sought in the helper's own clan, so help for somebody elsewhere is refused as not asked for.
    Player* byPlatform = call.Has("pid") ? context.world.FindPublic(call.Text("pid")) : nullptr;
    Help(context, OwnClan(context), byPlatform ? *byPlatform : context.Other(call.Number("userId")), context.Caller(),
         call.Number("type"));
    return Json::Record{};
}

}  // namespace

// The short form for lists: it gives the number of members, but neither their names nor any
// messages.
Json ClanInList(Context& context, const Clan& clan) {
    return Json::Record{{"id", clan.id},
                        {"title", clan.title},
                        {"minLevel", clan.minLevel},
                        {"rate", Rate(context.world, clan)},
                        {"icon", clan.icon},
                        {"membersCount", static_cast<int64_t>(clan.members.size())},
                        {"delta", 0},
                        {"language", clan.language},
                        {"country", clan.country}};
}

// What they say is only for members, and the name by which somebody logs in only for who has it.
Json ClanData(Context& context, const Clan* clan) {
    // An id of 0 tells the client that there is no clan; GetMyClan and JoinRequest pass null for
    // that.
    if (!clan) return Json::Record{{"id", 0}};
    Json::List members;
    int owner = 0, online = 0;
    const int caller = context.Caller().uid;
    const bool isMember = std::ranges::count(clan->members, caller, &Clan::Member::uid) > 0;
    // A copy is sorted, because the clan's own order of members must stay: the bots take their
    // turns by it.
    auto byStars = clan->members;
    std::ranges::stable_sort(byStars, std::greater(),
                             [&](const Clan::Member& member) { return context.world.Find(member.uid)->rating; });
    for (const Clan::Member& member : byStars) {
        const Player& player = *context.world.Find(member.uid);
        // Stays 0 if no member has the rank of head.
        if (member.rank == Clan::Head) owner = member.uid;
        // The bool counts as 0 or 1.
        online += player.IsOnline(context.Now());
        members.push_back(Json::Record{{"pid", member.uid == caller ? player.platformId : ""},
                                       {"name", player.nickName},
                                       {"rank", member.rank},
                                       {"rate", player.rating},
                                       {"level", player.level},
                                       {"isOnline", player.IsOnline(context.Now())},
                                       {"uid", player.uid}});
    }
    return Json::Record{{"id", clan->id},
                        {"title", clan->title},
                        {"description", clan->description},
                        {"icon", clan->icon},
                        {"private", clan->isPrivate},
                        {"owner", owner},
                        {"rate", Rate(context.world, *clan)},
                        {"messages", isMember ? json::Write(clan->messages) : Json(Json::List())},
                        {"members", members},
                        {"helpRequests", Json::Record{{"list", json::Write(clan->helpRequests)}}},
                        {"membersCount", static_cast<int64_t>(clan->members.size())},
                        {"membersOnline", online},
                        {"minLevel", clan->minLevel}};
}

// The keys are the method names as calls bring them, so renaming a function is free but changing a
// key breaks its callers.
const Methods ClanMethods{{"clan.search", Search},
                          {"clan.getClanTop", GetClanTop},
                          {"clan.getClanById", GetClanById},
                          {"clan.getMyClan", GetMyClan},
                          {"clan.create", Create},
                          {"clan.changeClanSettings", ChangeClanSettings},
                          {"clan.changeUserRank", ChangeUserRank},
                          {"clan.kickUserFromClan", KickUser},
                          {"clan.join.request", JoinRequest},
                          {"clan.join.accept", AcceptJoin},
                          {"clan.join.reject", RejectJoin},
                          {"clan.leaveClan", Leave},
                          {"clan.message", Message},
                          {"clan.helpRequest.ask", AskHelp},
                          {"clan.helpRequest.help", GiveHelp}};

}  // namespace devserver
