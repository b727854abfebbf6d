/*
 * Decides whether a step may begin, by comparing the number in its trigger's params with the state
 * that belongs to the kind of trigger. The caller has to ask while that state exists: the scene,
 * the window and the controllers are used without a null check.
 */
#include "game/tutorial/TutorialTriggers.h"

#include "game/library/ControlLibrary.h"
#include "game/match3scene/Match3Scene.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "ui/windows/level/StartLevelWindow.h"

namespace game::tutorial {

using shared::TutorialTrigger;

static player::LevelController& Progress() { return *player::Player::Instance()->Levels(); }

// All levels that the game has are won.
static bool HasWonLastLevel() {
    const int last = library::ControlLibrary::Instance()->Client()->lastLevel, current = Progress().CurrentLevelOrder();
    // With 50 as the last level, being at 51 means won and being at 49 means not. Only at 50
    // itself does the level's own completion decide.
    if (last != current) return last < current;
    const auto& levels = library::LevelLibrary::Instance()->LevelsByOrder();
    const auto place = static_cast<size_t>(last);
    // The order serves as an index into the list, so zero, places beyond the end and empty places
    // are ruled out before the level is read.
    return last > 0 && place < levels.size() && levels[place] && Progress().IsComplete(levels[place]->id);
}

bool TestActivationAllowed(const library::TutorialStepLibItem& step, int lastFinishedStepId) {
    const int number = step.NumberIn(step.trigger.params).value_or(0);  // the table has been checked
    switch (step.trigger.typeId) {
        case TutorialTrigger::TutorialStepFinished: return lastFinishedStepId == number;
        case TutorialTrigger::Match3UsualLevelStarted:
            return match3scene::Match3Scene::Instance()->TargetLevelLibItem().pointId == number;
        case TutorialTrigger::Match3UsualLevelStartWindowOpen:
            return ui::OnScreen<ui::StartLevelWindow>::CurrentInstance()->Level()->pointId == number;
        case TutorialTrigger::MapSceneEnteredWithProgress:
        // Strictly less: with 10 in the table, the step may begin from level order 11 on.
        case TutorialTrigger::MapSceneEnteredWithProgressForced: return number < Progress().CurrentLevelOrder();
        case TutorialTrigger::SetUserNameWindowOpen:
        case TutorialTrigger::DailyWindowOpen: return true;
        case TutorialTrigger::LastLevel: return HasWonLastLevel();
        case TutorialTrigger::AutoEventSceneEnteredWithProgress:
            return number < meta::EventsController::Instance()->AutoEvent().CurrentLevelEventIndex();
        case TutorialTrigger::None: return false;
    }
    // Reached only by a value that has no case above.
    return false;
}

}  // namespace game::tutorial
