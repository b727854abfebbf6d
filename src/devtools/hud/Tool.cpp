/*
 * Keeps the list of tools that NewTool objects fill while the program starts, and the conditions
 * that tell when a tool can be used.
 */
#include "devtools/hud/Tool.h"

#include <algorithm>

#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/scenes/SceneController.h"

namespace devtools {

using game::scenes::SceneController;

const char* TitleOf(Group group) {
    // The group's value is the index, so the titles must keep the order of the enum.
    constexpr const char* Titles[] = {"Facts", "Log", "Player", "Levels", "Server"};
    return Titles[static_cast<size_t>(group)];
}

static const engine::Component* CurrentScene() {
    const SceneController* scenes = SceneController::Instance();
    return scenes ? scenes->CurrentScene() : nullptr;
}

bool Anytime() { return true; }
bool InGame() { return game::match3scene::ILevelGame::Instance() != nullptr; }
// Without a scene and without a map both sides would be null and equal, hence the first check.
bool OnMap() { return CurrentScene() && CurrentScene() == game::map::MapScene::Instance(); }
bool InLevel() { return CurrentScene() && CurrentScene() == game::match3scene::Match3Scene::Instance(); }

Press Cancel(Then then) {
    return {"Cancel", then, [] {}};
}

static std::vector<Tool>& Tools() {
    // Made at first use, since tools in several files enter themselves in no fixed order.
    static std::vector<Tool> tools;
    return tools;
}

NewTool::NewTool(Tool tool) {
    const auto place = std::ranges::upper_bound(Tools(), tool.name, {}, &Tool::name);
    Tools().insert(place, std::move(tool));
}

const std::vector<Tool>& AllTools() { return Tools(); }

}  // namespace devtools
