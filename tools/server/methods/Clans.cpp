// Clans: who is in them, their chat, and the help that members give each other.
#include <algorithm>

#include "base/Text.h"
#include "server/methods/Methods.h"

namespace devserver {

namespace {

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

void Require(bool condition, ClanRefusal code, const char* why) {
    if (!condition) throw Refusal(code, why);
}

enum SystemType { Joined, Left, Promoted, Demoted };

constexpr size_t MessagesKept = 100;
constexpr int FewMembers = 5;     // below that others come by themselves
constexpr int HelpPeriod = 60;    // seconds between two that help by themselves
constexpr int VisitPeriod = 60;   // and between two that come
constexpr int SpeakPeriod = 600;  // and between two that say something
constexpr size_t LongestTitle = 30;

// ---- What the methods need

Clan& OwnClan(Context& context) {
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
    Clan& clan = OwnClan(context);
    Require(clan.Find(context.Caller().uid)->rank >= Clan::Deputy, RankAccessError, "only for deputies and the head");
    return clan;
}

void Say(Context& context, Clan& clan, const Player& player, const std::string& type, const std::string& text,
         int systemType = 0) {
    clan.messages.push_back(
        {systemType, std::to_string(context.NewId()), player.uid, type, player.nickName, text, context.now});
    if (clan.messages.size() > MessagesKept) clan.messages.erase(clan.messages.begin());
}

void ForgetJoinRequest(Clan& clan, int uid) {
    std::erase_if(clan.joinRequests, [uid](const Clan::JoinRequest& request) { return request.uid == uid; });
    std::erase_if(clan.messages,
                  [uid](const Clan::Message& message) { return message.uid == uid && message.type == "join"; });
}

void Enter(Context& context, Clan& clan, Player& player) {
    Require(!context.world.ClanOf(player.uid), AlreadyInTheClan, "already in a clan");
    Require(std::ssize(clan.members) < context.content.ReadRules().control.client.clan.maxMembersCount, NoEmptySlots,
            "the clan is full");
    for (Clan& other : context.world.clans) ForgetJoinRequest(other, player.uid);
    clan.members.push_back({player.uid});
    player.clanEnterStamp = context.Now();
    Say(context, clan, player, "system", "", Joined);
}

void AskToEnter(Context& context, Clan& clan, const Player& player, const std::string& text) {
    clan.joinRequests.push_back({player.uid, context.Now()});
    Say(context, clan, player, "join", text);
}

void Exit(Context& context, Clan& clan, Player& player) {
    std::erase_if(clan.members, [&](const Clan::Member& member) { return member.uid == player.uid; });
    std::erase_if(clan.helpRequests, [&](const Clan::HelpRequest& request) { return request.userId == player.uid; });
    player.clanEnterStamp = 0;
    Say(context, clan, player, "system", "", Left);
    if (clan.members.empty())
        std::erase_if(context.world.clans, [id = clan.id](const Clan& other) { return other.id == id; });
}

void Help(Context& context, Clan& clan, Player& asking, const Player& helper, int type) {
    Require(asking.uid != helper.uid, CantHelpYourself, "nobody helps themselves");
    const auto request = std::ranges::find_if(clan.helpRequests, [&](const Clan::HelpRequest& other) {
        return other.userId == asking.uid && other.type == type;
    });
    Require(request != clan.helpRequests.end(), RequestHelpDontExists, "nobody asks for that");
    const auto rules = context.content.ReadRules().clanHelpRequest;
    const auto rule = std::ranges::find(rules, type, &Rules::HelpRequest::id);
    Require(rule != rules.end(), RequestTypeDontExists, "no such kind of help");
    Require(context.Now() < request->stamp + rule->lifetime, RequestHelpHasOverdue, "too late");
    Require(std::ssize(request->helpedUids) < rule->maxCount, RequestHelpMaxHelpers, "enough have helped");
    Require(!std::ranges::count(request->helpedUids, helper.uid), UserHasAlreadyHelped, "helped before");
    request->helpedUids.push_back(helper.uid);
    SendGift(context, asking, helper, rule->mailId);
}

int Rate(World& world, const Clan& clan) {
    int rate = 0;
    for (const Clan::Member& member : clan.members) rate += world.Find(member.uid)->rating;
    return rate;
}

// ---- What others do: a little whenever a player looks at the clan

void Try(const std::function<void()>& action) {
    try {
        action();
    } catch (const Refusal&) {  // they don't mind
    }
}

std::vector<const Player*> Bots(Context& context, const Clan& clan) {
    std::vector<const Player*> bots;
    for (const Clan::Member& member : clan.members)
        if (const Player* player = context.world.Find(member.uid); player->isBot) bots.push_back(player);
    return bots;
}

const Rules::HelpRequest* RuleFor(const Rules& rules, int type) {
    const auto rule = std::ranges::find(rules.clanHelpRequest, type, &Rules::HelpRequest::id);
    return rule == rules.clanHelpRequest.end() ? nullptr : &*rule;
}

void ForgetOldRequests(Context& context, Clan& clan) {
    const Rules rules = context.content.ReadRules();
    std::erase_if(clan.helpRequests, [&](const Clan::HelpRequest& request) {
        const auto* rule = RuleFor(rules, request.type);
        return !rule || context.Now() >= request.stamp + rule->lifetime;
    });
}

// One after the other, and the last place is left to people.
void LetMembersHelp(Context& context, Clan& clan) {
    const Rules rules = context.content.ReadRules();
    for (const Clan::HelpRequest& request : clan.helpRequests) {
        const auto helped = std::ssize(request.helpedUids);
        if (helped + 1 >= RuleFor(rules, request.type)->maxCount) continue;
        if (context.Now() < request.stamp + HelpPeriod * (helped + 1)) continue;
        for (const Player* helper : Bots(context, clan)) {
            if (helper->uid == request.userId || std::ranges::count(request.helpedUids, helper->uid) > 0) continue;
            Try([&] { Help(context, clan, context.Other(request.userId), *helper, request.type); });
            break;
        }
    }
}

// Who comes for the first time finds that they have talked before, but not in a team that a player has founded.
void LetMembersSpeak(Context& context, Clan& clan) {
    const auto bots = Bots(context, clan);
    if (bots.empty()) return;
    const Json* texts = context.texts.Find(context.Caller().language);
    const auto lines =
        FromJson<std::vector<std::string>>((texts ? texts : context.texts.Find("en"))->Find("chat")->Write());
    int64_t last = 0;
    int said = 0;
    for (const Clan::Message& message : clan.messages)
        if (message.type == "text" && context.Other(message.uid).isBot) last = message.creation, ++said;
    constexpr int64_t Period = int64_t{SpeakPeriod} * 1000;
    const int64_t now = context.now;
    const auto speak = [&](int64_t time) {
        context.now = time;
        Say(context, clan, *bots[static_cast<size_t>(said) % bots.size()], "text",
            lines[static_cast<size_t>(clan.id + said) % lines.size()]);
        ++said;
    };
    constexpr int LinesBefore = 4;
    const auto isOldHead = [&](const Clan::Member& member) {
        return member.rank == Clan::Head && context.Other(member.uid).isBot;
    };
    if (last == 0 && std::ranges::any_of(clan.members, isOldHead))
        for (int i = LinesBefore; i > 0; --i) speak(now - i * Period);
    else if (now - last >= Period)
        speak(now);
    context.now = now;
    std::ranges::stable_sort(clan.messages, std::less(), &Clan::Message::creation);
}

void LetOneAsk(Context& context, Clan& clan) {
    constexpr int Lives = 1;
    const auto bots = Bots(context, clan);
    const auto isOfBot = [&](const Clan::HelpRequest& request) { return context.Other(request.userId).isBot; };
    if (bots.empty() || std::ranges::any_of(clan.helpRequests, isOfBot)) return;
    const auto turn = static_cast<size_t>(context.Now() / SpeakPeriod);
    clan.helpRequests.push_back(
        {std::to_string(context.NewId()), context.Now(), bots[turn % bots.size()]->uid, {}, Lives});
}

// Each time another one: who was sent away doesn't come back at once.
void LetSomebodyCome(Context& context, Clan& clan) {
    if (std::ssize(clan.members) + std::ssize(clan.joinRequests) >= FewMembers) return;
    if (context.Now() < clan.visitStamp + VisitPeriod) return;
    std::vector<Player*> free;
    for (Player& player : context.world.players)
        if (player.isBot && player.language == context.Caller().language && !context.world.ClanOf(player.uid) &&
            !clan.HasAsked(player.uid))
            free.push_back(&player);
    if (free.empty()) return;
    clan.visitStamp = context.Now();
    Player& player = *free[static_cast<size_t>(context.Now() / VisitPeriod) % free.size()];
    clan.isPrivate ? AskToEnter(context, clan, player, "") : Enter(context, clan, player);
}

void LetHeadsAccept(Context& context, Player& player) {
    for (Clan& clan : context.world.clans) {
        const auto isHead = [&](const Clan::Member& member) {
            return member.rank == Clan::Head && context.world.Find(member.uid)->isBot;
        };
        if (clan.HasAsked(player.uid) && std::ranges::any_of(clan.members, isHead))
            return Try([&] { Enter(context, clan, player); });
    }
}

// ---- Finding one

// The strongest first.
Json List(Context& context, const std::function<bool(const Clan&)>& isWanted, int count) {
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
    const std::string title = text::Lower(context.call.Text("title"));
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
    return List(
        context, [&](const Clan& clan) { return !isLocal || clan.country == country; },
        context.call.Has("count") ? context.call.Number("count") : std::numeric_limits<int>::max());
}

Json GetClanById(Context& context) { return ClanData(context, &FindClan(context, "id")); }

Json GetMyClan(Context& context) {
    Player& player = context.Caller();
    Clan* clan = context.world.ClanOf(player.uid);
    if (clan) {
        ForgetOldRequests(context, *clan);
        LetOneAsk(context, *clan);
        LetMembersSpeak(context, *clan);
        LetMembersHelp(context, *clan);
        LetSomebodyCome(context, *clan);
    } else {
        LetHeadsAccept(context, player);
    }
    return ClanData(context, context.world.ClanOf(player.uid));
}

// ---- Making and leading one

bool IsText(std::string_view text, size_t most) { return !text::Trim(text).empty() && text::Length(text) <= most; }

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
    if (call.Has("country")) clan.country = call.Text("country");
}

Json Create(Context& context) {
    Player& player = context.Caller();
    Require(!context.world.ClanOf(player.uid), AlreadyInTheClan, "already in a clan");
    Clan clan{.id = context.NewId(), .title = context.call.Text("title"), .country = player.country};
    Require(IsText(clan.title, LongestTitle), ClanSettingChangeFailed, "no name, or too long a one");
    Require(!std::ranges::count(context.world.clans, clan.title, &Clan::title), ClanAlreadyExist, "the name is taken");
    ReadSettings(context, clan);
    clan.members.push_back({player.uid, Clan::Head});
    player.clanEnterStamp = context.Now();
    context.world.clans.push_back(std::move(clan));
    return ClanData(context, &context.world.clans.back());
}

Json ChangeClanSettings(Context& context) {
    Clan& clan = LedClan(context);
    ReadSettings(context, clan);
    return Json::Record{{"result", ClanData(context, &clan)}};
}

// Who makes another one the head is its deputy from then on.
Json ChangeUserRank(Context& context) {
    Clan& clan = LedClan(context);
    const int rank = context.call.Number("rank");
    Clan::Member &own = *clan.Find(context.Caller().uid), *other = clan.Find(context.call.Number("uid"));
    Require(other, MemberNotFound, "no such member");
    Require(other != &own, CantChangeRankYourself, "nobody changes their own rank");
    Require(rank >= Clan::Ordinary && rank <= Clan::Head, UndefinedClanRank, "no such rank");
    Require(other->rank < own.rank && rank <= own.rank, RankNotEnoughError, "the rank is too low");
    if (rank == Clan::Head) own.rank = Clan::Deputy;
    const bool isUp = rank > other->rank;
    other->rank = rank;
    Say(context, clan, context.Other(other->uid), "system", "", isUp ? Promoted : Demoted);
    return ClanData(context, &clan);
}

Json KickUser(Context& context) {
    Clan& clan = LedClan(context);
    const Clan::Member &own = *clan.Find(context.Caller().uid), *other = clan.Find(context.call.Number("uid"));
    Require(other, CantKickNotClanUser, "no such member");
    Require(other != &own, CantKickYourself, "nobody excludes themselves");
    Require(other->rank < own.rank, RankNotEnoughError, "the rank is too low");
    Exit(context, clan, context.Other(other->uid));
    return Json::Record{};
}

// ---- Coming and going

Json JoinRequest(Context& context) {
    Player& player = context.Caller();
    Clan& clan = FindClan(context, "clanId");
    Require(!context.world.ClanOf(player.uid), AlreadyInTheClan, "already in a clan");
    Require(player.level >= clan.minLevel, NotEnoughLevel, "the level is too low");
    Require(!clan.HasAsked(player.uid), TooManyRequests, "asked before");
    if (clan.isPrivate)
        AskToEnter(context, clan, player, context.call.Text("text"));
    else
        Enter(context, clan, player);
    return Json::Record{{"result", ClanData(context, context.world.ClanOf(player.uid))}};
}

// Somebody who has asked to join, and whom the answer is for.
Player& Asking(Context& context, Clan& clan) {
    Player& player = context.Other(context.call.Number("userId"));
    if (context.world.ClanOf(player.uid)) {
        ForgetJoinRequest(clan, player.uid);
        throw Refusal(AlreadyInTheClan, "already in a clan");
    }
    Require(clan.HasAsked(player.uid), CantAcceptUserRequest, "hasn't asked");
    return player;
}

Json AcceptJoin(Context& context) {
    Clan& clan = LedClan(context);
    Enter(context, clan, Asking(context, clan));
    return Json::Record{};
}

Json RejectJoin(Context& context) {
    Clan& clan = LedClan(context);
    ForgetJoinRequest(clan, Asking(context, clan).uid);
    return Json::Record{};
}

Json Leave(Context& context) {
    Clan& clan = OwnClan(context);
    Player& player = context.Caller();
    Require(clan.members.size() == 1 || clan.Find(player.uid)->rank != Clan::Head, LeaderCantLeave,
            "the head can't leave the others");
    Exit(context, clan, player);
    return Json::Record{};
}

// ---- Chat and help

Json Message(Context& context) {
    Require(context.call.Text("type") == "text", WrongClanMessageType, "only texts are said");
    const auto longest = static_cast<size_t>(context.content.ReadRules().control.client.clan.messageCharacterLimit);
    Require(IsText(context.call.Text("text"), longest), WrongClanMessageType, "nothing, or too much of it");
    Say(context, OwnClan(context), context.Caller(), "text", context.call.Text("text"));
    return Json::Record{};
}

Json AskHelp(Context& context) {
    Clan& clan = OwnClan(context);
    const Player& player = context.Caller();
    const int type = context.call.Number("type");
    const Rules rules = context.content.ReadRules();
    const auto rule = std::ranges::find(rules.clanHelpRequest, type, &Rules::HelpRequest::id);
    Require(rule != rules.clanHelpRequest.end(), RequestTypeDontExists, "no such kind of help");
    Require(context.Now() >= player.clanEnterStamp + rules.control.client.clan.enterCountDown, ClanEnterCountDown,
            "too new in the clan");
    std::erase_if(clan.helpRequests, [&](const Clan::HelpRequest& request) {
        return request.userId == player.uid && request.type == type && context.Now() >= request.stamp + rule->lifetime;
    });
    for (const Clan::HelpRequest& request : clan.helpRequests)
        Require(request.userId != player.uid || request.type != type, RequestHelpAlreadyExists, "asked before");
    clan.helpRequests.push_back({std::to_string(context.NewId()), context.Now(), player.uid, {}, type});
    return Json::Record{};
}

Json GiveHelp(Context& context) {
    const Call& call = context.call;
    Player* byPlatform = call.Has("pid") ? context.world.FindPublic(call.Text("pid")) : nullptr;
    Help(context, OwnClan(context), byPlatform ? *byPlatform : context.Other(call.Number("userId")), context.Caller(),
         call.Number("type"));
    return Json::Record{};
}

}  // namespace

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
    if (!clan) return Json::Record{{"id", 0}};
    Json::List members;
    int owner = 0, online = 0;
    const int caller = context.Caller().uid;
    const bool isMember = std::ranges::count(clan->members, caller, &Clan::Member::uid) > 0;
    for (const Clan::Member& member : clan->members) {
        const Player& player = *context.world.Find(member.uid);
        if (member.rank == Clan::Head) owner = member.uid;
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
