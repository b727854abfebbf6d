#pragma once
#include <algorithm>

#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "engine/scene/Template.h"
#include "match3/mechs/goal/GoalMech.h"
#include "ui/framework/OnScreen.h"
#include "ui/framework/Panel.h"

namespace ui {

// A goal with how many are still wanted. What flies to it has been counted already, and is held back until it lands.
class LevelConditionItem final : public engine::Component {
public:
    void Load(const match3::Goal& goal);
    void AddFake(int count);
    void Refresh();
    void AnimateCondition();  // for what doesn't fly here: the picture shrinks and comes back
    const match3::Goal* Goal() const { return _goal; }
    engine::Vec3 GoalPosition() const { return _image->object.transform.WorldPosition(); }

    void Fields(engine::FieldList& list) override;

private:
    int CountLeft() const { return std::max(0, _goal->Progress.LeftCount()) + _fakeCount; }
    void ShowCount(bool isComplete);

    engine::Ref<engine::Label> _counterText;
    engine::Ref<engine::Picture> _image;
    engine::Ref<engine::Object> _statusIcon;
    const match3::Goal* _goal = nullptr;
    int _fakeCount = 0, _shown = 0;
    engine::Tween _pulse;
};

// The turns that are left, and the goals.
class LevelConditionPanel final : public Panel {
public:
    OnScreen<LevelConditionPanel> onScreen{this};

    void Load() override;
    void Clear() override;
    void Fields(engine::FieldList& list) override;

    void UpdateTurnCount();
    void SetMagicTimeTurnsCount(int turnsCount) { ShowTurns(turnsCount); }
    engine::Object& TurnsTransform() const { return _turnsLabel->object; }
    const engine::Object& GoalsAreaObject() const { return *_conditionsContent; }
    const engine::Object& TurnsAreaObject() const { return *_turnsLabel->object.Parent(); }

    // The place of the goal's counter; (0, 0, 0) if the panel has none.
    engine::Vec3 GoalPosition(const match3::Goal& goal) const;
    void AnimateCondition(const match3::Goal& goal) const;
    void IncrementFakeGoal(const match3::Goal& goal, int count) const;
    void OnGoalProgressChanged(const match3::Goal& goal) const;

private:
    LevelConditionItem* Find(const match3::Goal& goal) const;
    void ShowTurns(int count);
    void CountUpTo(int turns);

    engine::Ref<engine::Label> _turnsLabel;
    engine::Ref<engine::Object> _conditionsContent, _lightingAnim;
    std::shared_ptr<const engine::Template> _conditionTemplate;
    std::vector<engine::Ref<LevelConditionItem>> _items;
    int _lastTurnsCount = 0;
    engine::Tween _addTurnsAnim;
};

}  // namespace ui
