/*
 * Shows the running round on two panels, one for upright and one for wide screens, and opens the
 * level's windows and overlays. SwitchToLevel subscribes to the round and calls Load, which
 * rereads goals, turns and score; SwitchToEmpty lets go of it. Both panels are filled alike and
 * LateUpdate chooses the visible one. A goal's number is what the round has left plus _fakeGoals,
 * which holds back pieces that are still flying to the counter.
 */
#include "app/session/LevelHud.h"

#include <algorithm>

#include "engine/Screen.h"
#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/simpletile/SimpleTileMechView.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/components/LevelGoalSpriteFactory.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/LevelQuitWindow.h"
#include "ui/windows/LevelStartOverlay.h"

namespace app {

using engine::Ease;
using game::match3scene::LevelRoundView;
using game::match3scene::Match3Scene;

COMPONENT(GoalCounter, Component, _icon, _count, _done)
COMPONENT(LevelPanel, Component, goals, goalsRow, turns, score, stars, cat)
COMPONENT(LevelHud, Component, _vertical, _horizontal, _lowerLayer, _praise, _magicTime, _magicTimeText, _praiseText,
          _skip, _skipHint, _leaveBtn, _verticalBoosts, _horizontalBoosts)

static const game::library::LocaleLibData& HudTexts() { return *game::library::LocaleLibrary::Instance()->Data(); }

// Goes through the scene's current round, so it and all that use it may be called only while there
// is one.
static match3::MechApi& Round() { return *Match3Scene::Instance()->LevelRound()->MechApi(); }

// Jumps to the given scale and eases back to 1 in a quarter of a second, so it suits objects that
// rest at scale 1. A value above 1 shrinks back, and one below, such as 0.3, grows.
static void Pop(engine::Object& object, float scale) {
    object.transform.SetScale({scale, scale, 1});
    ScaleTo(object, 1, 0.25f).SetEase(Ease::OutBack);
}

// The cast is to a reference, so a provider that isn't a BaseMech throws instead of giving null.
static int MechOf(const match3::Goal& goal) { return dynamic_cast<const match3::BaseMech&>(*goal.ProviderMech).Id(); }

void GoalCounter::Show(const match3::Goal& goal, int left) {
    _icon->SetSprite(ui::LevelGoalSpriteFactory::GetGoalSprite(MechOf(goal), goal.SubId));
    _count->SetText(left > 0 ? std::to_string(left) : "");
    _done->SetActive(left <= 0);
    // Pops only when the number falls from one shown before: 5 to 4 does, 3 to 5 after a
    // taken-back turn doesn't. A negative _left has nothing to compare with. The old value must be
    // read before the next line replaces it.
    if (_left >= 0 && left < _left) Animate();
    _left = left;
}

void GoalCounter::Animate() { Pop(_icon->object, 1.25f); }

// The panel on screen, as LateUpdate last set it; the wide one is also the answer when both are
// hidden.
LevelPanel& LevelHud::Panel() const { return _vertical->object.ActiveSelf() ? *_vertical : *_horizontal; }

std::string LevelHud::TitleOf(const game::library::LevelLibItem& level) {
    return HudTexts().windows.levelFailed.level + " " + std::to_string(level.pointId);
}

// Leaving goes to the round as an input action, so the round itself handles the exit and the scene
// isn't torn down from the window.
static void LeaveLevel() {
    match3::LevelRound* round = Match3Scene::Instance()->LevelRound();
    round->TryTriggerInputAction(std::make_shared<match3::PlainAction>(match3::InputActionId::Exit));
}

void LevelHud::FitToScreen() {
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    object.Get<engine::Canvas>()->SetMatch(ui::CanvasScalerConstants::GetClosestCanvasScalerValue(screen.x, screen.y));
}

void LevelHud::Created() {
    _screen = ui::ScreenWatcher::Instance()->OnRectDimensionsChanged.Add([this] { FitToScreen(); });
    // The event tells only of later changes, so the first fit is made by hand.
    FitToScreen();
    // Whether lives are infinite is asked at the click, as it can change after the HUD was
    // created.
    _leaving = _leaveBtn->OnClick.Add(
        [](auto&) { ui::OpenLevelQuitWindow(LeaveLevel, game::player::Player::Instance()->Lives()->IsInfinite()); });
}

void LevelHud::SwitchToLevel() {
    _isInLevel = true;
    LevelRoundView& round = *LevelRoundView::Instance();
    // Lets go of the round before, or its handlers would run beside the new ones and boosters
    // would be charged twice.
    _round.clear();
    _round += round.Score.CurrentScoreChangedEvent.Add([this] { ShowScore(); });
    // Taking turns back can change goals, turns and score together, so everything is read again.
    _round += round.OnRevertTurnsDone.Add([this] { Load(); });
    _round += ui::ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { Load(); });
    _round += ChargeBoosts();
    for (auto& boosts : {_verticalBoosts, _horizontalBoosts}) boosts->Load();
    _praise->SetActive(false);
    // An overlay left from the round before would keep the boosters and the leave button hidden.
    HideMagicTimeOverlay();
    Load();
}

