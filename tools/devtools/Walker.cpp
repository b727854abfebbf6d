/*
 * Leads a player through the developer tools by tapping, as a hand would. The constructor brings
 * the player to the map with the tools at hand; Walk then opens each visible tool, passes its name
 * to the given look and closes it, first on the map and then in a level. Both rounds share _seen,
 * so no tool is shown twice.
 */
#include "devtools/Walker.h"

#include <algorithm>

#include "devtools/hud/Tool.h"
#include "game/match3scene/Match3Scene.h"
#include "server/World.h"

namespace devwalk {

using engine::Hand;
using game::match3scene::Match3Scene;

// The server knows a new player from the second start on.
Walker::Walker(const std::filesystem::path& user, const hud::Screen& screen) : player(user, screen, "en") {
    // The rights are set before the game is reloaded, and the tools are awaited after it. The
    // reload leaves the map, so it has to be reached again.
    player.server.Change([](auto& world) { world.isEverybodyAdmin = true; });
    player.ReachMap();
    player.game.TryReloadGame({});
    player.stage.RunUntil([] { return Hand::Find("DevTools") != nullptr; });
    player.ReachMap();
}

void Walker::StartLevel(int number) {
    // The number is used as an index unchecked, so it has to be one that LevelsByOrder has.
    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[static_cast<size_t>(number)],
         .debugMode = number != 1});
    player.stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
    player.hand.Wait(1);
}

void Walker::OpenTool(const std::string& group, const std::string& tool) {
    if (!Hand::Find("DevTools/Tree")) player.hand.Tap("DevTools/Open");
    // Tapped only if the tool isn't in sight yet, since its group may be open from the tool
    // before.
    if (!Hand::Find("Tree/" + tool)) {
        player.hand.Tap("DevTools/Tree");
        player.hand.Tap("Tree/" + group);
    }
    player.hand.Tap("Tree/" + tool);
    player.hand.Wait(0.5f);
}

// Those without a cross are switched off where they were switched on.
void Walker::CloseTool(const std::string& tool) {
    if (!PanelOf(tool)) return;
    player.hand.Tap(Hand::Find(tool + "_hud/Close") ? tool + "_hud/Close" : "Tree/" + tool);
    player.hand.Wait();
    // Ends the walk, as a panel left open would be in the next look too.
    if (PanelOf(tool)) throw std::runtime_error(tool + " doesn't close");
}

void Walker::Walk(const Look& look) {
    constexpr int WithTimerBombs = 74;
    WalkHere(look);
    StartLevel(WithTimerBombs);
    WalkHere(look);
}

void Walker::WalkHere(const Look& look) {
    for (const devtools::Tool& tool : devtools::AllTools()) {
        // Visibility is asked anew in each round, so a tool hidden on the map gets its turn in the
        // level.
        if (!tool.isVisible() || std::ranges::count(_seen, tool.name)) continue;
        OpenTool(devtools::TitleOf(tool.group), tool.name);
        look(tool.name);
        CloseTool(tool.name);
        _seen.push_back(tool.name);
    }
}

}  // namespace devwalk
