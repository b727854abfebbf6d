// The clans' window where it has most to show: 100 messages, 30 members, 200 teams that were found.

#include "PlayedGame.h"
#include "game/meta/clans/ClanController.h"
#include "game/player/Player.h"
#include "server/World.h"
#include "ui/windows/clans/ClansWindow.h"

namespace {

using game::meta::ClanController;

// Needs a world with at least one clan; the player joins the first one as its deputy.
void Fill(devserver::World& world, int uid) {
    devserver::Clan& clan = world.clans.front();
    // The clock's seconds become milliseconds. Messages stand a minute apart, the oldest first:
    // number 0 is 100 minutes old, number 99 one minute.
    const int64_t now = game::player::Player::Instance()->Clock().GetTimeStamp() * 1000;
    clan.members.push_back({uid, devserver::Clan::Deputy});
    for (int i = 0; i < 100; ++i)
        clan.messages.push_back({0, "m" + std::to_string(i), 1, "text", "Mira",
                                 "One more level, then tea. The mummies had other plans.", now - (100 - i) * 60'000});
    // Counts the members who are there already, the player included. The uid follows from that
    // number, so it differs for each new one: with 5 members the next gets 2005.
    while (clan.members.size() < 30) {
        world.players.push_back({.uid = 2000 + static_cast<int>(clan.members.size()), .nickName = "Somebody"});
        clan.members.push_back({world.players.back().uid});
    }
    // Comes last, because adding to world.clans may move its elements, and `clan` refers to one of
    // them.
    for (int i = 0; i < 200; ++i)
        world.clans.push_back({.id = 3000 + i, .title = "Explorers " + std::to_string(i), .members = {}});
}

void RunClans() {
    // Declared outside the block, so the folder outlives the game that uses it.
    const TempFolder user;
    {
        OnlineGame online(user.path, {});
        online.ReachMap();
        game::player::Player& player = *game::player::Player::Instance();
        player.SetLevel(20, 2);
        online.server.Change([&](auto& world) { Fill(world, static_cast<int>(player.Settings().Id())); });
        ClanController& clans = *ClanController::Instance();

        // `after` stays 0 until the condition holds, then counts 60 frames in which it does, so
        // the work that follows an answer is measured too. There is no limit of time: what is
        // awaited has to happen.
        const auto slowestUntil = [&](const std::function<bool()>& happened) {
            bench::Frames frames(online.stage);
            for (int after = 0; after < 60; after += happened()) frames.Run();
            return frames.Slowest();
        };
        // The callback takes any arguments, so it suits both requests below. isDone is a local,
        // which lives on until the callback has set it and the frames after it have run.
        const auto ask = [&](auto begin) {
            bool isDone = false;
            begin([&](const auto&...) { isDone = true; });
            return slowestUntil([&] { return isDone; });
        };
        bench::Report("clans.open_ms", bench::Time(1, [] { ui::OpenClansWindow(); }), "ms");
        bench::Report("clans.coming_ms", slowestUntil([&] { return clans.Chat().MessageCount() >= 100; }), "ms");
        // The time of this first request is dropped; it makes the next one find nothing new.
        ask([&](auto onDone) { clans.GetPlayerCurrentClan(onDone); });
        bench::Report("clans.nothing_new_ms", ask([&](auto onDone) { clans.GetPlayerCurrentClan(onDone); }), "ms");
        auto& window = dynamic_cast<ui::ClansBaseWindow&>(*ui::WindowManager::Instance()->TopWindow());
        ask([&](auto onDone) { clans.FindClan("explorers", onDone); });
        for (const auto& [name, tab] : {std::pair("clans.team_ms", ui::ClanWindowTabType::Team),
                                        std::pair("clans.found_ms", ui::ClanWindowTabType::FindInClan)}) {
            // The tab is switched before the frames are timed: the figure is the slowest of the 60
            // that follow.
            window.ShowTab(tab);
            bench::Report(name, slowestUntil([] { return true; }), "ms");
        }
        ui::WindowManager::Instance()->CloseAllWindows(true);
    }
}

const bench::Group clans{"clans", RunClans, bench::Log::Off};

}  // namespace
