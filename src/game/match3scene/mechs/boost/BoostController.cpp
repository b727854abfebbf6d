/*
 * Runs the aiming of a booster: after `Start`, each update looks for a new press on a board cell
 * and hands that cell to the derived class.
 */
#include "game/match3scene/mechs/boost/BoostController.h"

#include "core/Juggler.h"
#include "engine/motion/Frame.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/match3scene/mechs/input/BoardPointer.h"

namespace game::match3scene {

void BaseBoostController::Init(match3::Boost& boost, BoostMechView& parentView) {
    // Comes first because it throws for a boost of the wrong class.
    SetBoost(boost);
    _parentView = &parentView;
}

void BaseBoostController::Start() {
    // The handler lasts as long as this subscription, which `StopWaiting` drops.
    _touches = core::Juggler::AddUpdateHandler([this] { Update(); });
}

void BaseBoostController::Update() {
    for (const engine::Pointer& pointer : engine::Frame::Instance().input.Pointers()) {
        if (!pointer.pressed || pointer.overInterface) continue;
        const match3::GridCell cell = CellAt(pointer.pressedAt);
        // Leaves at once: `OnTouched` may finish the booster, and that destroys this controller.
        if (LevelRoundView::Instance()->GetBoardCell(cell)) return OnTouched(cell);
    }
}

bool BaseBoostController::TryTrigger(std::shared_ptr<match3::BaseInputAction> action) {
    return Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(std::move(action));
}

void BaseBoostController::Finish() { _parentView->OnBoostControllerFinished(); }
void BaseBoostController::FinishUnused() { _parentView->OnBoostControllerFailed(); }

}  // namespace game::match3scene
