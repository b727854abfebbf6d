/*
 * Writes the title of the level that the scene was started with into one label when the panel
 * loads.
 */
#include "ui/hud/level/LevelInfoPanel.h"

#include "engine/scene/Fields.h"
#include "game/match3scene/Match3Scene.h"
#include "ui/components/level/LevelTitle.h"

namespace ui {

COMPONENT(LevelInfoPanel, Panel, _number)

void LevelInfoPanel::Load() {
    const auto& played = game::match3scene::Match3Scene::Instance()->StartedWith();
    _number->SetText(LevelTitle(*played.level, played.eventNumber));
}

}  // namespace ui
