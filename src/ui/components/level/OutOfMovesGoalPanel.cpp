/*
 * Builds one row for each goal from a template and fills it with the goal's picture and either a
 * tick or the count left.
 */
#include "ui/components/level/OutOfMovesGoalPanel.h"

#include "engine/scene/Fields.h"
#include "ui/components/level/LevelGoalSpriteFactory.h"

namespace ui {

COMPONENT(GoalResultItem, Component, _image, _completeImage, _targetCount)
COMPONENT(OutOfMovesGoalPanel, Component, _conditionTemplate, _content)

void GoalResultItem::Load(const match3::GoalOfLevel& goal) {
    _image->SetSprite(LevelGoalSpriteFactory::GetGoalSprite(goal.SrcMechId, goal.SubId));
    // Zero and below both count as reached, so the number is seen only from 1 up.
    _completeImage->SetActive(goal.Count <= 0);
    _targetCount->object.SetActive(goal.Count > 0);
    _targetCount->SetText(std::to_string(goal.Count));
}

void OutOfMovesGoalPanel::Load(const std::vector<match3::GoalOfLevel>& goals) {
    // Rows are added to those already there.
    for (const auto& goal : goals) _conditionTemplate->Instantiate(*_content).Get<GoalResultItem>()->Load(goal);
}

}  // namespace ui