void LevelHud::SwitchToEmpty() {
    // The panels disappear at the next LateUpdate, which reads this flag.
    _isInLevel = false;
    _round.clear();
    for (auto& boosts : {_verticalBoosts, _horizontalBoosts}) boosts->Clear();
}

// All as the round has it: nothing is on its way to a goal.
void LevelHud::Load() {
    // Comes before ShowGoals, which reads one entry for each goal of the round.
    _fakeGoals.assign(Round().GoalMech->RoundGoals().size(), 0);
    ShowGoals();
    UpdateTurnCount();
    ShowScore();
}

void LevelHud::ShowLevelStartOverlay(const game::library::LevelLibItem& level, std::function<void()> onDone) {
    std::vector<match3::GoalOfLevel> goals;
    for (const match3::Goal& goal : Round().GoalMech->RoundGoals())
        goals.push_back({.SrcMechId = dynamic_cast<const match3::BaseMech&>(*goal.ProviderMech).Id(),
                         .Count = goal.Progress.LeftCount(),
                         .SubId = goal.SubId});
    ui::ShowLevelStartOverlay(TitleOf(level), goals, While(this, std::move(onDone)));
}

// A square screen counts as upright. The panels are switched first, because the booster bars below
// follow their state. During magic time the bars and the leave button are hidden, as there are no
// moves to make.
void LevelHud::LateUpdate() {
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    _vertical->object.SetActive(_isInLevel && screen.x <= screen.y);
    _horizontal->object.SetActive(_isInLevel && screen.x > screen.y);
    const bool hasMoves = _isInLevel && !_magicTime->ActiveSelf();
    _verticalBoosts->object.SetActive(hasMoves && _vertical->object.ActiveSelf());
    _horizontalBoosts->object.SetActive(hasMoves && _horizontal->object.ActiveSelf());
    _leaveBtn->object.SetActive(hasMoves && Match3Scene::Instance()->LevelRoundIsLoaded());
}

static size_t IndexOf(const match3::Goal& goal) {
    // The index is the distance from the start of the round's list, so goal must be a reference
    // into that list; a copy would give a meaningless number.
    return static_cast<size_t>(&goal - Round().GoalMech->RoundGoals().data());
}

engine::Vec3 LevelHud::GoalPosition(const match3::Goal& goal) { return Panel().goals[IndexOf(goal)]->IconPosition(); }

// With 4 left in the round and 1 fake the counter shows 5. A count of -1 then brings it to 4, and
// Show makes the icon pop as the piece arrives.
void LevelHud::IncrementFakeGoal(const match3::Goal& goal, int count) {
    _fakeGoals[IndexOf(goal)] += count;
    ShowGoals();
}

void LevelHud::AnimateCondition(const match3::Goal& goal) { Panel().goals[IndexOf(goal)]->Animate(); }

void LevelHud::ShowGoals() {
    const auto& goals = Round().GoalMech->RoundGoals();
    // One or two goals leave room for a larger row. Counters without a goal are switched off
    // below.
    const float scale = goals.size() <= 2 ? 1.25f : 1;
    for (LevelPanel* panel : {&*_vertical, &*_horizontal}) {
        panel->goalsRow->transform.SetScale({scale, scale, 1});
        for (size_t i = 0; i < panel->goals.size(); ++i) {
            panel->goals[i]->object.SetActive(i < goals.size());
            if (i < goals.size())
                panel->goals[i]->Show(goals[i], std::max(0, goals[i].Progress.LeftCount()) + _fakeGoals[i]);
        }
    }
}

// Both panels are updated, so the hidden one is right when the screen turns.
void LevelHud::UpdateTurnCount() { ShowTurns(Round().TurnMech->TurnsCountBalance().LeftCount()); }

void LevelHud::ShowTurns(int count) {
    for (LevelPanel* panel : {&*_vertical, &*_horizontal}) {
        // A number that is already shown is skipped, so another Load doesn't make it pop. From 5
        // turns down the text turns reddish; above that it has the default colour.
        if (panel->turns->Text() == std::to_string(count)) continue;
        panel->turns->SetText(std::to_string(count));
        panel->turns->SetColor(count <= 5 ? engine::Color{1, 0.45f, 0.35f, 1} : engine::Color{});
        Pop(panel->turns->object, 1.3f);
    }
}

