/*
 * Joins the state of the scene, the frame, the network and the request controller into one yes or
 * no.
 */
#include "game/meta/Polling.h"

#include "engine/device/OnlineStatus.h"
#include "engine/motion/Frame.h"
#include "game/scenes/SceneController.h"
#include "game/server/RequestController.h"

namespace game::meta {

bool MayPoll() {
    const auto* scenes = scenes::SceneController::Instance();
    // Without a scene controller or a scene there is no level, so the other conditions decide.
    const auto* scene = scenes ? scenes->CurrentScene() : nullptr;
    const bool isInLevel = scene && scene->SceneName == "Match3";
    return !isInLevel && !engine::Frame::Instance().IsPaused() && engine::OnlineStatus::Instance()->IsOnline() &&
           server::RequestController::Instance() && !server::RequestController::IsExistsFatalError;
}

}  // namespace game::meta
