#include "tutorial/Walker.h"
#include "Places.h"

#include <algorithm>

#include "base/Text.h"
#include "engine/Random.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "game/player/progress/TutorialController.h"
#include "game/player/resources/LiveController.h"
#include "ui/framework/WindowManager.h"

namespace tutorial {

using engine::Vec2;
using game::library::TutorialStepLibrary;
using game::player::Player;
using game::shared::TutorialTrigger;
using game::tutorial::TutorialController;
using game::tutorial::TutorialHandTool;

static TutorialController& Teacher() { return *TutorialController::Instance(); }

Walker::Walker(const std::filesystem::path& user, int width, int height, const char* language)
    : stage({.title = "Zembrel", .width = width, .height = height, .hidden = true}),
      game({.content = BuildDir() + "/content", .user = user, .silent = true, .locale = language},
           {.playsAtOnce = true, .hasTutorial = true}) {
    engine::random::Seed(7);
    stage.RunUntil([this] { return game.IsPlaying(); });
    Player::Instance()->Lives()->AddInfiniteLives(1000);
}

std::vector<Walker::StepRow> Walker::Heads() {
    std::vector<StepRow> heads;
    for (const auto& step : TutorialStepLibrary::Instance()->EnumerateItems())
        if (step->trigger.typeId != TutorialTrigger::TutorialStepFinished) heads.push_back(step);
    return heads;
}

bool Walker::IsClosed(const StepRow& head) { return Player::Instance()->Tutorial()->IsStepClosed(head->id); }

void Walker::Turn() {
    const Vec2 size = stage.window.Size();
    stage.window.SetSize(static_cast<int>(size.y), static_cast<int>(size.x));
    hand.Wait(0.5f);
}

// ---- The way to a step

void Walker::GoToMap() {
    Teacher().ForceAbortTutorialPlaying();
    ui::WindowManager::Instance()->CloseAllWindows(false);
    auto& map = *game::map::IMapGame::Instance();
    hand.WaitUntil([this] { return game.IsPlaying(); }, 20);
    map.OnChangeLocationNavigator();  // also from a level
    hand.Wait(0.1f);
    hand.WaitUntil([&] { return map.IsMapBeingPlayed(); }, 20);
}

void Walker::GoToStartOf(const StepRow& head) {
    const int number = text::ToNumber<int>(head->trigger.params).value_or(0);
    const auto level = [&] { return game::library::LevelLibrary::Instance()->LevelsByOrder().at(number); };
    const bool needsWin = head->trigger.typeId == TutorialTrigger::MapSceneEnteredWithProgress ||
                          head->trigger.typeId == TutorialTrigger::MapSceneEnteredWithProgressForced;
    GoToMap();
    Teacher().ForceAbortTutorialPlaying();
    Player& player = *Player::Instance();
    player.SetLevel(static_cast<uint32_t>(std::max(0, needsWin ? number : number - 1)), 3);
    player.Tutorial()->ClearAllDataForDebug();
    for (const StepRow& other : Heads())
        if (other->id != head->id) player.Tutorial()->CloseStep(other->id);
    switch (head->trigger.typeId) {
        case TutorialTrigger::Match3UsualLevelStarted:
            game::match3scene::ILevelGame::Instance()->TryStartLevel({.level = level()});
            break;
        case TutorialTrigger::Match3UsualLevelStartWindowOpen:
            game.TryPlayCertainLevel({.levelId = level()->id});
            break;
        default: GoToMap(); break;
    }
}

// ---- Its steps

std::vector<Visit> Walker::Walk(const StepRow& head, const std::function<void(int stepId)>& look) {
    std::vector<Visit> visits;
    GoToStartOf(head);
    try {
        hand.WaitUntil([] { return Teacher().IsPlaying(); }, 20);
    } catch (const std::exception&) {
        return {{.id = head->id}};
    }
    while (Teacher().IsPlaying()) {
        visits.push_back(Do(look));
        if (!visits.back().isDone) break;
    }
    return visits;
}

// What the hand shows; without one a touch of what is lit, or of anything.
static void Answer(engine::Hand& hand, const engine::Stage& stage) {
    const auto& holes = Teacher().Hider().Holes();
    const auto* gesture = TutorialHandTool::Instance()->Shown();
    const Vec2 screen = stage.window.Size();
    hand.PressAt(gesture ? gesture->screenPoint : holes.empty() ? screen * 0.5f : holes.back().ScreenRect.Center());
    hand.Wait();
    if (gesture && gesture->actionType == TutorialHandTool::ActionType::Swipe) {
        const auto way = gesture->dir.vector();
        const float cell = std::min(screen.x, screen.y) * 0.1f;
        hand.MoveTo(
            gesture->screenPoint + Vec2{static_cast<float>(way.deltaCol), -static_cast<float>(way.deltaRow)} * cell,
            0.2f);
    }
    hand.Release();
}

Visit Walker::Do(const std::function<void(int stepId)>& look) {
    const int id = Teacher().PlayingStep()->id;
    Visit visit{.id = id, .target = Teacher().TargetName()};
    const auto plays = [id] { return Teacher().IsPlaying() && Teacher().PlayingStep()->id == id; };
    const auto isShown = [&] { return !plays() || Teacher().IsShown(); };
    hand.WaitUntil(isShown, 30);
    if (!plays()) return visit;
    visit.isReached = true;
    hand.Wait(0.5f);
    look(id);
    hand.WaitUntil(isShown, 10);
    Answer(hand, stage);
    for (int frame = 0; frame < 120 && plays(); ++frame) hand.Wait();  // the paw is on its way for a while
    visit.isDone = !plays();
    return visit;
}

}  // namespace tutorial