void LevelHud::ShowScore() {
    const auto& score = LevelRoundView::Instance()->Score;
    const int stars = score.CurrentStarCount();
    for (LevelPanel* panel : {&*_vertical, &*_horizontal}) {
        // The bar is full at the third star's score: 4500 of 6000 gives 0.75, and 9000 is capped
        // at 1. A threshold of 0 leaves the bar empty and avoids dividing by it.
        panel->score->SetFill(score.Star3Score == 0 ? 0
                                                    : std::min(1.f, static_cast<float>(score.CurrentScore()) /
                                                                        static_cast<float>(score.Star3Score)));
        for (size_t i = 0; i < panel->stars.size(); ++i) {
            const bool isReached = static_cast<int>(i) < stars;
            // Tested before SetActive, since afterwards a newly reached star couldn't be told from
            // an old one. Stars lost by taking back turns just go out.
            if (isReached && !panel->stars[i]->ActiveSelf()) Pop(*panel->stars[i], 2);
            panel->stars[i]->SetActive(isReached);
        }
    }
}

// What the windows that may save the level show of it.
static void Describe(ui::RescueWindow::RescueWindowArgs& args) {
    // Goals that are complete are listed with a count of 0, whatever their progress says.
    for (const match3::Goal& goal : Round().GoalMech->RoundGoals())
        args.Goals.push_back({.SrcMechId = MechOf(goal),
                              .Count = goal.IsComplete() ? 0 : goal.Progress.LeftCount(),
                              .SubId = goal.SubId});
    args.DebugMode = Match3Scene::Instance()->DebugMode();
    args.IsReplay = Match3Scene::Instance()->LevelRound()->IsReplayPlaybackMode();
}

void LevelHud::OpenOutOfTurnsWindow(int countOpened, TurnsAnswer onDone) {
    ui::OutOfTurnsWindow::OutOfTurnsWindowArgs args;
    Describe(args);
    args.OpeningCount = countOpened;
    args.InternalCloseCallback = std::move(onDone);
    // Kept so that CloseOutOfTurnsWindow can close it from outside; that call does nothing while
    // the reference is empty.
    _outOfTurns = &ui::OpenOutOfTurnsWindow(args);
}

void LevelHud::CloseOutOfTurnsWindow() {
    if (_outOfTurns) _outOfTurns->CloseAsSoonAsPossible();
}

void LevelHud::OpenLevelFailByMechWindow(const match3::BaseMech& mech, FailAnswer onDone) {
    ui::LevelFailByMechWindow::LevelFailByMechWindowArgs args;
    Describe(args);
    args.MechId = mech.Id();
    args.InternalCloseCallback = std::move(onDone);
    _failByMech = &ui::OpenLevelFailByMechWindow(args);
}

void LevelHud::CloseLevelFailByMechWindow() {
    if (_failByMech) _failByMech->CloseAsSoonAsPossible();
}

void LevelHud::ShowPraise(const std::string& text) {
    // The earlier sequence would otherwise go on scaling the object and hide the new praise when
    // it ends. One praise takes 0.35 + 0.9 + 0.2 = 1.45 seconds.
    _praising.Kill();
    _praiseText->SetText(text);
    _praise->SetActive(true);
    _praise->transform.SetScale({0.3f, 0.3f, 1});
    _praising = engine::Sequence();
    _praising.Append(ScaleTo(*_praise, 1, 0.35f).SetEase(Ease::OutBack));
    _praising.AppendInterval(0.9f);
    _praising.Append(ScaleTo(*_praise, 0, 0.2f).SetEase(Ease::InQuad));
    _praising.AppendCall(While(this, [this] { _praise->SetActive(false); }));
}

void LevelHud::PlayCat(const char* clip) {
    for (LevelPanel* panel : {&*_vertical, &*_horizontal}) panel->cat->Play(clip);
}

void LevelHud::ShowMagicTimeOverlay(std::function<void()> onSkip) {
    // Besides showing the overlay, this is the state by which LateUpdate hides the boosters and
    // the leave button.
    _magicTime->SetActive(true);
    _magicTimeText->SetActive(true);
    _skipHint->SetText(HudTexts().overlays.tap.tapSkip);
    Pop(*_magicTimeText, 0.3f);
    _skipping = _skip->OnClick.Add(std::move(onSkip));
}

// Only the text goes: the overlay stays active and a tap can still skip.
void LevelHud::HideMagicTimeText() { _magicTimeText->SetActive(false); }

void LevelHud::HideMagicTimeOverlay() {
    // Ends the tap's subscription along with the overlay, so the skip action can't be called after
    // magic time.
    _skipping = nullptr;
    _magicTime->SetActive(false);
}

}  // namespace app
