#include "ui/windows/level/LevelStartOverlay.h"

#include "engine/scene/Fields.h"
#include "ui/components/level/OutOfMovesGoalPanel.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(LevelStartOverlay, ScrollOverlay, _title, _conditionTemplate, _content)

void LevelStartOverlay::Load(const std::string& title, const std::vector<match3::GoalOfLevel>& goals,
                             core::Action closeCallback) {
    _closeCallback = std::move(closeCallback);
    _title->SetText(title);
    while (!_content->Children().empty()) Destroy(_content->Children().back());
    for (const auto& goal : goals) _conditionTemplate->Instantiate(*_content).Get<GoalResultItem>()->Load(goal);
}

LevelStartOverlay& ShowLevelStartOverlay(const std::string& title, const std::vector<match3::GoalOfLevel>& goals,
                                         core::Action onDone) {
    auto& overlay = *UiCanvas::Instance()->UpperPart("LevelStartOverlay").Get<LevelStartOverlay>();
    overlay.Load(title, goals, std::move(onDone));
    overlay.Show();
    return overlay;
}

}  // namespace ui
