/*
 * Shows the turns left and one item for each goal of the round. An item keeps a pointer to its
 * goal, and the panel finds it by that address, so the goals must stay in place until the next
 * Load. Its number is what the goal still wants plus what is in flight: IncrementFakeGoal adds at
 * the start of a flight and subtracts at the landing. UpdateTurnCount writes a loss of turns at
 * once, but counts a gain up in steps.
 */
#include "ui/hud/level/LevelConditionPanel.h"

#include <algorithm>

#include "engine/scene/Fields.h"
#include "match3/mechs/magictime/MagicTimeMech.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/components/level/LevelGoalSpriteFactory.h"
#include "ui/hud/level/CurrentRound.h"

namespace ui {

COMPONENT(LevelConditionItem, Component, _counterText, _image, _statusIcon)
COMPONENT(LevelConditionPanel, Panel, _turnsLabel, _conditionsContent, _lightingAnim, _conditionTemplate)

// ---- A goal

void LevelConditionItem::Load(const match3::Goal& goal) {
    _goal = &goal;
    // The cast is to a reference, so a provider that is no BaseMech throws instead of giving null.
    const int mech = dynamic_cast<const match3::BaseMech&>(*goal.ProviderMech).Id();
    _image->SetSprite(LevelGoalSpriteFactory::GetGoalSprite(mech, goal.SubId));
    _shown = CountLeft();
    // A goal that is complete on loading gets its mark at once, without the delay in Refresh.
    ShowCount(_shown == 0);
}

void LevelConditionItem::AddFake(int count) {
    _fakeCount = std::max(0, _fakeCount + count);  // what was in the air when the screen turned lands all the same
    // With 5 wanted, AddFake(2) leaves the 5 on show. The goal then falls to 3, and 3 + 2 is still
    // 5; AddFake(-2) at the landing brings the 3.
    if (count < 0) Refresh();                      // what sets out is counted next, and changes nothing yet
}

void LevelConditionItem::Refresh() {
    const int before = std::exchange(_shown, CountLeft());
    if (_shown == before) return;
    ShowCount(false);
    // Only a falling number makes the picture jump, and not while the pulse of AnimateCondition is
    // scaling that same picture.
    if (_shown < before && _pulse.IsCompleted()) {
        engine::Tweens::KillThoseOf(_image->object);  // the jump before it
        _image->object.transform.SetScale({1.25f, 1.25f, 1});
        ScaleTo(_image->object, 1, 0.25f).SetEase(engine::Ease::OutBack);
    }
    // The number 0 stands for a moment before the mark replaces it. The count is read again then,
    // as it may have risen meanwhile.
    if (_shown == 0) engine::DelayedCall(0.1f, While(this, [this] { ShowCount(_shown == 0); }));
}

void LevelConditionItem::ShowCount(bool isComplete) {
    _counterText->SetText(isComplete ? "" : std::to_string(_shown));
    _statusIcon->SetActive(isComplete);
}

void LevelConditionItem::AnimateCondition() {
    engine::Tweens::KillThoseOf(_image->object);
    engine::Sequence pulse;
    pulse.Append(ScaleTo(_image->object, 0.5f, 0.3f));
    pulse.Append(ScaleTo(_image->object, 1, 0.3f));
    // Kept so that Refresh can tell whether the 0.6 seconds of the pulse are over.
    _pulse = pulse;
}

// ---- The panel

void LevelConditionPanel::Load() {
    Clear();
    const auto& goals = CurrentRound().GoalMech->RoundGoals();
    for (const match3::Goal& goal : goals) {
        auto& item = *_conditionTemplate->Instantiate(*_conditionsContent).Get<LevelConditionItem>();
        item.Load(goal);
        _items.emplace_back(&item);
    }
    const float scale = goals.size() <= 2 ? 1.15f : 1;
    _conditionsContent->transform.SetScale({scale, scale, 1});
    // Remembers the real balance even when magic time shows its own counter, so that the next
    // UpdateTurnCount compares turns with turns.
    _lastTurnsCount = CurrentRound().TurnMech->TurnsCountBalance().LeftCount();
    const match3::MagicTimeMech& magicTime = *CurrentRound().MagicTimeMech;
    ShowTurns(magicTime.Started() ? magicTime.SpawnCounter() : _lastTurnsCount);
}

void LevelConditionPanel::Clear() {
    _addTurnsAnim.Complete();
    for (const auto& item : std::exchange(_items, {}))
        if (item) Destroy(&item->object);
}

LevelConditionItem* LevelConditionPanel::Find(const match3::Goal& goal) const {
    // Compares addresses: an equal copy of a goal is not found, and the callers then do nothing.
    const auto found = std::ranges::find_if(_items, [&](const auto& item) { return item->Goal() == &goal; });
    return found == _items.end() ? nullptr : found->Get();
}

engine::Vec3 LevelConditionPanel::GoalPosition(const match3::Goal& goal) const {
    const LevelConditionItem* item = Find(goal);
    return item ? item->GoalPosition() : engine::Vec3();
}
void LevelConditionPanel::AnimateCondition(const match3::Goal& goal) const {
    if (auto* item = Find(goal)) item->AnimateCondition();
}
void LevelConditionPanel::IncrementFakeGoal(const match3::Goal& goal, int count) const {
    if (auto* item = Find(goal)) item->AddFake(count);
}
void LevelConditionPanel::OnGoalProgressChanged(const match3::Goal& goal) const {
    if (auto* item = Find(goal)) item->Refresh();
}

// ---- Turns

void LevelConditionPanel::ShowTurns(int count) {
    _turnsLabel->SetText(std::to_string(count));
    _turnsLabel->SetColor(count <= 5 ? engine::Color{1, 0.45f, 0.35f, 1} : engine::Color{});
}

void LevelConditionPanel::UpdateTurnCount() {
    // A count still running is brought to its end first, because CountUpTo starts from the number
    // on the label.
    _addTurnsAnim.Complete();
    const int turns = CurrentRound().TurnMech->TurnsCountBalance().LeftCount(),
              before = std::exchange(_lastTurnsCount, turns);
    turns > before ? CountUpTo(turns) : ShowTurns(turns);
}

// One after the other, with a bounce each.
void LevelConditionPanel::CountUpTo(int turns) {
    constexpr float STEP = 0.1f;
    engine::Sequence counting;
    // At most the last ten numbers are counted. From 3 to 15, before is 5, so the label runs from
    // 6 to 15 in one second; from 12 to 15 it starts at 13.
    const int before = turns - std::min(turns, 10);
    for (int count = std::max(before, std::atoi(_turnsLabel->Text().c_str())) + 1; count <= turns; ++count) {
        counting.AppendCall([this, count] { ShowTurns(count); });
        counting.Append(ScaleTo(_turnsLabel->object, 1.25f, STEP * 0.4f));
        counting.Append(ScaleTo(_turnsLabel->object, 1, STEP * 0.6f));
    }
    _lightingAnim->SetActive(true);
    _addTurnsAnim = counting.SetOwner(this).OnComplete([this] { _lightingAnim->SetActive(false); });
}

}  // namespace ui
