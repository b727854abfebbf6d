/*
 * Shows the player how a round stands and asks what the round wants to know. LevelHud fills an
 * upright and a wide panel alike, and LateUpdate shows the one that fits the screen, so turning
 * the device loses nothing. SwitchToLevel listens to the round and loads all its values, for which
 * the round must exist already. A single Dialog serves for the questions and for the result of a
 * level; it hands the answer back through the actions it was opened with.
 */
#include "app/level/LevelHud.h"

#include <algorithm>

#include "engine/Screen.h"
#include "engine/scene/Fields.h"
#include "game/assets/AssetsController.h"
#include "game/library/LocaleLibrary.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/simpletile/SimpleTileMechView.h"
#include "match3/core/MechId.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/windows/LevelStartOverlay.h"

namespace app {

using engine::Ease;
using game::match3scene::LevelRoundView;
using game::match3scene::Match3Scene;

COMPONENT(GoalCounter, Component, _icon, _count, _done)
COMPONENT(LevelPanel, Component, goals, goalsRow, turns, score, stars, cat)
COMPONENT(Dialog, Component, _window, _happyCat, _sadCat, _starsRow, _stars, _title, _text, _applyText, _apply, _cross,
          _opacity)
COMPONENT(LevelHud, Component, _vertical, _horizontal, _lowerLayer, _praise, _magicTime, _magicTimeText, _praiseText,
          _skip, _skipHint, _dialog)

static const game::library::LocaleLibData& Texts() { return *game::library::LocaleLibrary::Instance()->Data(); }

// No step is checked for null, so this may be called only while a scene with a round is there.
static match3::MechApi& Round() { return *Match3Scene::Instance()->LevelRound()->MechApi(); }

// Jumps to the given scale and springs back to 1: from 1.25 the object shrinks, from 0.3 it grows.
static void Pop(engine::Object& object, float scale) {
    object.transform.SetScale({scale, scale, 1});
    ScaleTo(object, 1, 0.25f).SetEase(Ease::OutBack);
}

// Of the goals' own atlas; null for what has none.
static engine::SpritePtr IconOf(const match3::Goal& goal) {
    using match3::MechId;
    const std::string kind = std::to_string(goal.SubId);
    std::string name;
    // The provider has to be a BaseMech, or the cast throws. Simple tiles and owls have an icon
    // for each kind: SubId 2 gives "simpleTile_2", and an owl with SubId 0 gives "owl_any".
    switch (dynamic_cast<const match3::BaseMech&>(*goal.ProviderMech).Id()) {
        case MechId::SIMPLE_TILE: name = "simpleTile_" + kind; break;
        case MechId::LINE: name = "line"; break;
        case MechId::BOMB: name = "bomb"; break;
        case MechId::COLOR_BOMB: name = "colorBomb"; break;
        case MechId::RUNE: name = "rune"; break;
        case MechId::SHELL: name = "shell"; break;
        case MechId::OWL: name = goal.SubId == 0 ? "owl_any" : "owl_" + kind; break;
        case MechId::BUBBLE: name = "bubble"; break;
        case MechId::TIMER_BOMB: name = "timerBomb"; break;
        case MechId::SNITCH: name = "snitch"; break;
        case MechId::MOUSE: name = "mouse"; break;
        case MechId::CHEST: name = "chest"; break;
        case MechId::MUMMY: name = "mummy"; break;
    }
    return game::assets::AssetsController::Instance()->GetSpriteFromAtlasByName("GoalsAtlas", name);
}

void GoalCounter::Show(const match3::Goal& goal, int left) {
    _icon->SetSprite(IconOf(goal));
    _count->SetText(left > 0 ? std::to_string(left) : "");
    _done->SetActive(left <= 0);
    // Only a falling count is animated: 5 to 4 is, 4 to 5 after a turn was taken back isn't. A
    // negative _left means there is nothing to compare with. Has to stand before _left is
    // overwritten.
    if (_left >= 0 && left < _left) Animate();
    _left = left;
}

void GoalCounter::Animate() { Pop(_icon->object, 1.25f); }

void Dialog::Created() {
    // The content is looked up at the click, so one subscription serves each later opening.
    _clicks += _apply->OnClick.Add([this] { Answer(_content.onApply); });
    _clicks += _cross->OnClick.Add([this] { Answer(_content.onClose); });
}

void Dialog::Answer(const core::Action& action) {
    // A copy, since the action belongs to _content, which the answer may replace by opening the
    // dialog anew. Closing comes before the answer for the same reason: otherwise it would shut
    // the new window.
    const core::Action answer = action;
    Close();
    answer();
}

void Dialog::Open(Content content) {
    _content = std::move(content);
    _title->SetText(_content.title);
    _text->SetText(_content.text);
    _applyText->SetText(_content.apply);
    // Without an onClose there is no cross, and the player can only apply.
    _cross->object.SetActive(static_cast<bool>(_content.onClose));
    // A negative number of stars stands for anything but a win and brings the sad cat.
    const bool isWin = _content.stars >= 0;
    for (const auto& object : {_starsRow, _happyCat}) object->SetActive(isWin);
    _sadCat->SetActive(!isWin);
    object.SetActive(true);
    LevelRoundView::Instance()->SetWindowOpen(true);
    _opacity->SetOpacity(0);
    engine::Animate(0.2f, While(this, [this](float part) { _opacity->SetOpacity(part); }));
    _window->transform.SetScale({0.7f, 0.7f, 1});
    ScaleTo(*_window, 1, 0.35f).SetEase(Ease::OutBack);
    // The dialog is used again and again, so each star goes back to nothing first. With 2 stars
    // the first grows after 0.3 seconds and the second after 0.55, while the third stays
    // invisible.
    for (size_t i = 0; i < _stars.size(); ++i) {
        engine::Object& star = *_stars[i];
        star.transform.SetScale({0, 0, 1});
        if (static_cast<int>(i) < _content.stars)
            ScaleTo(star, 1, 0.4f).SetEase(Ease::OutBack, 3).SetDelay(0.3f + 0.25f * static_cast<float>(i));
    }
}

// Also tells the round that the window is gone, as Open told it that there is one.
void Dialog::Close() {
    object.SetActive(false);
    LevelRoundView::Instance()->SetWindowOpen(false);
}

// Goes by what LateUpdate has last switched on; if neither panel is on, it is the wide one.
LevelPanel& LevelHud::Panel() const { return _vertical->object.ActiveSelf() ? *_vertical : *_horizontal; }

std::string LevelHud::TitleOf(const game::library::LevelLibItem& level) {
    return Texts().windows.levelFailed.level + " " + std::to_string(level.pointId);
}

void LevelHud::SwitchToLevel() {
    _isInLevel = true;
    LevelRoundView& round = *LevelRoundView::Instance();
    // Listeners of an earlier level go first, or they would add up from level to level.
    _round.clear();
    _round += round.Score.CurrentScoreChangedEvent.Add([this] { ShowScore(); });
    _round += round.OnRevertTurnsDone.Add([this] { Load(); });
    _round += ui::ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { Load(); });
    _praise->SetActive(false);
    HideMagicTimeOverlay();
    Load();
}

