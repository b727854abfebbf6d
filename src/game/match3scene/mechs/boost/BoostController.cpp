#include "game/match3scene/mechs/boost/BoostController.h"

#include "core/Juggler.h"
#include "engine/input/Input.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/match3scene/mechs/input/BoardPointer.h"

namespace game::match3scene {

void BaseBoostController::Init(match3::Boost& boost, BoostMechView& parentView) {
    SetBoost(boost);
    _parentView = &parentView;
}

void BaseBoostController::Start() {
    _touches = core::Juggler::AddUpdateHandler([this] { Update(); });
}

void BaseBoostController::Update() {
    const engine::Pointer& pointer = MainPointer();
    if (!pointer.pressed || pointer.overInterface) return;
    const match3::GridCell cell = CellAt(pointer.pressedAt);
    if (LevelRoundView::Instance()->GetBoardCell(cell)) OnTouched(cell);
}

bool BaseBoostController::TryTrigger(std::shared_ptr<match3::BaseInputAction> action) {
    return Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(std::move(action));
}

void BaseBoostController::Finish() { _parentView->OnBoostControllerFinished(); }
void BaseBoostController::FinishUnused() { _parentView->OnBoostControllerFailed(); }

}  // namespace game::match3scene
