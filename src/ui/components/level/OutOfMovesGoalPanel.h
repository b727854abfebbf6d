#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "engine/scene/Template.h"
#include "match3/mechs/goal/GoalLevelMech.h"

namespace ui {

// A goal with how much of it is missing, or a tick.
class GoalResultItem final : public engine::Component {
public:
    void Load(const match3::GoalOfLevel& goal);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Picture> _image;
    engine::Ref<engine::Object> _completeImage;
    engine::Ref<engine::Label> _targetCount;
};

// How far a round has come, goal by goal.
class OutOfMovesGoalPanel final : public engine::Component {
public:
    // Shows the goals; the count of each is what is left of it.
    void Load(const std::vector<match3::GoalOfLevel>& goals);
    void Fields(engine::FieldList& list) override;

private:
    std::shared_ptr<const engine::Template> _conditionTemplate;
    engine::Ref<engine::Object> _content;
};

}  // namespace ui
