// The clans' window for who has none and for each rank, and the windows around it.
#include <algorithm>

#include "base/Text.h"
#include "game/player/Player.h"
#include "server/World.h"
#include "ui/windows/clans/ClanGeraldWindow.h"
#include "ui/windows/clans/ClanInfoWindow.h"
#include "ui/windows/clans/ClanMembersWindow.h"
#include "ui/windows/clans/ClansWindow.h"
#include "windows/Sample.h"

namespace {

using devserver::Clan;
using game::meta::ClanController;
using ui::ClansBaseWindow;
using Tab = ui::ClanWindowTabType;

// NoClan is passed in place of a rank. ClosedCircle is the id of a clan that the server's world
// must have, as it is used without a check.
constexpr int NoClan = -1, ClosedCircle = 103;

// What can be seen without waiting for what neighbours do by the minute.
void Furnish(Clan& clan, int64_t now) {
    // Earlier messages are replaced, and the new ones stand from oldest to newest. Their times are
    // in milliseconds: 4'000'000 before now is about 67 minutes ago.
    clan.messages = {{0, "m1", 14, "text", "Poppy", "Has anybody seen the lighthouse yet?", now - 4'000'000},
                     {0, "m2", 17, "system", "Rowan", "", now - 3'000'000},
                     {0, "m3", 15, "text", "Jasper",
                      "One more level, then tea. The mummies of level 23 had other plans, so tea has to wait for them.",
                      now - 2'000'000},
                     {0, "m4", 20, "join", "Tansy", "", now - 1'000'000}};
    // Requests count in seconds, so now is divided by 1000 first, and 600 means ten minutes ago.
    clan.helpRequests = {{"h1", now / 1000 - 600, 16, {14, 15}, 1}};
}

// Puts the player into the clan with this rank, or into none. It changes the server's world, so it
// has to run before a window or the controller asks for the clan.
void Join(int rank) {
    game::player::Player& player = *game::player::Player::Instance();
    // High enough for the clans to be open.
    player.SetLevel(20, 2);
    const auto uid = static_cast<int>(player.Settings().Id());
    windows::Ground::Instance()->server.Change([&](devserver::World& world) {
        // The player leaves every clan first, so samples can follow one another in any order
        // without a double membership.
        for (Clan& clan : world.clans)
            std::erase_if(clan.members, [uid](const Clan::Member& member) { return member.uid == uid; });
        if (rank == NoClan) return;
        Clan& clan = *world.FindClan(ClosedCircle);
        // A clan has one head: whoever held the rank becomes deputy, and lower ranks stay as they
        // are.
        if (rank == Clan::Head)
            for (Clan::Member& member : clan.members) member.rank = std::min<int>(member.rank, Clan::Deputy);
        clan.members.push_back({uid, rank});
        // The clock counts seconds, the messages milliseconds.
        const int64_t now = player.Clock().GetTimeStamp() * 1000;
        Furnish(clan, now);
        clan.messages.push_back({0, "m5", uid, "text", "", "I have one for you.", now - 60'000});
        // Joined 100,000 seconds ago, almost 28 hours, so the player isn't held for a newcomer who
        // still has to wait.
        world.Find(uid)->clanEnterStamp = now / 1000 - 100'000;
    });
}

void Wait(const std::function<bool()>& happened) { windows::Ground::Instance()->hand.WaitUntil(happened); }

// The tab can be chosen only when the clan's data has come, hence the wait between opening and
// showing. The clans' window must be the top one, or the cast throws.
void Open(Tab tab) {
    ui::OpenClansWindow();
    const auto& window = dynamic_cast<ClansBaseWindow&>(*ui::WindowManager::Instance()->TopWindow());
    Wait([&] { return window.IsLoaded(); });
    const_cast<ClansBaseWindow&>(window).ShowTab(tab);
}

void Show(Tab tab, int rank) {
    Join(rank);
    Open(tab);
}

// What others type can only be read.
void ShowStrangeTexts() {
    Join(Clan::Head);
    // Each text strains the layout in its own way: 120 wide letters without a place to break, 600
    // characters with many such places, ten short lines, a size tag with a control character and a
    // four-byte character, and 60 marks piled on one letter before a sign that turns the writing
    // direction.
    const std::string wide(120, 'W'),
        longest = text::Replace(std::string(120, '+'), "+", "long "), high = "a\nb\nc\nd\ne\nf\ng\nh\ni\nj",
        marked = "<size=300>big</size>\t\x01\xF0\x9F\x90\x88",
        stacked = "Z" + text::Replace(std::string(20, '+'), "+", "\u0300\u0302\u0330") + "algo \u202Eturned round";
    windows::Ground::Instance()->server.Change([&](devserver::World& world) {
        Clan& clan = *world.FindClan(ClosedCircle);
        clan.title = clan.description = wide;
        world.Find(14)->nickName = high;
        world.Find(15)->nickName = wide;
        // Each message is one millisecond younger than the last, which keeps their order. With
        // five messages there already, the ids run from s5 to s9.
        for (const std::string* text : {&wide, &high, &marked, &stacked, &longest})
            clan.messages.push_back({0, "s" + std::to_string(clan.messages.size()), 14, "text", "", *text,
                                     clan.messages.back().creation + 1});
    });
    Open(Tab::Chat);
}

// The player's own clan is asked for first, and the search starts only in its answer. The flag
// lives in this function, so it must not return before the answers have come; the wait sees to
// that.
void ShowClan(int id) {
    Join(NoClan);
    bool isThere = false;
    ClanController::Instance()->GetPlayerCurrentClan([id, &isThere] {
        ClanController::Instance()->FindClan(id, [&isThere](const auto& result) {
            ui::OpenClanInfoWindow(result.data, false);
            isThere = true;
        });
    });
    Wait([&] { return isThere; });
}

// The members' window is given no clan, so the controller has to know the player's own before it
// opens.
void ShowMembers() {
    Join(Clan::Head);
    bool isThere = false;
    ClanController::Instance()->GetPlayerCurrentClan([&] { isThere = true; });
    Wait([&] { return isThere; });
    ui::OpenClanMembersWindow();
}

const windows::Sample clans[] = {
    {"ClansWindow locked",
     [] {
         // Too low for clans, where the 20 set by Join is enough.
         game::player::Player::Instance()->SetLevel(5, 2);
         ui::OpenClansWindow();
     }},
    {"ClansWindow outside", [] { Show(Tab::Clans, NoClan); }},
    {"ClansWindow to search", [] { Show(Tab::FindNoClan, NoClan); }},
    {"ClansWindow to create one", [] { Show(Tab::Create, NoClan); }},
    {"ClansWindow as member", [] { Show(Tab::Chat, Clan::Ordinary); }},
    {"ClansWindow as deputy", [] { Show(Tab::Team, Clan::Deputy); }},
    {"ClansWindow as head", [] { Show(Tab::Settings, Clan::Head); }},
    {"ClansWindow as head, chat", [] { Show(Tab::Chat, Clan::Head); }},
    {"ClansWindow with strange texts", [] { ShowStrangeTexts(); }},
    {"ClanInfoWindow", [] { ShowClan(101); }},
    {"ClanMembersWindow", [] { ShowMembers(); }},
    {"ClanGeraldWindow", [] { ui::OpenClanGeraldWindow({}); }},
};

}  // namespace