// The panels vanish with the next LateUpdate.
void LevelHud::SwitchToEmpty() {
    _isInLevel = false;
    _round.clear();
}

// All as the round has it: nothing is on its way to a goal.
void LevelHud::Load() {
    // Has to come before ShowGoals, which reads one of these numbers for each goal.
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

void LevelHud::LateUpdate() {
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    // A square screen counts as upright.
    _vertical->object.SetActive(_isInLevel && screen.x <= screen.y);
    _horizontal->object.SetActive(_isInLevel && screen.x > screen.y);
}

// Found by address, so the goal must be an element of RoundGoals itself; a copy would give a
// meaningless index. The same index is used for _fakeGoals and for the counters of a panel.
static size_t IndexOf(const match3::Goal& goal) {
    return static_cast<size_t>(&goal - Round().GoalMech->RoundGoals().data());
}

engine::Vec3 LevelHud::GoalPosition(const match3::Goal& goal) { return Panel().goals[IndexOf(goal)]->IconPosition(); }

// Added to what the round says is left, for things still on their way. With 7 left, a count of 3
// shows 10, and a later -3 brings it back to 7.
void LevelHud::IncrementFakeGoal(const match3::Goal& goal, int count) {
    _fakeGoals[IndexOf(goal)] += count;
    ShowGoals();
}

void LevelHud::AnimateCondition(const match3::Goal& goal) { Panel().goals[IndexOf(goal)]->Animate(); }

void LevelHud::ShowGoals() {
    const auto& goals = Round().GoalMech->RoundGoals();
    // One or two goals have room to be drawn larger.
    const float scale = goals.size() <= 2 ? 1.25f : 1;
    for (LevelPanel* panel : {&*_vertical, &*_horizontal}) {
        panel->goalsRow->transform.SetScale({scale, scale, 1});
        for (size_t i = 0; i < panel->goals.size(); ++i) {
            panel->goals[i]->object.SetActive(i < goals.size());
            // What is left is raised to 0 before the fake count is added: 2 collected too many and
            // 1 on its way show 1, not -1. Counters without a goal are switched off above.
            if (i < goals.size())
                panel->goals[i]->Show(goals[i], std::max(0, goals[i].Progress.LeftCount()) + _fakeGoals[i]);
        }
    }
}

void LevelHud::UpdateTurnCount() { ShowTurns(Round().TurnMech->TurnsCountBalance().LeftCount()); }

void LevelHud::ShowTurns(int count) {
    for (LevelPanel* panel : {&*_vertical, &*_horizontal}) {
        // The text shown serves as memory: the same count again neither pops nor changes colour.
        // From 5 turns down the number is reddish.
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
        // The bar is full at the third star: 1500 of 3000 fills half, and more than 3000 stays at
        // 1. The check for 0 keeps the division from having no divisor.
        panel->score->SetFill(score.Star3Score == 0 ? 0
                                                    : std::min(1.f, static_cast<float>(score.CurrentScore()) /
                                                                        static_cast<float>(score.Star3Score)));
        for (size_t i = 0; i < panel->stars.size(); ++i) {
            const bool isReached = static_cast<int>(i) < stars;
            // Pops only a star that wasn't lit yet, so it must be asked before SetActive.
            if (isReached && !panel->stars[i]->ActiveSelf()) Pop(*panel->stars[i], 2);
            panel->stars[i]->SetActive(isReached);
        }
    }
}

void LevelHud::OpenOutOfTurnsWindow(int countOpened, TurnsAnswer onDone) {
    constexpr int ExtraTurns = 5;
    constexpr int MostTimes = 3;  // nothing is paid yet
    // With 0 to 2 earlier openings the player is offered five turns; from 3 on the answer is 0
    // turns, without a window.
    if (countOpened >= MostTimes) {
        // The question came from inside the round's update, so the answer can't.
        engine::DelayedCall(0, While(this, [onDone] { onDone(0, {}); }));
        return;
    }
    _isOutOfTurnsOpen = true;
    const auto& texts = Texts().windows.outOfTurns;
    auto answer = [this, onDone](int turns) {
        // Reset before the answer is given, as the round may ask again or close the window from
        // within it.
        _isOutOfTurnsOpen = false;
        onDone(turns, {});
    };
    _dialog->Open({.title = texts.title,
                   .text = texts.addTurns,
                   .apply = "+" + std::to_string(ExtraTurns),
                   .onApply = [answer] { answer(ExtraTurns); },
                   .onClose = [answer] { answer(0); }});
}

void LevelHud::CloseOutOfTurnsWindow() {
    // The dialog is shared, so it is closed only if this question is the one open. The question
    // then stays unanswered: onDone isn't called.
    if (std::exchange(_isOutOfTurnsOpen, false)) _dialog->Close();
}

// What saves the player costs nothing yet.
void LevelHud::OpenLevelFailByMechWindow(const match3::BaseMech& mech, FailAnswer onDone) {
    // Each mech other than the timer bomb gets the snitch's texts.
    const bool isBomb = mech.Id() == match3::MechId::TIMER_BOMB;
    const auto& texts = Texts().windows.levelFailByMech;
    _isFailQuestionOpen = true;
    auto answer = [this, onDone](bool continueSelected) {
        _isFailQuestionOpen = false;
        onDone(continueSelected);
    };
    _dialog->Open({.title = isBomb ? texts.timerBombTitle : texts.snitchTitle,
                   .text = isBomb ? texts.timerBombDescription : texts.snitchDescription,
                   .apply = Texts().windows.outOfTurns.buyBtn,
                   .onApply = [answer] { answer(true); },
                   .onClose = [answer] { answer(false); }});
}

void LevelHud::CloseLevelFailByMechWindow() {
    if (std::exchange(_isFailQuestionOpen, false)) _dialog->Close();
}

void LevelHud::ShowPraise(const std::string& text) {
    // The end of an earlier praise would otherwise shrink and hide the new one.
    _praising.Kill();
    _praiseText->SetText(text);
    _praise->SetActive(true);
    _praise->transform.SetScale({0.3f, 0.3f, 1});
    // Grows for 0.35 seconds, stays for 0.9, shrinks for 0.2 and is then switched off.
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
    _magicTime->SetActive(true);
    _magicTimeText->SetActive(true);
    _skipHint->SetText(Texts().overlays.tap.tapSkip);
    Pop(*_magicTimeText, 0.3f);
    // Takes the place of an earlier subscription; HideMagicTimeOverlay drops it, so that later
    // taps skip nothing.
    _skipping = _skip->OnClick.Add(std::move(onSkip));
}

// Leaves the overlay itself on, so a tap can still skip.
void LevelHud::HideMagicTimeText() { _magicTimeText->SetActive(false); }

void LevelHud::HideMagicTimeOverlay() {
    _skipping = nullptr;
    _magicTime->SetActive(false);
}

}  // namespace app
