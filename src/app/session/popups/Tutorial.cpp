#include "app/session/popups/Steps.h"
#include "game/shared/ITutorial.h"

namespace app::popups {

void BeginTutorial(MapPopups&, core::Action onDone) {
    game::shared::ITutorial::Instance().ActivateTrigger(game::shared::TutorialTrigger::LastLevel);
    onDone();
}

}  // namespace app::popups
