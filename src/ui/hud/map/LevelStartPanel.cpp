/*
 * Shows the current level's number on a button and listens for changes from the start of the show
 * animation until the panel is hidden.
 */
#include "ui/hud/map/LevelStartPanel.h"

#include "engine/scene/Fields.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"

namespace ui {

COMPONENT(LevelStartPanel, Panel, _startLevelButton)

void LevelStartPanel::UpdateButtonText() {
    _startLevelButton->SetText(std::to_string(game::player::Player::Instance()->Levels()->CurrentLevelOrder()));
}

void LevelStartPanel::PlayShowAnimation(core::Action onDone) {
    _progress = game::player::Player::Instance()->Levels()->OnCurrentLevelChanged.Add([this] { UpdateButtonText(); });
    // Nothing listened while the panel was hidden, so the number may be out of date.
    UpdateButtonText();
    Panel::PlayShowAnimation(std::move(onDone));
}

void LevelStartPanel::PerformHided() {
    _progress = nullptr;
    Panel::PerformHided();
}

}  // namespace ui
