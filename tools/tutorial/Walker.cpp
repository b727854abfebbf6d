/*
 * Plays chains of tutorial steps and notes how far each step came. Walk takes the head of a chain,
 * lets GoToStartOf bring the player to the state in which that chain alone can begin, and then
 * repeats Do until the teacher stops playing or a step isn't done. Do waits for the step, lets the
 * caller look, answers as the hand shows and watches whether the step ends. Game, player and
 * teacher are shared by all of this, so each walk first sets level and tutorial data anew.
 */
#include "tutorial/Walker.h"

#include <algorithm>

#include "engine/Random.h"
#include "game/library/ControlLibrary.h"
#include "game/match3scene/Match3Scene.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "game/player/progress/TutorialController.h"
#include "game/player/resources/LiveController.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/gifts/DailyWindow.h"
#include "ui/windows/profile/SetUserNameWindow.h"

namespace tutorial {

using engine::Vec2;
using game::library::TutorialStepLibrary;
using game::player::Player;
using game::shared::TutorialTrigger;
using game::tutorial::TutorialController;
using game::tutorial::TutorialHandTool;

static TutorialController& Teacher() { return *TutorialController::Instance(); }

// The game has to be playing before the player's lives can be filled up. With endless lives, going
// into level after level doesn't run into a lack of them.
Walker::Walker(const std::filesystem::path& user, int width, int height, const char* language)
    : OnlineGame(user, {.width = width,
                        .height = height,
                        .language = language,
                        .first = {.playsAtOnce = true, .hasTutorial = true},
                        .answers = {.store = "pay", .adverts = "watch"},
                        .frameSeconds = 1 / 60.f}) {
    // A fixed seed makes the draws that use it come out alike in each run.
    engine::random::Seed(7);
    stage.RunUntil([this] { return game.IsPlaying(); });
    Player::Instance()->Lives()->AddInfiniteLives(1000);
}

// A step set off by the end of another belongs to the middle of a chain and is left out. Walk
// comes to it by playing on from the head.
std::vector<Walker::StepRow> Walker::Heads() {
    std::vector<StepRow> heads;
    for (const auto& step : TutorialStepLibrary::Instance()->EnumerateItems())
        if (step->trigger.typeId != TutorialTrigger::TutorialStepFinished) heads.push_back(step);
    return heads;
}

bool Walker::IsClosed(const StepRow& head) { return Player::Instance()->Tutorial()->IsStepClosed(head->id); }

// Width and height change places, so a second call restores the first size. The wait gives the
// game time to lay itself out anew.
void Walker::Turn() {
    const Vec2 size = stage.window.Size();
    stage.window.SetSize(static_cast<int>(size.y), static_cast<int>(size.x));
    hand.Wait(0.5f);
}

// ---- The way to a step

void Walker::GoToMap() {
    // The tutorial goes first and the windows next, so that neither stands in the way of leaving.
    // The map is asked for only when the game is playing again.
    Teacher().ForceAbortTutorialPlaying();
    ui::WindowManager::Instance()->CloseAllWindows(false);
    auto& map = *game::map::IMapGame::Instance();
    hand.WaitUntil([this] { return game.IsPlaying(); }, 20);
    map.OnChangeLocationNavigator();  // also from a level
    hand.Wait(0.1f);
    hand.WaitUntil([&] { return map.IsMapBeingPlayed(); }, 20);
}

// How many levels have to be won for it.
static int LevelsBefore(const Walker::StepRow& head) {
    // A trigger without a number counts as 0.
    const int number = head->NumberIn(head->trigger.params).value_or(0);
    switch (head->trigger.typeId) {
        case TutorialTrigger::Match3UsualLevelStarted:
        // The level itself must still be ahead: for level 8 seven are won, and GoToStartOf then
        // starts the one at 7 + 1 = 8.
        case TutorialTrigger::Match3UsualLevelStartWindowOpen: return number - 1;
        case TutorialTrigger::LastLevel:
        case TutorialTrigger::AutoEventSceneEnteredWithProgress:
            return game::library::ControlLibrary::Instance()->Client()->lastLevel;
        default: return number;
    }
}

// Brings the player to the brink of the chain: first the map, then level and tutorial data, and
// last the thing that sets the chain off. The data has to be ready before that last step, since
// the trigger is judged by it.
void Walker::GoToStartOf(const StepRow& head) {
    GoToMap();
    // A chain may have begun on arriving at the map, and it would run on into the new state.
    Teacher().ForceAbortTutorialPlaying();
    Player& player = *Player::Instance();
    const int won = LevelsBefore(head);
    player.SetLevel(static_cast<uint32_t>(won), 3);
    // Everything is forgotten, and then the other heads are closed, so that no other chain can
    // begin in place of this one.
    player.Tutorial()->ClearAllDataForDebug();
    for (const StepRow& other : Heads())
        if (other->id != head->id) player.Tutorial()->CloseStep(other->id);
    // Looked up only by the cases that start a level, since behind the last one there may be no
    // next.
    const auto level = [&] { return game::library::LevelLibrary::Instance()->LevelsByOrder().at(won + 1); };
    switch (head->trigger.typeId) {
        case TutorialTrigger::Match3UsualLevelStarted:
            game::match3scene::ILevelGame::Instance()->TryStartLevel({.level = level(), .startBoosts = startBoosts});
            break;
        case TutorialTrigger::Match3UsualLevelStartWindowOpen:
            game.TryPlayCertainLevel({.levelId = level()->id});
            break;
        case TutorialTrigger::SetUserNameWindowOpen: ui::OpenSetUserNameWindow(); break;
        case TutorialTrigger::DailyWindowOpen: ui::OpenDailyWindow(); break;
        case TutorialTrigger::AutoEventSceneEnteredWithProgress: GoToEvent(); break;
        default:
            hand.Wait(1);  // the wheel's event looks at the level once a second
            GoToMap();
            break;
    }
}

void Walker::GoToEvent() {
    // The event can be shown only when it is ready. If that takes longer than the 20 given here,
    // the wait throws, and Walk passes this on to its caller.
    hand.WaitUntil([] { return game::meta::EventsController::Instance()->AutoEvent().IsReadyToShow(); }, 20);
    game::map::IMapGame::Instance()->TryShowAutoEvent();
}

// ---- Its steps

std::vector<Visit> Walker::Walk(const StepRow& head, const std::function<void(int stepId)>& look) {
    // The result holds one visit for each step tried, in order. Only the last can be undone.
    std::vector<Visit> visits;
    GoToStartOf(head);
    try {
        hand.WaitUntil(
            [&] {
                // This chain begins once no window is open, and more than one may come up, so they
                // are closed at each look.
                const bool isBehindWindows = head->trigger.typeId == TutorialTrigger::LastLevel;
                if (isBehindWindows) ui::WindowManager::Instance()->CloseAllWindows(false);
                return Teacher().IsPlaying();
            },
            20);
    } catch (const std::exception&) {
        // The chain never began: one visit with the head's id, neither reached nor done, tells the
        // caller so.
        return {{.id = head->id}};
    }
    while (Teacher().IsPlaying()) {
        visits.push_back(Do(look));
        // An undone step would still be playing, and the loop would try it without end.
        if (!visits.back().isDone) break;
    }
    return visits;
}

// What has been won on the way is taken, and the comic of a new place read to its end.
void Walker::Await(const std::function<bool()>& isStepShown) {
    const auto isShown = [&] { return game.IsPlaying() && isStepShown(); };  // steps begin anew behind a curtain
    const auto between = [] {
        const engine::Object* comic = engine::Hand::Find("ComicsOverlay/Continue");
        return comic ? comic : engine::Hand::Find("AllGoalCompleteOverlay/Take");
    };
    // At most five things in the way are cleared, each after a wait that ends with either the step
    // or a button.
    for (int i = 0; i < 5 && !isShown(); ++i) {
        hand.WaitUntil([&] { return isShown() || between(); }, 30);
        if (isShown()) return;
        // The button needs time to settle, and may be gone afterwards, so it is looked up again
        // before the tap.
        hand.Wait(2);
        if (const engine::Object* button = between()) TapAt(engine::Hand::PlaceOf(*button));
    }
    // The last chance: if the step still isn't shown, this throws.
    hand.WaitUntil(isShown, 30);
}

// The wait between lets the game see the press before the release.
void Walker::TapAt(Vec2 point) {
    hand.PressAt(point);
    hand.Wait();
    hand.Release();
}

// What the hand shows; without one a button that may be touched, or what is lit, or anything.
void Walker::Answer() {
    const auto* gesture = TutorialHandTool::Instance()->Shown();
    const Vec2 screen = stage.window.Size();
    if (gesture && gesture->actionType == TutorialHandTool::ActionType::Swipe) {
        const auto way = gesture->dir.vector();
        // A swipe goes a tenth of the shorter side: on a screen of 600 by 1000 that is 60. A step
        // of one row down changes y by -60, as rows and the screen's y count in opposite
        // directions.
        const float cell = std::min(screen.x, screen.y) * 0.1f;
        const Vec2 from = gesture->screenPoint;
        hand.PressAt(from);
        hand.Wait();
        hand.MoveTo(from + Vec2{static_cast<float>(way.deltaCol), -static_cast<float>(way.deltaRow)} * cell, 0.2f);
        return hand.Release();
    }
    if (gesture) return TapAt(gesture->screenPoint);
    for (const engine::Object* object : Teacher().TouchableObjects())
        if (const auto* button = object->GetInChildren<ui::BaseButton>(); button && button->object.Active())
            return TapAt(engine::Hand::PlaceOf(button->object));
    // With several holes the last one is taken, with none the middle of the screen.
    const auto& holes = Teacher().Hider().Holes();
    TapAt(holes.empty() ? screen * 0.5f : holes.back().ScreenRect.Center());
}

Visit Walker::Do(const std::function<void(int stepId)>& look) {
    const int id = Teacher().PlayingStep()->id;
    Visit visit{.id = id, .target = Teacher().TargetName()};
    // Compared by id, so a step counts as over when the next has begun as well as when the
    // tutorial has ended.
    const auto plays = [id] { return Teacher().IsPlaying() && Teacher().PlayingStep()->id == id; };
    // Also true when the step is gone, or the wait would last until it throws.
    const auto isShown = [&] { return !plays() || Teacher().IsShown(); };
    Await(isShown);
    // The step ended before it was seen. It stays unreached and undone, and Walk stops there.
    if (!plays()) return visit;
    visit.isReached = true;
    hand.Wait(0.5f);
    look(id);
    // The caller may have turned the screen, so the step has to be shown again before its places
    // are used.
    hand.WaitUntil(isShown, 10);
    Answer();
    // The step is given 120 frames, two seconds at 60 a second, and the loop ends as soon as it is
    // over.
    for (int frame = 0; frame < 120 && plays(); ++frame) hand.Wait();  // the paw is on its way for a while
    visit.isDone = !plays();
    return visit;
}

}  // namespace tutorial
