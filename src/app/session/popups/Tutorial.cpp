/*
 * Fires the tutorial's triggers for the map, the forced one first, and for the last level;
 * `onDone` follows as soon as they return, without waiting for a lesson to end.
 */
#include "app/session/popups/Steps.h"
#include "game/shared/ITutorial.h"

namespace app::popups {

using game::shared::ITutorial, game::shared::TutorialTrigger;

// Most of what follows gives way to a lesson.
void BeginMapTutorial(MapPopups&, core::Action onDone) {
    ITutorial::Instance().ActivateTrigger(TutorialTrigger::MapSceneEnteredWithProgressForced);
    ITutorial::Instance().ActivateTrigger(TutorialTrigger::MapSceneEnteredWithProgress);
    onDone();
}

void BeginLastTutorial(MapPopups&, core::Action onDone) {
    ITutorial::Instance().ActivateTrigger(TutorialTrigger::LastLevel);
    onDone();
}

}  // namespace app::popups
