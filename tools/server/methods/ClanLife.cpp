/*
 * Changes a clan's members, messages and help requests, for a player's call and for the bots that
 * act by themselves. Rules are checked first, and a broken one throws a refusal before anything is
 * changed; the bots' steps catch those where a refusal is expected. The bots have no timer: their
 * round runs when somebody looks at the clan, and stamps kept in the clan decide what is due. Two
 * clocks are in use: context.Now() goes with periods in seconds, context.now with message times in
 * milliseconds.
 */
#include "server/methods/ClanLife.h"

#include <algorithm>

namespace devserver::clans {

// Leaves by exception, so code after it may rely on the condition, such as dereferencing an
// iterator just compared with end(). The arguments are evaluated before the call, so the condition
// itself must not dereference what it tests for null.
void Require(bool condition, ClanRefusal code, const char* why) {
    if (!condition) throw Refusal(static_cast<int>(code), why);
}

static constexpr int MessagesKept = 100;  // beside the wishes to join

// Appends the message and then drops the oldest one that isn't a wish to join, once there are more
// than MessagesKept of them: the 101st pushes out the first. One removal is enough because each
// call adds one message. Wishes are neither counted nor dropped, so talk can't push out a wish
// that still waits for an answer.
void Say(Context& context, Clan& clan, const Player& player, const std::string& type, const std::string& text,
         int systemType) {
    clan.messages.push_back(
        {systemType, std::to_string(context.NewId()), player.uid, type, player.nickName, text, context.now});
    const auto isTalk = [](const Clan::Message& message) { return message.type != "join"; };
    if (std::ranges::count_if(clan.messages, isTalk) > MessagesKept)
        clan.messages.erase(std::ranges::find_if(clan.messages, isTalk));
}

void ForgetJoinRequest(Clan& clan, int uid) {
    std::erase_if(clan.messages,
                  [uid](const Clan::Message& message) { return message.uid == uid && message.type == "join"; });
}

// Both checks come before the first change, so a refused player keeps all wishes to join. After
// them the wishes vanish from every clan, this one included, since a player is in one clan at
// most. The clan's minimum level isn't looked at here; JoinRequest does that.
void Enter(Context& context, Clan& clan, Player& player) {
    Require(!context.world.ClanOf(player.uid), AlreadyInTheClan, "already in a clan");
    Require(std::ssize(clan.members) < context.content.ReadRules().control.client.clan.maxMembersCount, NoEmptySlots,
            "the clan is full");
    for (Clan& other : context.world.clans) ForgetJoinRequest(other, player.uid);
    clan.members.push_back({player.uid});
    player.clanEnterStamp = context.Now();
    Say(context, clan, player, "system", "", Joined);
}

// The last one to leave takes the clan along: it is erased from the world, and the caller's
// reference must not be used afterwards. The farewell is said before that, while the clan still
// exists. The id is copied into the lambda because erasing moves or destroys the very clan that
// the reference names.
void Exit(Context& context, Clan& clan, Player& player) {
    std::erase_if(clan.members, [&](const Clan::Member& member) { return member.uid == player.uid; });
    std::erase_if(clan.helpRequests, [&](const Clan::HelpRequest& request) { return request.userId == player.uid; });
    player.clanEnterStamp = 0;
    Say(context, clan, player, "system", "", Left);
    if (clan.members.empty())
        std::erase_if(context.world.clans, [id = clan.id](const Clan& other) { return other.id == id; });
}

// The id names a row of the rules, but a request stores that row's mailId as its type, so the row
// is looked up first and the request by its mailId. The helper is noted and the gift sent only
// after all checks have passed.
void Help(Context& context, Clan& clan, Player& asking, const Player& helper, int id) {
    Require(asking.uid != helper.uid, CantHelpYourself, "nobody helps themselves");
    const auto rules = context.content.ReadRules().clanHelpRequest;
    const auto rule = std::ranges::find(rules, id, &Rules::HelpRequest::id);
    Require(rule != rules.end(), RequestTypeDontExists, "no such kind of help");
    const auto request = std::ranges::find_if(clan.helpRequests, [&](const Clan::HelpRequest& other) {
        return other.userId == asking.uid && other.type == rule->mailId;
    });
    Require(request != clan.helpRequests.end(), RequestHelpDontExists, "nobody asks for that");
    // The end is exclusive, as in ForgetOldRequests: with stamp 1000 and lifetime 3600, help is
    // taken at 4599 and refused at 4600.
    Require(context.Now() < request->stamp + rule->lifetime, RequestHelpHasOverdue, "too late");
    Require(std::ssize(request->helpedUids) < rule->maxCount, RequestHelpMaxHelpers, "enough have helped");
    Require(!std::ranges::count(request->helpedUids, helper.uid), UserHasAlreadyHelped, "helped before");
    request->helpedUids.push_back(helper.uid);
    SendGift(context, asking, helper, rule->mailId);
}

// ---- What others do: a little whenever a player looks at the clan

namespace {

constexpr int FewMembers = 5;     // below that others come by themselves
constexpr int HelpPeriod = 60;    // seconds between two that help by themselves
constexpr int VisitPeriod = 60;   // and between two that come
constexpr int SpeakPeriod = 600;  // and between two that say something

// Only refusals are swallowed; any other exception still reaches the caller.
void Try(const std::function<void()>& action) {
    try {
        action();
    } catch (const Refusal&) {  // they don't mind
    }
}

// Keeps the order of the members, on which the turns of speaking and asking depend. Every member's
// uid must belong to a player of the world.
std::vector<const Player*> Bots(Context& context, const Clan& clan) {
    std::vector<const Player*> bots;
    for (const Clan::Member& member : clan.members)
        if (const Player* player = context.world.Find(member.uid); player->isBot) bots.push_back(player);
    return bots;
}

// The pointer leads into the rules passed in, so it is good only as long as they live.
const Rules::HelpRequest* RuleFor(const Rules& rules, int type) {
    const auto rule = std::ranges::find(rules.clanHelpRequest, type, &Rules::HelpRequest::mailId);
    return rule == rules.clanHelpRequest.end() ? nullptr : &*rule;
}

// Requests whose kind has no rule go as well. LetMembersHelp relies on that when it dereferences
// RuleFor without a check.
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
        const Rules::HelpRequest& rule = *RuleFor(rules, request.type);
        // With a maxCount of 5, bots help while 0 to 3 have done so; at 4 the sum is 5 and the
        // request is skipped.
        if (helped + 1 >= rule.maxCount) continue;
        // The first helper is due 60 seconds after the request, the second after 120, and so on.
        // People who have helped count too, and each request gets one bot at most per look,
        // however much time has passed.
        if (context.Now() < request.stamp + HelpPeriod * (helped + 1)) continue;
        for (const Player* helper : Bots(context, clan)) {
            if (helper->uid == request.userId || std::ranges::count(request.helpedUids, helper->uid) > 0) continue;
            Try([&] { Help(context, clan, context.Other(request.userId), *helper, rule.id); });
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
    // The messages are in order of time, so the last match is the latest line of a bot. What
    // people say doesn't put off the next line.
    int64_t last = 0;
    int speaker = 0;
    for (const Clan::Message& message : clan.messages)
        if (message.type == "text" && context.Other(message.uid).isBot) last = message.creation, speaker = message.uid;
    const Player& next = *bots[static_cast<size_t>(clan.linesSaid) % bots.size()];
    if (next.uid == speaker && bots.size() > 1) ++clan.linesSaid;  // somebody has come or gone since
    constexpr int64_t Period = int64_t{SpeakPeriod} * 1000;
    const int64_t now = context.now;
    // Say stamps messages with context.now, so the clock is set for the moment and put back after
    // the last line. Adding clan.id makes clans start at different lines of the same text.
    const auto speak = [&](int64_t time) {
        context.now = time;
        Say(context, clan, *bots[static_cast<size_t>(clan.linesSaid) % bots.size()], "text",
            lines[static_cast<size_t>(clan.id + clan.linesSaid) % lines.size()]);
        ++clan.linesSaid;
    };
    constexpr int LinesBefore = 4;
    const auto isOldHead = [&](const Clan::Member& member) {
        return member.rank == Clan::Head && context.Other(member.uid).isBot;
    };
    // The four lines are dated 40, 30, 20 and 10 minutes back, so the next one is due right at the
    // end of the period.
    if (last == 0 && std::ranges::any_of(clan.members, isOldHead))
        for (int i = LinesBefore; i > 0; --i) speak(now - i * Period);
    else if (now - last >= Period)
        speak(now);
    context.now = now;
    // Backdated lines were appended behind newer messages. Say takes the first as the oldest, so
    // the order has to be restored.
    std::ranges::stable_sort(clan.messages, std::less(), &Clan::Message::creation);
}

void LetOneAsk(Context& context, Clan& clan) {
    constexpr int Lives = 1;
    const auto bots = Bots(context, clan);
    const auto isOfBot = [&](const Clan::HelpRequest& request) { return context.Other(request.userId).isBot; };
    if (bots.empty() || std::ranges::any_of(clan.helpRequests, isOfBot)) return;
    // Without a rule for it the request must not be made: LetMembersHelp runs later in the same
    // round and needs one.
    if (!RuleFor(context.content.ReadRules(), Lives)) return;
    // The turn passes every 600 seconds: at 6000 it is 10, which among three bots picks index 1.
    const auto turn = static_cast<size_t>(context.Now() / SpeakPeriod);
    clan.helpRequests.push_back(
        {std::to_string(context.NewId()), context.Now(), bots[turn % bots.size()]->uid, {}, Lives});
}

// Each time another one: who was sent away doesn't come back at once.
void LetSomebodyCome(Context& context, Clan& clan) {
    // Waiting wishes count as members: three members and two wishes make five, and nobody else
    // comes.
    if (std::ssize(clan.members) + std::ranges::count(clan.messages, "join", &Clan::Message::type) >= FewMembers)
        return;
    if (context.Now() < clan.visitStamp + VisitPeriod) return;
    std::vector<Player*> free;
    for (Player& player : context.world.players)
        if (player.isBot && player.language == context.Caller().language && !context.world.ClanOf(player.uid) &&
            !clan.HasAsked(player.uid))
            free.push_back(&player);
    if (free.empty()) return;
    clan.visitStamp = context.Now();
    // The choice moves on each minute: with four free bots, 600 gives 10 % 4 = 2 and 660 gives 3.
    Player& player = *free[static_cast<size_t>(context.Now() / VisitPeriod) % free.size()];
    clan.isPrivate ? Say(context, clan, player, "join", "") : Enter(context, clan, player);
}

}  // namespace

// The order matters: old requests go first, so that a bot whose request has run out can ask again
// in this round and only requests with a rule are helped. Whoever comes does so last and takes no
// part until the next look.
void LetOthersAct(Context& context, Clan& clan) {
    ForgetOldRequests(context, clan);
    LetOneAsk(context, clan);
    LetMembersSpeak(context, clan);
    LetMembersHelp(context, clan);
    LetSomebodyCome(context, clan);
}

// Only the first clan that fits is tried. If it refuses, for instance because it is full, the wish
// stays and the player is in no clan.
void LetHeadsAccept(Context& context, Player& player) {
    for (Clan& clan : context.world.clans) {
        const auto isHead = [&](const Clan::Member& member) {
            return member.rank == Clan::Head && context.world.Find(member.uid)->isBot;
        };
        if (clan.HasAsked(player.uid) && std::ranges::any_of(clan.members, isHead))
            return Try([&] { Enter(context, clan, player); });
    }
}

}  // namespace devserver::clans
