/*
 * Asks the board to take back a turn, whichever cell was touched; a refused action returns before
 * the sound and the finish.
 */
#include "game/match3scene/mechs/boost/RevertTurnBoostController.h"

#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {

void RevertTurnBoostController::OnTouched(const match3::GridCell&) {
    if (!TryTrigger(std::make_shared<match3::PlainAction>(match3::InputActionId::RevertTurnBoost))) return;
    OnApplayBoost();
    Match3Scene::Instance()->PlayLevelClip("cansel_gem");
    Finish();
}

}  // namespace game::match3scene
