/*
 * Fills one row with a goal's picture, and a tick or the number left.
 */
#include "ui/components/level/QuitLevelConditionItem.h"

#include <algorithm>

#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"

namespace ui {

COMPONENT(QuitLevelConditionItem, Component, _image, _statusIcon, _counterText)

void QuitLevelConditionItem::Load(const std::string& spritePath, int countLeft) {
    _image->SetSprite(game::assets::GameAssetsController::Instance()->MainUi()->GetSprite(spritePath));
    // The two conditions are opposites, so exactly one of tick and number is seen.
    _statusIcon->object.SetActive(countLeft == 0);
    _counterText->object.SetActive(countLeft != 0);
    _counterText->SetText(std::to_string(std::max(0, countLeft)));
}

}  // namespace ui
